#include "battle/entities/hero/player_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/main_battle.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/support/battle_test.h"

using namespace DOvid;

namespace {

// How level 2 stands at every second of its first minute, in a game of its own.
std::vector<std::string> CourseOf(uint64_t seed) {
	TemporaryFolder folder;
	journeys::Player player(folder.Path());
	player.skipsAnnouncement = true;
	player.seed = seed;
	player.Start({});
	journeys::EnterBattle(player, 2);
	journeys::AutoPlayer keeper({});
	player.afterFrame = [&] { keeper.Step(player); };

	std::vector<std::string> course;
	const MainBattle &battle = journeys::BattleOf(player);
	const EntityManager &entities = battle.Entities();
	while (course.size() < 60 && !battle.IsFinished()) {
		player.Wait(1);
		std::string &now = course.emplace_back(fmt::format("health {} kills {} silver {}", entities.FirstHero()->CurrHP,
														   battle.Kills, entities.Player().SilverCoin));
		for (const MonsterEntity *monster : entities.Monsters())
			now += fmt::format(", {} with {} at {}", monster->ID, monster->CurrHP, monster->Position().x);
	}
	EXPECT_GT(battle.Kills, 5);
	return course;
}

TEST(WholeBattle, OneSeedTwiceGivesOneResult) {
	const std::vector<std::string> course = CourseOf(7);
	EXPECT_EQ(CourseOf(7), course);
	EXPECT_NE(CourseOf(8), course);
}

class ClearedField : public BattleTest {};

TEST_F(ClearedField, HoldsNobodyAndTheBattleGoesOnStepping) {
	Begin();
	player.Wait(3);
	EntityManager &entities = Battle().Entities();
	ASSERT_FALSE(entities.Monsters().empty() || entities.BallEntities().empty());
	entities.OnEndBattle();
	EXPECT_TRUE(entities.Heros().empty() && entities.Monsters().empty() && entities.BallEntities().empty());
	player.Wait(10);
	EXPECT_TRUE(player.Errors().empty());
}

}
