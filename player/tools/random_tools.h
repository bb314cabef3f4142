// Draws and shuffles. All of them use the engine's one generator, so that a seeded run repeats itself.
#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "engine/core/geometry.h"

namespace Main {
struct AttributeCfg;
}

namespace Main::CommonTools {

int RandomRange(int min, int max); // from min up to, but not including, max

// The indexes of so many draws by weight. What can't be drawn is logged and gives none.
std::vector<int> GenerateWeightedRandom(std::vector<int> weights, int times, bool repeat);

engine::Vec2 RotateVector(engine::Vec2 dir, float degrees); // counter-clockwise

struct AttributeCandidate {
	const AttributeCfg *cfg;
	int value; // what the entity has now
};
// Turns a buff's [any attribute, kind, amount] into an addition to one of these. Without any it stays as it is.
std::vector<int> OnRandomAttr(std::span<const AttributeCandidate> attributes, const std::vector<int> &param);

template <class T> void Shuffle(std::vector<T> &list) {
	for (int count = static_cast<int>(list.size()); count > 1; --count)
		std::iter_swap(list.begin() + RandomRange(0, count), list.begin() + count - 1);
}

template <class T> std::vector<T> UpSetList(std::vector<T> list) {
	Shuffle(list);
	return list;
}

// Asleep: the game calls none of these.
bool RandomTrigger(float chance); // 0 to 1
// So many different ids out of [id, weight] pairs, or all that have a weight.
std::vector<int> SelectByWeight(const std::vector<std::vector<int>> &options, int count);
// So many different numbers from min up to, but not including, max, or all that there are.
std::vector<int> GenerateRandomNumbers(int min, int max, int count);
engine::Vec2 RandomPointInCircle(engine::Vec2 origin, float radius); // on its rim
// Evenly spread over the rim, counter-clockwise from the right; chance has no part in it.
std::vector<engine::Vec2> GenerateRandomPositions(engine::Vec2 center, float radius, int count);
template <class T> void ElementToFirst(std::vector<T> &list, const T &element) {
	if (const auto found = std::ranges::find(list, element); found != list.end())
		std::rotate(list.begin(), found, found + 1);
}

}
