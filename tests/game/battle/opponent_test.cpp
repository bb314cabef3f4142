/*
 * Checks the opponent's side of a battle: reading a received field, losing lives, the luck table,
 * the two behaviour trees with their tasks, and the opponent's own silver and attributes. The
 * local monsters serve as the opponent's field: they are packed into a snapshot, sent through
 * TwoCamps and looked up in the OpponentManager. Tables are replaced before Begin, because the
 * battle reads them while it sets up the trees. Expected errors are counted by their text in the
 * log.
 */
#include "battle/battle_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/opponent/opponent_entity.h"
#include "battle/opponent/opponent_manager.h"
#include "battle/opponent/opponent_system.h"
#include "battle/opponent/two_camps.h"
#include "battle/opponent_ai/ai_system.h"
#include "battle/opponent_ai/ai_tasks.h"
#include "battle/systems/turn_system.h"
#include "player/profile/player_manager.h"
#include "services/server/combat_match_service.h"
#include "tests/game/battle/combat_test.h"
#include "tests/support/game_server.h"

using namespace DOvid;

namespace {

class OpponentTest : public CombatTest {
protected:
	TwoCamps &Camps() { return TwoCamps::Of(Battle()); }
	OpponentManager &Opponents() { return Battle().Game().GetBattleManager().Opponents(); }
	// The result of Find is dereferenced at once, so the battle must have begun and made the node
	// before this is called.
	engine::Node &Mind(const std::string &name) { return *player.Engine().world.Find("XRoot/" + name + "(Clone)"); }
	BehaviorTree &Tree(const std::string &name) { return Mind(name).Get<AIBehaviors>()->Tree; }

