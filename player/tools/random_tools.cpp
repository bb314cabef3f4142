/*
 * Draws numbers, weighted indexes, points and buff attributes through the current game's
 * generator. The number of draws is part of a seeded run's result, so an added or dropped draw
 * changes what later callers get. Weighted choices check their input first and then draw one index
 * at a time with WeightRandom.
 */
#include "player/tools/random_tools.h"

#include <cmath>
#include <numbers>

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/rewards/reward_tools.h"
#include "player/tools/number_tools.h"

using JXLite::JXLiteLog;

namespace Main::CommonTools {
namespace {

constexpr float FullTurn = 360; // degrees

engine::Random &Chance() {
	return JXLite::Game::Current().engine.random;
}

int CountDrawable(const std::vector<int> &weights) {
	return static_cast<int>(std::ranges::count_if(weights, [](int weight) { return weight > 0; }));
}

}

int RandomRange(int min, int max) {
	return Chance().Int(min, max);
}
bool RandomTrigger(float chance) {
	// The comparison is strict, so a chance of 0 fails even on a draw of 0.
	return Chance().Real(0, 1) < chance;
}

std::vector<int> GenerateWeightedRandom(std::vector<int> weights, int times, bool repeat) {
	const int drawable = CountDrawable(weights);
	if (times >= 1 && drawable == 0) {
		JXLiteLog::LogError("检查权重列表");
		return {};
	}
	// Without repetition each draw uses up one positive weight. Weights {5, 0, 3} allow two draws;
	// asking for three gives none at all instead of a shorter list.
	if (times < 1 || (!repeat && drawable < times)) {
		JXLiteLog::LogError("检查随机次数");
		return {};
	}
	std::vector<int> indexes;
	while (std::ssize(indexes) < times) {
		indexes.push_back(WeightRandom(weights));
		// The weights came by value, so clearing a drawn one leaves the caller's list as it was.
		if (!repeat)
			weights[static_cast<size_t>(indexes.back())] = 0;
	}
	return indexes;
}

std::vector<int> SelectByWeight(const std::vector<std::vector<int>> &options, int count) {
	std::vector<int> weights, ids;
	// at throws for an option without a weight, so the ID read further down exists.
	for (const std::vector<int> &option : options)
		weights.push_back(option.at(1));
	// Cut to what can be drawn, since GenerateWeightedRandom would refuse a larger count
	// altogether.
	count = std::min(count, CountDrawable(weights));
	if (count > 0)
		for (const int index : GenerateWeightedRandom(weights, count, false))
			ids.push_back(options[static_cast<size_t>(index)][0]);
	return ids;
}

std::vector<int> GenerateRandomNumbers(int min, int max, int count) {
	std::vector<int> numbers;
	// Repeated numbers are thrown away and drawn again, so this slows down as count nears the size
	// of the range. The difference is taken in 64 bits because it can exceed an int; an empty
	// range ends the loop at once.
	while (std::ssize(numbers) < std::min<int64_t>(count, int64_t{max} - min))
		if (const int number = RandomRange(min, max); std::ranges::find(numbers, number) == numbers.end())
			numbers.push_back(number);
	return numbers;
}

engine::Vec2 RandomPointInCircle(engine::Vec2 origin, float radius) {
	return origin + RotateVector({radius, 0}, Chance().Real(0, FullTurn));
}

std::vector<engine::Vec2> GenerateRandomPositions(engine::Vec2 center, float radius, int count) {
	std::vector<engine::Vec2> points;
	// Four points lie at 0, 90, 180 and 270 degrees. A count of 0 or less never reaches the
	// division.
	for (int i = 0; i < count; ++i)
		points.push_back(center +
						 RotateVector({radius, 0}, FullTurn * static_cast<float>(i) / static_cast<float>(count)));
	return points;
}

engine::Vec2 RotateVector(engine::Vec2 dir, float degrees) {
	return engine::Affine::Turn(degrees / FullTurn * 2 * std::numbers::pi_v<float>).Direction(dir);
}

std::vector<int> OnRandomAttr(std::span<const AttributeCandidate> attributes, const std::vector<int> &param) {
	enum Place { Id, Kind, Amount };
	constexpr int addition = 1, plainFlag = 0, rateFlag = 1;
	// Returns before the draw, so an unchanged buff doesn't advance the generator.
	if (attributes.empty() || param.size() <= Amount)
		return param;
	const auto &[cfg, value] = attributes[static_cast<size_t>(RandomRange(0, static_cast<int>(attributes.size())))];
	std::vector<int> result(param.size());
	result[Id] = cfg->ID;
	// An attribute with another flag keeps its ID, with zeros in all other places.
	if (cfg->Flag != plainFlag && cfg->Flag != rateFlag)
		return result;
	const double share = static_cast<double>(value) * param[Amount] / static_cast<double>(GameConfig::PERCENT_W);
	result[Kind] = addition;
	// A plain attribute takes the amount as it is, a rate takes that share of the present value.
	// With half of PERCENT_W, 25 gives 12 and -25 gives -13, as floor goes downwards.
	result[Amount] = cfg->Flag == plainFlag ? param[Amount] : SaturateToInt(std::floor(share));
	return result;
}

}
