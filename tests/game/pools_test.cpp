/*
 * Drives two pools, one keyed by kind with a shared capacity and one for a single kind, through
 * callbacks that write down what happens to an object. The order of those callbacks is then
 * compared as one string. Further tests put in owning pointers and objects that a Ref still points
 * to, and check what the pools hand out then.
 */
#include "framework/utility/pools.h"

#include "tests/support/game_test.h"

using namespace JXLite;

namespace {

// Objects are letters; what the pool does with them is written down.
class PoolTest : public GameTest {
protected:
	PoolActions<const char *, int> Actions() {
		return {.create =
					[this](int) {
						seen += "+";
						return "new";
					},
				.get = [this](const char *&object,
							  int given) { seen += fmt::format("get {}{} ", object ? object : "", given); },
				.release = [this](const char *&object) { seen += fmt::format("release {} ", object); },
				.destroy = [this](const char *&object) { seen += fmt::format("destroy {} ", object); }};
	}
	// Empties the record while returning it, so each check sees just what happened since the last.
	std::string Seen() { return std::exchange(seen, {}); }

	const char *a = "a", *b = "b", *c = "c";
	std::string seen;
};

}

TEST_F(PoolTest, ManyKindsShareOneCapacityAndTheOldestGoesOutFirst) {
	MultiPlePool<std::string, const char *, int> pool("Monsters", Actions(), 3);
	pool.Release("soot", a);
	pool.Release("soot", b);
	pool.Release("moth", c);
	// The fourth object finds all three places taken and is destroyed without a release call;
	// ObjectPool below releases it first.
	pool.Release("moth", "d");
	EXPECT_EQ(Seen(), "release a release b release c destroy d ");
	EXPECT_EQ(pool.Get("soot", 1), a);
	EXPECT_EQ(pool.AllCount(), 2);

	pool.Clear("soot");
	EXPECT_EQ(Seen(), "get a1 destroy b ");
	EXPECT_EQ(pool.GetAllWithKey("soot"), nullptr);
	EXPECT_EQ(pool.GetAllWithKey("moth")->size(), 1);
	EXPECT_STREQ(pool.Get("soot", 2), "new");
	EXPECT_EQ(pool.Get("", 3), nullptr);
	pool.Release("", a);
	pool.Release("soot", nullptr);
	EXPECT_EQ(Seen(), "+get new2 ");
	pool.ClearAll();
	EXPECT_EQ(Seen(), "destroy c ");
	EXPECT_EQ(pool.AllCount(), 0);
}

TEST_F(PoolTest, OneKindGivesOutTheLatestAndReleasesWhatItHasNoRoomFor) {
	ObjectPool<const char *, int> pool("Icons", Actions(), 2);
	pool.Recycle(a);
	pool.Recycle(b);
	pool.Recycle(c);
	EXPECT_EQ(Seen(), "release a release b release c destroy c ");
	pool.Recycle(a);
	EXPECT_NE(player.Log().back().find("重复回收无效"), std::string::npos);
	EXPECT_EQ(Seen(), "");
	// Last in, first out: b came back after a. The keyed pool above gives out a, the earlier one.
	EXPECT_EQ(pool.GetObject(1), b);
	pool.Recycle(b);
	Seen();
	pool.Clear();
	EXPECT_EQ(Seen(), "destroy b destroy a ");
	EXPECT_STREQ(pool.GetObject(2), "new");
}

// Without a way to make objects the pool has none to give, and whoever prepares them is told so.
TEST_F(PoolTest, OwnsWhatLiesInIt) {
	int prepared = 0;
	MultiPlePool<std::string, std::unique_ptr<int>> pool(
		"Numbers", {.get = [&](std::unique_ptr<int> &number) { prepared += number ? 1 : 10; }});
	pool.Release("odd", std::make_unique<int>(7));
	EXPECT_EQ(*pool.Get("odd"), 7);
	EXPECT_EQ(pool.Get("odd"), nullptr);
	// 1 for the number handed out and 10 for the empty pointer, so get ran both times.
	EXPECT_EQ(prepared, 11);
}

TEST_F(PoolTest, HandsOutNothingToWhichARefStillPoints) {
	engine::Living known, forgotten;
	engine::Ref<engine::Living> memory = known;
	MultiPlePool<int, engine::Living *> many("Many");
	ObjectPool<engine::Living *> one("One");
	many.Release(1, &known);
	many.Release(1, &forgotten);
	one.Recycle(&known);
	// The pool passes over known while memory points to it but does not drop it; clearing memory
	// makes it available in both pools.
	EXPECT_EQ(many.Get(1), &forgotten);
	EXPECT_EQ(many.Get(1), nullptr);
	EXPECT_EQ(one.GetObject(), nullptr);
	memory = nullptr;
	EXPECT_EQ(many.Get(1), &known);
	EXPECT_EQ(one.GetObject(), &known);
}
