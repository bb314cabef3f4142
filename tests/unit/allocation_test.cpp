/*
 * Replaces the global operator new to count allocations, and repeats a round of typical battle
 * work: a clip, a label and a coroutine that awaits a tween. The first two rounds may allocate,
 * the third must find everything it needs ready for reuse.
 */
#include "engine/world/figure.h"
#include "engine/world/label.h"
#include "tests/support/world_test.h"

#include <cstdlib>

// Under the sanitizers nothing is recycled, and they bring an operator new of their own.
#if !__has_feature(address_sanitizer)

using namespace engine;

namespace {

// One for each thread, so that work elsewhere doesn't disturb the count.
thread_local int allocations = 0;

Task<int> Damage() {
	co_await NextFrame();
	co_return 7;
}

Task<> Strike(Tween flight, int &total) {
	total += co_await Damage();
	co_await flight;
}

}

void *operator new(size_t bytes) {
	++allocations;
	if (void *block = std::malloc(bytes))
		return block;
	throw std::bad_alloc();
}
void operator delete(void *block) noexcept {
	std::free(block);
}
void operator delete(void *block, size_t) noexcept {
	std::free(block);
}

TEST_F(WorldTest, WhatABattleDoesAllTheTimeAllocatesOnlyAtFirst) {
	WritePicture("imp");
	Write("animations/figures.txt", "imp small");
	Write("animations/small.txt", "clip idle loop length=1\nclip die length=0.1\n\teffect 0.01 soot\n");
	Write("effects/test.txt", "effect soot\n\temitter count=10 life=0.3\n");
	Engine &engine = Start();
	Node &node = engine.world.Add("imp");
	auto &figure = node.Add<Figure>();
	auto &label = node.Add<Label>();
	figure.SetPicture("imp");
	CancelGroup life, battle;
	int total = 0;
	const auto live = [&](const char *number) {
		const int before = allocations;
		figure.Reset();
		figure.PlayOnce("die");
		label.SetText(number);
		const auto move = [&node](Vec2 place) { node.SetLocalPosition(place); };
		const Tween flight = engine.tweens.Change<Vec2>(node, {0, 0}, {1, 1}, 0.1, move);
		Strike(flight, total).BoundTo(node).With(life.Token()).With(battle.Token());
		// Ten frames of 0.02 seconds outlast the clip and the tween, which take 0.1 each.
		Frames(10);
		life.Cancel();
		return allocations - before;
	};
	EXPECT_GT(live("12345"), 0);
	live("23451");
	// The number is new but has the same five digits as those before.
	EXPECT_EQ(live("54321"), 0);
	// Three rounds of 7: each Strike got past its first wait.
	EXPECT_EQ(total, 21);
}

#endif