	// Describes the monsters standing on the field at the moment of the call, in the form in which
	// an opponent's field arrives. Calling it again gives the same data only as long as no monster
	// has changed.
	AllGridData Field() {
		AllGridData field{.Camp = 2};
		for (const MonsterEntity *monster : Battle().Entities().Monsters()) {
			GridData &cell = field.Grids.emplace_back();
			cell = {.CardID = monster->ID, .Coordinate = {monster->CellPos().x, monster->CellPos().y}};
			cell.EntityID = monster->InsID;
			cell.Skills = TwoCamps::GetEntitySkills(monster);
			for (const auto &[id, value] : monster->AttrComponent.AttrSet())
				cell.HeroAttribute[static_cast<int>(id)] = value.CurValueInt();
		}
		return field;
	}
};

TEST_F(OpponentTest, ARealFieldComesBackAsItWasButWithIdsOfItsOwn) {
	BeginOnEmptyField();
	const int localId = Dummy().InsID;
	journeys::Spawn(player, 2003, 0, 5);
	const Main::OpponentMatchData match{.uname = "Tallow", .wave = 4, .attrs = GridSnapshot::Write(Field())};
	const AllGridData read = GridSnapshot::Read(match.attrs);
	// Compared as JSON, so that a difference in any written field shows up, nested skills and
	// attributes included.
	EXPECT_EQ(JXLite::ToJson(read), JXLite::ToJson(Field()));
	EXPECT_EQ(read.Grids.at(0).HeroAttribute.at(static_cast<int>(AttrType::MaxHP)), 1000);
	EXPECT_EQ(read.Grids.at(1).Skills.size(), 2u);

	EXPECT_EQ(Opponents().GetOpponent(), nullptr);
	// The sender's entity ids could collide with those of local monsters, so the received cells
	// must get new ones.
	EXPECT_NE(Camps().OnRecvOpponentData(&match).value().Grids.at(0).EntityID, localId);
	const int first = Opponents().AllOpponent().begin()->first;
	// The same match arriving twice replaces the opponent: the count stays 1 and the first id no
	// longer finds anyone.
	Camps().OnRecvOpponentData(&match);
	ASSERT_EQ(Opponents().Count(), 1u);
	EXPECT_EQ(Opponents().GetOpponent(first), nullptr);
	EXPECT_EQ(Opponents().GetOpponent()->Username, "Tallow");
	EXPECT_EQ(Opponents().GetOpponent()->Camp, ECamp::Opponent);
}

TEST_F(OpponentTest, WhatIsNoFieldChangesNothing) {
	Begin();
	// This opponent must outlast every refusal below; a handler that cleared the list before
	// checking the data would lose him.
	Opponents().AddOpponent({.InsID = 7});
	// The blanks keep the JSON well-formed, so it is the size that has to refuse this one.
	const std::string bomb = R"({"Camp":1})" + std::string(GridSnapshot::MostBytes, ' ');
	const std::string deep = R"({"x":)" + std::string(50, '[') + std::string(50, ']') + "}";
	for (const std::string &json :
		 std::vector<std::string>{"", "[]", R"({"Camp":9})", R"({"Grids":[{"Level":"x"}]})", bomb, deep}) {
		const Main::OpponentMatchData match{.attrs = GridSnapshot::Pack(json)};
		EXPECT_FALSE(Camps().OnRecvOpponentData(&match)) << json.substr(0, 30);
	}
	EXPECT_FALSE(Camps().OnRecvOpponentData(nullptr));
	// Seven calls are refused but only six log this error, so one refusal happens without it.
	EXPECT_EQ(ErrorsWith("处理战斗对手数据时出错"), 6);
	EXPECT_NE(Opponents().GetOpponent(7), nullptr);
}

TEST_F(OpponentTest, ALostRoundCostsALifeUnlessThePlayerIsImmuneAndIsReported) {
	player.Server();
	player.skipsAnnouncement = true;
	Begin();
	PlayerEntity &self = Battle().Entities().Player();
	OpponentData loser{.InsID = self.InsID, .HP = 3};
	Camps().BottomPlayerDataInsID = self.InsID;
	const int silver = self.SilverCoin;
	// The first loss uses up the immunity and returns false; the second takes a life, 3 to 2, and
	// pays the injury silver once.
	self.ImmuneTimes = 1;
	EXPECT_FALSE(Camps().DeductionHP(loser));
	EXPECT_TRUE(Camps().DeductionHP(loser));
	EXPECT_EQ(loser.HP, 2);
	EXPECT_EQ(self.SilverCoin, silver + TwoCamps::InjuryCoin());
	EXPECT_EQ(Camps().GetBattle(self.InsID), &Battle());
	EXPECT_EQ(Camps().GetBattle(-1), nullptr);

	Camps().UploadWaveResult();
	player.Wait(0.2);
	EXPECT_EQ(player.Server().Received("/api/battle/wave_result").size(), 1u);
	EXPECT_EQ(Battle().GetSystem<OpponentSystem>().InitFirstMatchHeroPool().size(), 6u);
}

TEST_F(OpponentTest, LuckStaysWithinItsTable) {
	Begin();
	auto &point = Main::PlayerManager::Ins().PlayerData.LuckyPoint;
	for (const auto &[isWin, end] : {std::pair{true, 5}, std::pair{false, 0}}) {
		// Eight equal results in a row are more than the range from 0 to 5 holds, so the point has
		// to stop at its end.
		for (int battle = 0; battle < 8; ++battle)
			OpponentEntity::UpdateAIPoint(isWin);
		EXPECT_EQ(static_cast<int>(point), end);
		EXPECT_EQ(OpponentEntity::GetAILuckControlCfg(end)->DifficultyPoint, end);
	}
}

TEST_F(OpponentTest, EveryBattleSetsUpBothMindsAndSwitchesThemOff) {
	UseTable("AILevel", "ID^AISummonWeight^AIMergeWeight^AIReplaceWeight1^AIReplaceWeight2",
			 {"1^1;30|2;70|3;-50^1;0|2;0^1;0|2;5^1;5|2;0"});
	Begin();
	EXPECT_FALSE(Tree("AIOpponent").IsEnabled || Tree("AIInteract").IsEnabled);
	// 30 of 30 + 70 gives 0.3. The weight of -50 must count for nothing, or it would be 30 of 50,
	// which is 0.6. Weights that add up to zero give 0 instead of a division by zero.
	const BehaviorTree::Variables expected{{"CreateHeroRandomPercent", 0.3f},
										   {"CombineHeroRandomPercent", 0},
										   {"ChangeHeroPercent", 1},
										   {"ChangeHero2Percent", 0}};
	EXPECT_EQ(Tree("AIOpponent").Shared, expected);
	Battle().GetSystem<AISystem>().EnableAI(true);
	Battle().GetSystem<AISystem>().Pause();
	// Pause stops only the tree that plays; the one that shows faces keeps running until Prepare
	// switches it off.
	EXPECT_TRUE(!Tree("AIOpponent").IsEnabled && Tree("AIInteract").IsEnabled);
	Battle().GetSystem<AISystem>().Resume();
	EXPECT_TRUE(Tree("AIOpponent").IsEnabled);
	Battle().Prepare();
	EXPECT_FALSE(Tree("AIInteract").IsEnabled);
}

TEST_F(OpponentTest, TheBattleGoesOnWithoutTheMindsRows) {
	UseTable("AILevel", "ID", {"2"});
	Begin();
	EXPECT_EQ(ErrorsWith("AI level cfg not found 1"), 1);
	EXPECT_TRUE(Battle().InBattle());
}

TEST_F(OpponentTest, FacesAnswerTheirEventsUpToTheirLimit) {
	// All three robots get the same events, so it doesn't matter which is chosen. Event row 3
	// belongs to none of them, which is why {6} shows no face.
	UseTable("AiRobot", "ID^EmojiEvent", {"1^1;2", "2^1;2", "3^1;2"});
	UseTable("EmojiEvent", "ID^Event^EventPara^EmojiRate^SurrenderRate^Limit",
			 {"1^3^2;1;4^10000^2500^2", "2^7^2003^10000^0^9", "3^6^^10000^0^9"});
	Begin();
	int faces = 0;
	Tree("AIInteract").OnEvent.Add(Battle(), [&](std::string_view) { ++faces; });
	// The count runs on through the list. For event 3 the third number decides: 4 and 1 match,
	// while 9 or a missing number doesn't. The last {3, 9, 1} adds nothing, because row 1 has
	// reached its limit of 2.
	const std::vector<std::pair<std::vector<int>, int>> events{{{3, 2, 9}, 0}, {{3, 2}, 0},	   {{6}, 0}, {{7, 2001}, 0},
															   {{7, 2003}, 1}, {{3, 9, 4}, 2}, {{}, 2},	 {{3, 9, 1}, 3},
															   {{3, 9, 1}, 3}, {{9}, 3}};
	for (const auto &[args, count] : events) {
		Battle().GetSystem<AISystem>().BattleEmojiEvent(args);
		EXPECT_EQ(faces, count) << testing::PrintToString(args);
	}
	// 2500 of 10000, from row 1, which showed the last face.
	EXPECT_EQ(Tree("AIInteract").Shared["SurrenderRate"], 0.25f);
	EXPECT_EQ(ErrorsWith("表情事件没有类型为9的配置"), 1);
}

// Adds up the results, so a failure tells how many tasks succeeded but not which. The fold needs
// at least one task to compile.
template <class... Tasks> int Successes(engine::Node &mind) {
	return (Tasks().Run(mind) + ...);
}

TEST_F(OpponentTest, TasksReadTheBattle) {
	using namespace AI;
	Begin();
	player.Wait(1);
	ASSERT_EQ(Battle().GetCurrTurnNum(), 1);
	engine::Node &mind = Mind("AIOpponent");
	// The extra parentheses keep the macro from splitting its arguments at the commas between the
	// template arguments.
	EXPECT_EQ((Successes<CreateHeroByPos, CombineHero, CombineHeroByPos, ChangeHeroFull, SendEmoji, OpponentSurrender,
						 CheckCreateHero, CheckTurnCount>(mind)),
			  8);
	EXPECT_EQ((Successes<HurtLastTurn, CheckSelfTurn, CheckAttackTurnCount, CheckHeroCombine, CheckSelectSkill,
						 CheckRoundShowTime, CheckBlockFull>(mind)),
			  0);
	Battle().GetSystem<TurnSystem>().SetTurnState(EBattleState::SelectSkillBegin);
	EXPECT_TRUE(CheckSelfTurn().Run(mind));
	Battle().SetBattleState(EBattleState::End);
	EXPECT_FALSE(CheckCreateHero().Run(mind));
}

TEST_F(OpponentTest, AnOpponentsSilverIsHisOwnAndHisCopyOfAFighterToo) {
	BeginOnEmptyField();
	OpponentEntity opponent(Battle(), EntityType::OpponentEntity);
	opponent.SetLevelStartSilverCoin();
	opponent.AddSilverCoin(-30);
	EXPECT_EQ(opponent.SilverCoin, 70);
	EXPECT_EQ(opponent.TotalSilverCoin, 100);
	EXPECT_EQ(Battle().Entities().Player().SilverCoin, 0);

	AttributeComponent copy;
	OpponentSystem::CloneAttribute(Hero().AttrComponent, copy);
	// The hero changes after the cloning, so a copy that shared his values would now show 1
	// instead of 100.
	Set(Hero(), {{AttrType::BasicAtk, 1}});
	EXPECT_EQ(copy.GetValue(AttrType::BasicAtk), 100);
}

}
