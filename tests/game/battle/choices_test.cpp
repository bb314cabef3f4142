/*
 * Plays through the choices that interrupt a battle: level-ups with their offers of cards, the
 * fusion of balls, the pause, and the settlement at the end. Small tables make the results
 * countable. A test either puts items straight into the SelectedSystem or earns experience, then
 * taps on windows by their paths and reads what is carried, shown or paid. Choices queue up behind
 * one another, and battle time stands while one is open, which is why Settle and Tap answer
 * whether time has moved. Some tests tap in a hurry on purpose, because a touch meant for the
 * field must not choose anything.
 */
#include "battle/balls/ray_line_component.h"
#include "battle/choices/ball_fusion.h"
#include "battle/choices/item_offer.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/systems/selected_system.h"
#include "battle/systems/turn_system.h"
#include "battle/systems/ui_system.h"
#include "battle/windows/x_fusion_ball_window.h"
#include "battle/windows/x_pause_window.h"
#include "battle/windows/x_upgrade_attr_window.h"
#include "data/game_config.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/competitive_data.h"
#include "data/tables/battle_rows.h"
#include "engine/ui/root.h"
#include "framework/utility/id_factory.h"
#include "hub/settlement/settlement_window.h"
#include "player/items/sim_data_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/window_tools.h"
#include "tests/journeys/runner/auto_player.h"
#include "tests/support/battle_test.h"

using namespace DOvid;
using Ids = std::vector<int>;

namespace {

// 1 to 5 are balls; 1 and 2 grow into 6, 1 and 3 fuse into 7, two of 4 into 8, 6 and 3 into 9. 11 to 15 are props.
class ChoicesTest : public BattleTest {
protected:
	void SetUp() override {
		std::vector<std::string> rows;
		// The recipe is the column that names the two balls an item is made of. Type 1 is a plain
		// ball, 2 a grown one, 3 a fused one and 4 a prop.
		const auto add = [&](int id, int type, std::string_view recipe = "") {
			rows.push_back(fmt::format(
				"{}^{}^Ball_1011_Name^Ball_1011_Lv1^ball-fire^ball-fire;trail-fire^100^{}^1^1^100101|100101|100101", id,
				type, recipe));
		};
		for (int id = 1; id <= 5; ++id)
			add(id, 1);
		add(6, 2, "1;2"), add(7, 3, "1;3"), add(8, 3, "4;4"), add(9, 3, "6;3");
		for (int id = 11; id <= 15; ++id)
			add(id, 4);
		add(1001, 0), add(1201, 0);
		UseTable("BattleItems",
				 "ID^Type^Name^Text^Icon^Prefab^SkillWeigh^Synthesis^BallCharacter^BallRecycle^SkillEffect", rows);
		// Level 1 offers only balls, level 2 only props.
		UseTable("FightLv", "ID^Exp^SkillTypeWeigh",
				 {"0^0^1;1", "1^1000^1;1", "2^1000^2;1", "3^1000^1;1", "4^1000^1;1"});
		// Only the first boost is open at the levels reached here. The two closed ones give 500
		// and weigh 999 to 1, so a lock that fails would show in the attack almost at once.
		UseTable("PlayerAttSkill", "ID^Skill^Unlock^RandomWave^Probability",
				 {"1^17;1;7^1^0^1", "2^17;1;500^2^0^999", "3^17;1;500^1^50^999"});
		// The tables must be in place before the battle begins.
		Begin();
		Settle(); // the curtain lifts
	}

	SelectedSystem &Carried() { return Battle().GetSystem<SelectedSystem>(); }
	PlayerEntity &Keeper() { return Battle().Entities().Player(); }
	// Null while the window is closed, which the tests use to ask whether it's open.
	template <class Window> Window *Open() { return JXLite::VadoZavu::UIMgr().GetWindow<Window>(); }
	Ids Offer() { return Open<XUpgradeSelectPresenter>() ? Open<XUpgradeSelectPresenter>()->Offered() : Ids(); }
	std::string Text(const std::string &path) { return player.Find(path).ShownText(); }

	// Skips the offer and its rules. Each entry gets an identity of its own, so the same id given
	// twice makes two separate copies.
	void Carry(std::initializer_list<std::pair<int, int>> items) {
		for (const auto &[id, level] : items)
			Carried().CreatNewSelectItem(id, level, JXLite::IdFactory::NewGuid(), XBallTools::KindOf(id));
	}
	// Flat pairs in the order of carrying: 3, 3, 6, 1 is ball 3 at level 3 and ball 6 at level 1.
	Ids Balls() { // id and level of each
		Ids balls;
		for (const EquipedItemPtr &ball : Carried().SelectedBalls)
			balls.insert(balls.end(), {ball->BattleItemId, ball->Level});
		return balls;
	}

	// Answers whether the battle moved meanwhile.
	bool Settle() {
		// Wave time goes on only while the battle does, so an unchanged value after a whole second
		// means that a window holds it.
		const float before = Battle().WaveTime;
		player.Wait(1);
		return Battle().WaveTime > before;
	}
	bool Tap(const std::string &path) {
		const Vec2 point = player.Find(path).RootArea().Center();
		player.Press(point);
		player.Release(point);
		return Settle();
	}
	void TapTwice(const std::string &path) { // within a sixth of a second
		// The place is looked up once. The second tap lands there whatever the first has opened or
		// closed, as a real finger would.
		const Vec2 point = player.Find(path).RootArea().Center();
		for (const double pause : {0.1, 0.6}) {
			player.Press(point);
			player.Wait(0.05);
			player.Release(point);
			player.Wait(pause);
		}
	}
	void OpenFusion() {
		Battle().GetSystem<UISystem>().AskFusion();
		Settle();
	}
	void Guide(const std::string &window, const std::string &hook) {
		// The tutorial reaches a window by name: MergeBtn asks GetGuideMergeBtn for the element to
		// point at, and OnGuideMergeBtn does what a tap on it would.
		const std::any target = Main::CommonTools::CallClassFunc(window, "GetGuide" + hook);
		EXPECT_TRUE(std::any_cast<engine::ui::Element *>(target)->IsShown()) << hook;
		Main::CommonTools::CallClassFunc(window, "OnGuide" + hook);
		Settle();
	}

	void LevelUp() {
		// In the table above each level costs 1000. Afterwards the offer of cards is open and the
		// sheet is gone.
		Keeper().ChangeUpgradeExp(1000);
		Settle();
		Tap("X_UpgradeAttrWin/text_old_lv"); // all of the sheet leads on
	}
	int Price() { return Open<XUpgradeSelectPresenter>()->GetRefreshNeedPrice(); }

	const std::string card = "X_UpgradeSelectWin/list_select_item/0", newOffer = "X_UpgradeSelectWin/Button_Refresh",
					  fusion = "X_FusionBallWin/";
};

TEST_F(ChoicesTest, ThePassGainsFromBattlesOnlyInASeasonAndUpToTheDaysLimit) {
	auto &pass = JXLite::VadoZavu::DBMgr().Load<Main::ArenaSeasonPassData>();
	const auto gain = [](bool isWin) {
		Main::RewardMap rewards;
		Main::SettlementPresenter::AddArenaSeasonPass(isWin, rewards);
		return rewards.empty() ? 0 : rewards.at(104003);
	};
	pass.ActiveCenterId = Main::ArenaSeasonPassData::NoSeason;
	EXPECT_EQ(gain(true), 0);
	pass.ActiveCenterId = 1;
	pass.TodayExpNum = 165; // of 200
	// The entries of a braced list are worked out from left to right, so the day's sum goes 165,
	// 185, 195, 200: the third battle gets the 5 that are left and the fourth gets nothing.
	EXPECT_EQ((Ids{gain(true), gain(false), gain(true), gain(true)}), (Ids{20, 10, 5, 0}));
}

TEST_F(ChoicesTest, RankedRewardsPutWhatIsNoItemFirstAndItemsInTheBagsOrder) {
	std::vector<Main::RewardShow> rewards;
	for (const int id : {100001, 508001, 100201, 11001, 100002})
		rewards.push_back(Main::RewardTools::GetRewardShowById(id, 1));
	Main::SettlementPresenter::RankRewards(rewards);
	EXPECT_TRUE(std::ranges::equal(rewards, Ids{11001, 508001, 100201, 100002, 100001}, {}, &Main::RewardShow::Id));
}

TEST_F(ChoicesTest, ChoicesAskedAtOnceAreAllPutInTurnWhileTimeStands) {
	const int attack = Hero().GetAttValue(AttrType{17});
	bool isDone = false;
	// Two levels and their callback, a fusion, then one more level are asked for before the first
	// window has opened. They must come in this order.
	Keeper().ChangeUpgradeExp(2000, [&] { isDone = true; });
	Battle().GetSystem<UISystem>().AskFusion();
	Keeper().ChangeUpgradeExp(1000);
	EXPECT_FALSE(Settle());
	EXPECT_EQ(Text("X_UpgradeAttrWin/text_cur_lv"), "Lv.3");
	EXPECT_EQ(Hero().GetAttValue(AttrType{17}), attack + 7) << "one boost for both levels, and none that is locked";

	EXPECT_FALSE(Tap("X_UpgradeAttrWin/btn_next"));
	// The first level has to be offered by its own row, although all the experience is already
	// counted.
	EXPECT_LE(std::ranges::max(Offer()), 5) << "the row of level 1, though the player is at 4";
	EXPECT_FALSE(Tap(card));
	EXPECT_GE(std::ranges::min(Offer()), 11);
	// The callback belongs to both levels, so it waits for the second card.
	EXPECT_FALSE(isDone);
	EXPECT_FALSE(Tap(card));
	EXPECT_TRUE(isDone);

	EXPECT_FALSE(Tap(fusion + "btn_split"));
	EXPECT_FALSE(Tap(fusion + "Action_Split_Success/btn_sure"));
	EXPECT_FALSE(Tap("X_UpgradeAttrWin/btn_next"));
	// With the last card taken nothing is waiting any more, and time moves for the first time.
	EXPECT_TRUE(Tap(card));
	EXPECT_EQ(Hero().GetAttValue(AttrType{17}), attack + 14);
}

TEST_F(ChoicesTest, AQuickSecondTapTakesNoCardAndTurnsNoAim) {
	Carry({{5, 1}});
	journeys::Aim(player, 30);
	player.Frame();
	const Vec2 aim = Hero().GetRayLineComponent().GetRayDir();
	Keeper().ChangeUpgradeExp(2000);
	Settle();
	// The first tap leads from the sheet to the cards, and the second falls where a card is about
	// to lie.
	TapTwice("X_UpgradeAttrWin/btn_next");
	EXPECT_EQ(Balls(), (Ids{5, 1})) << "a card that was still being dealt";
	Tap("X_UpgradeSelectWin/list_ball/0");
	TapTwice(card);
	EXPECT_EQ(Balls(), (Ids{5, 1})) << "the card beneath the detail that the first tap has closed";
	// Here the first tap does take a card. The second meets the offer that replaces it, and no
	// prop may come from that.
	TapTwice(card);
	ASSERT_EQ(Carried().SelectedProps.size(), 0u) << "a card of the next level's offer";
	TapTwice(card);
	ASSERT_EQ(Carried().SelectedProps.size(), 1u);
	EXPECT_EQ(Hero().GetRayLineComponent().GetRayDir(), aim) << "the field behind the offer";
}

TEST_F(ChoicesTest, WhoAimsByTappingChoosesNothingUnseen) {
	Carry({{1, 3}, {2, 3}});
	// Unlike TapTwice, this looks up the place before each tap, so it follows a window that is
	// still moving.
	const auto tapOn = [&](const std::string &path, int times) { // a little less than three times a second
		for (int tap = 0; tap < times; ++tap) {
			const Vec2 point = player.Find(path).RootArea().Center();
			player.Press(point);
			player.Wait(0.05);
			player.Release(point);
			player.Wait(0.3);
		}
	};
	Keeper().ChangeUpgradeExp(1000);
	Settle();
	tapOn("X_UpgradeAttrWin/btn_next", 1);
	// Three taps, about a second, are still taken for aiming. The two that follow come late enough
	// to count.
	tapOn(card, 3);
	EXPECT_EQ(Balls(), (Ids{1, 3, 2, 3}));
	tapOn(card, 2);
	EXPECT_EQ(Open<XUpgradeSelectPresenter>(), nullptr) << "whoever taps on for so long means it";

	Battle().GetSystem<UISystem>().AskFusion();
	// Short on purpose: the taps have to begin while the window is still new.
	player.Wait(0.1);
	tapOn(fusion + "btn_evolution", 4);
	EXPECT_EQ(Open<XFusionBallPresenter>()->Controller("state").PageName(), "main");
	tapOn(fusion + "btn_evolution", 2);
	EXPECT_EQ(Open<XFusionBallPresenter>()->Controller("state").PageName(), "growing");
}

TEST_F(ChoicesTest, AFlameIsNotSpentByATapThatWasMeantForTheField) {
	Carry({{5, 1}});
	Battle().GetSystem<UISystem>().AskFusion();
	player.Wait(0.2);
	// Both taps come within about a third of a second of the window's opening and must leave the
	// flame unspent.
	TapTwice(fusion + "btn_split");
	EXPECT_EQ(Open<XFusionBallPresenter>()->Controller("state").PageName(), "main");
	// By now the first tap counts. The second falls on the result at once and must not close it
	// before it's seen.
	TapTwice(fusion + "btn_split");
	EXPECT_EQ(Open<XFusionBallPresenter>()->Controller("state").PageName(), "shared") << "and its result is seen";
	EXPECT_TRUE(Tap(fusion + "Action_Split_Success/btn_sure"));
}

TEST_F(ChoicesTest, ChoiceWaitsForThePauseAndGoesWithTheBattle) {
	Carry({{1, 1}});
	Tap("X_MainView/btn_pause");
	Keeper().ChangeUpgradeExp(1000);
	// Opens the detail of a ball over the pause.
	EXPECT_FALSE(Tap("X_PauseWin/list_ball/0"));
	EXPECT_FALSE(Tap("X_PauseWin/title")) << "closes the detail alone";
	EXPECT_FALSE(Open<XUpgradeAttrPresenter>());
	EXPECT_FALSE(Tap("X_PauseWin/btn_start"));
	EXPECT_TRUE(Open<XUpgradeAttrPresenter>());

	OpenFusion();
	// One choice is open and a fusion waits behind it. The end of the battle has to drop both, or
	// they would cover the settlement.
	Battle().GetSystem<TurnSystem>().SetTurnState(EBattleState::End, EBattleState::Lose);
	EXPECT_FALSE(Settle());
	EXPECT_FALSE(Open<XUpgradeAttrPresenter>() || Open<XFusionBallPresenter>());
	EXPECT_TRUE(Open<Main::SettlementPresenter>());
}

TEST_F(ChoicesTest, OffersHoldWhatCanStillBeTakenOrRaised) {
	const ItemOffer rules(Carried());
	Carry({{1, 3}, {2, 1}, {6, 1}, {11, 3}});
	// Ball 1 and prop 11 are at level 3 and can't rise. Ball 6 isn't a plain one, but it's carried
	// and can still be raised.
	EXPECT_EQ(rules.GetBallRandomPool(), (Ids{2, 3, 4, 5, 6}));
	EXPECT_EQ(rules.GetPropRandomPool(), (Ids{12, 13, 14, 15}));
	EXPECT_EQ(rules.GetBallCarryList(2), Ids{1});
	EXPECT_EQ(rules.GetBallCarryList(3), Ids{}) << "fusions are a secret";
	// Cards that are asked for by name come in the given order, without ball 1, which is full.
	EXPECT_EQ(rules.Draw(1, {3, 1, 12, 4}), (Ids{3, 12, 4}));

	int carried = 0, fresh = 0;
	for (int draw = 0; draw < 700; ++draw) {
		const Ids offer = rules.Draw(1);
		ASSERT_EQ(std::set(offer.begin(), offer.end()).size(), 3u);
		carried += offer[0] == 2, fresh += offer[0] == 3;
	}
	// A carried ball weighs twice as much as a new one: 2 and 6 count two each, 3, 4 and 5 one
	// each, seven in all. Of 700 draws 2 * 100 should begin with ball 2 and 100 with ball 3. Both
	// margins are a little over three standard deviations.
	EXPECT_NEAR(carried, 200, 40);
	EXPECT_NEAR(fresh, 100, 30);

	Carry({{7, 3}, {12, 3}, {13, 3}, {14, 3}});
	// Four balls and four props are carried now, so nothing new fits in. The props are all full,
	// so this offer of props falls back to the two balls that can rise, and coins fill the last
	// place.
	EXPECT_EQ(rules.Draw(2), (Ids{2, 6, Main::GameConfig::CombatCoin}));
}

TEST_F(ChoicesTest, ANewOfferIsNeverTheLastOne) {
	const ItemOffer rules(Carried());
	Carry({{1, 1}, {2, 1}, {3, 1}, {4, 3}, {11, 1}, {12, 3}, {13, 3}, {14, 3}}); // four cards to draw three from
	Ids last = rules.Draw(1);
	for (int draw = 0; draw < 50; ++draw) {
		// Balls 1, 2 and 3 alone would make the same offer each time, so another one has to bring
		// in prop 11. It mustn't be the last three in a different order either.
		const Ids next = rules.DrawAnother(1, last);
		EXPECT_EQ(std::set(next.begin(), next.end()).size(), 3u);
		EXPECT_FALSE(std::ranges::is_permutation(next, last));
		last = next;
	}
}

TEST_F(ChoicesTest, NewOffersGetDearerOverTheBattleAndTheLastPickCountsOnce) {
	LevelUp();
	Tap(newOffer); // free
	const int price = Price();
	ASSERT_GT(price, 0);
	// There is no silver to pay with, so the price must not rise for an offer that wasn't given.
	Tap(newOffer);
	EXPECT_EQ(Price(), price) << "without silver";

	player.Engine().ui.FireClick(player.Find(card));
	// Both clicks arrive in the same frame, before the window can close. The second must not take
	// another card.
	player.Engine().ui.FireClick(player.Find(card));
	Settle();
	EXPECT_EQ(Carried().SelectedBalls.size() + Carried().SelectedProps.size(), 1u);
	Keeper().AddSilverCoin(100);
	LevelUp();
	Tap(newOffer);
	// The free offer was for the whole battle. This level's first new one costs what the last
	// level had come to.
	EXPECT_EQ(Keeper().SilverCoin, 100 - price);
}

TEST_F(ChoicesTest, ANewOfferCostsNothingWhereNothingElseIsLeft) {
	Carry({{1, 2}, {2, 2}, {3, 2}, {4, 3}, {11, 3}, {12, 3}, {13, 3}, {14, 2}});
	LevelUp();
	Tap(newOffer); // free
	Tap(card);	   // three are left to raise
	Keeper().AddSilverCoin(1000);
	LevelUp();
	const int price = Price();
	ASSERT_GT(price, 0);
	Tap(newOffer);
	// The offer already holds the three that can be raised, so a new one would be the same. The
	// button says so, and neither the silver nor the price changes.
	EXPECT_EQ(Open<XUpgradeSelectPresenter>()->Controller("Button_Refresh/state").PageName(), "spent");
	EXPECT_EQ(Keeper().SilverCoin, 1000);
	EXPECT_EQ(Price(), price);
}

TEST_F(ChoicesTest, GrownBallFusesAndTheStatisticsShowWhatWentIntoIt) {
	Carry({{1, 3}, {2, 3}, {3, 3}});
	OpenFusion();
	Guide("XFusionBall", "MergeBtn");
	Tap(fusion + "Action_Merge/ball_0");
	// Asked with a single ball picked, then with balls 1 and 2, which grow into 6 instead of
	// fusing. Both times a tip explains it and nothing is used up.
	Guide("XFusionBall", "MergeSureBtn");
	EXPECT_EQ(Text("X_TipWin/text_des"), "Pick two.");
	Tap("X_TipWin/btn_sure");
	Tap(fusion + "Action_Merge/ball_1");
	Guide("XFusionBall", "MergeSureBtn");
	EXPECT_EQ(Text("X_TipWin/text_des"), "These two are neighbours. Grow them instead.");
	Tap("X_TipWin/btn_sure");
	Tap(fusion + "Action_Merge/btn_back");
	Guide("XFusionBall", "EvolutionBtn");
	Guide("XFusionBall", "EvolutionList");
	EXPECT_TRUE(Tap(fusion + "Action_Evolution_Success/btn_sure"));
	// Growing uses up both balls, and the grown one starts at level 1 behind the ball that stays.
	EXPECT_EQ(Balls(), (Ids{3, 3, 6, 1}));
	EXPECT_TRUE(BallFusion::CheckSelectEvolutionBall(2, 1));
	EXPECT_FALSE(player.Find("X_MainView/list_ball/2").IsTouchable()) << "an emptied slot";

	// Ball 6 is the only one that can rise, and it lacks two levels. It gets both, which brings it
	// to the level it needs to fuse with 3.
	EXPECT_EQ(BallFusion(Carried()).Split(false, {{5, 1}}), (Ids{6, 6})) << "no rate is as low as what is lacking";
	journeys::AutoPlayer keeper({});
	// From here the automatic player acts after each frame and does the fusing.
	player.afterFrame = [&] { keeper.Step(player); };
	OpenFusion();
	player.Wait(4);
	// The hook refers to a local player and has to go before the test taps on its own again.
	player.afterFrame = nullptr;
	EXPECT_EQ(Balls(), (Ids{9, 3}));
	EXPECT_TRUE(XBallTools::CheckBallIsEvolve(9));
	Tap("X_MainView/btn_pause");
	EXPECT_TRUE(player.Find("X_PauseWin/list_statis/0/com_type2/ball4").IsShown());
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}

TEST_F(ChoicesTest, AGrownBallShowsTheLevelThatItHasReached) {
	Carry({{6, 1}, {1, 3}, {2, 3}});
	OpenFusion();
	Tap(fusion + "btn_evolution");
	Tap(fusion + "Action_Evolution/list/0");
	// Ball 6 is carried already, so growing 1 and 2 raises that one and doesn't add a second at
	// level 1.
	EXPECT_EQ(Text(fusion + "Action_Evolution_Success/text_lv"), "Lv.2");
}

TEST_F(ChoicesTest, ABallLandsOnTheShelfWithoutCuttingOffTheFanfare) {
	using enum engine::AudioLayer;
	const engine::Audio &audio = player.Engine().audio;
	Main::SoundManager::Ins().PlayEft(Main::SystemDefine::SoundNameDefine::LevelUp);
	const std::vector<std::string> fanfare = audio.Playing(Sound);
	Carry({{5, 1}});
	Battle().GetSystem<UISystem>().RefreshEquipList();
	// Looks after each frame and stops at the first trace of the sound, which might be over again
	// after a longer wait.
	for (int frame = 0; frame < 60 && std::ranges::count(audio.Playing(Skill), "Sound/put-down") == 0; ++frame)
		player.Frame();
	EXPECT_EQ(std::ranges::count(audio.Playing(Skill), "Sound/put-down"), 1);
	EXPECT_EQ(audio.Playing(Sound), fanfare);
}

TEST_F(ChoicesTest, StatisticsThatGoOnEndInTheMiddleOfALine) {
	const auto part = [] {
		return std::make_shared<EquipedItem>(
			EquipedItem{1, 3, JXLite::IdFactory::NewGuid(), EBattleItemType::NormalBall});
	};
	Carry({{9, 3}, {9, 3}});
	for (const EquipedItemPtr &ball : Carried().SelectedBalls) {
		// Each ball is made of two that are made of two: 1 + 2 + 4 = 7 balls to a line of the
		// statistics, 14 for both.
		const EquipedItemPtr first = part(), second = part();
		Carried().AddMergeRecord(part(), part(), first);
		Carried().AddMergeRecord(part(), part(), second);
		Carried().AddMergeRecord(first, second, ball);
	}
	Tap("X_MainView/btn_pause");
	const engine::ui::Element &list = player.Find("X_PauseWin/list_statis");
	const float end = list.ToRoot(list.Size()).y;
	int cut = 0;
	for (int line = 0; line < 14; ++line) {
		const auto path = fmt::format("X_PauseWin/list_statis/{}/com_type3/ball{}", line / 7, line % 7);
		// Counts the balls whose middle lies on the lower edge of the list. Exactly one cut in
		// half tells the player that the list goes on.
		cut += std::abs(player.Find(path).RootArea().Center().y - end) < 1;
	}
	EXPECT_EQ(cut, 1);
}

TEST_F(ChoicesTest, TwoOfAKindFuseOnlyWithTwoCopies) {
	BallFusion rules(Carried());
	Carry({{4, 3}, {5, 3}});
	// One copy of ball 4 isn't enough for a recipe that names it twice.
	EXPECT_TRUE(rules.GetMerges().empty());
	EXPECT_FALSE(BallFusion::FindRecipe(4, 5));
	Carry({{4, 3}});
	ASSERT_EQ(rules.GetMerges(), (std::vector<Recipe>{{4, 4, 8}}));
	rules.Merge({4, 4, 8});
	EXPECT_EQ(Balls(), (Ids{5, 3, 8, 3}));
	const EquipedItems tree = Carried().GetEquipCount(Carried().SelectedBalls[1]);
	// The record must name two different copies and not the same one twice.
	EXPECT_NE(tree.at(1), tree.at(2));
}

TEST_F(ChoicesTest, FlameWithNothingToRaisePaysOnce) {
	OpenFusion();
	EXPECT_FALSE(player.Find(fusion + "btn_split").IsShown());
	// With no ball to raise the button for coins stands in for the flame. The second click comes
	// before the window has closed and must not pay again.
	player.Engine().ui.FireClick(player.Find(fusion + "btn_coin"));
	const int paid = Keeper().SilverCoin;
	player.Engine().ui.FireClick(player.Find(fusion + "btn_coin"));
	EXPECT_TRUE(Settle());
	EXPECT_GT(paid, 0);
	EXPECT_EQ(Keeper().SilverCoin, paid);
}

TEST_F(ChoicesTest, DescriptionsWorkWithTheHerosNumbers) {
	// With an attribute of 200000 the placeholder 15000;17 becomes 15000 / 10000 * 200000 =
	// 300000, and 1;17 becomes 20.
	Hero().AttrComponent.SetValue(AttrType{17}, {.Override = 200000});
	Main::BattleItemsCfg item;
	item.Text = {{"{10000;17}"}, {"a{15000;17}b{1;17}{;1}{7;}{{99999999999;17}"}}; // a missing key shows itself
	// Level 5 goes beyond the two texts and uses the last. Incomplete placeholders stay as they
	// are, and a number too large to read doesn't get through.
	const std::string plain = XBallTools::GetBattleItemDesText(item, 5, false, Hero().AttrComponent);
	EXPECT_TRUE(plain.starts_with("a300000b20{;1}{7;}{")) << plain;
	EXPECT_EQ(plain.find("9999"), plain.npos);
	const std::string risen = XBallTools::GetBattleItemDesText(item, 2, true, Hero().AttrComponent);
	// The number that rose from the level before, 10000 to 15000, is coloured and marked. The 20
	// isn't.
	EXPECT_TRUE(risen.starts_with("a[color=#FFDA68]300000[/color]<img")) << risen;
	EXPECT_NE(risen.find("/>b20{"), risen.npos);
}

TEST_F(ChoicesTest, HudCountsDownInBattleTimeAndWarnsOnce) {
	UISystem &hud = Battle().GetSystem<UISystem>();
	hud.RefreshTime(3600);
	Tap("X_MainView/btn_pause");
	const std::string paused = Text("X_MainView/WaveText");
	hud.ShowBossComing();
	player.Wait(2);
	// A second warning during the first must not make it last longer: it's gone a second later. It
	// also runs through the pause, while the countdown stands.
	hud.ShowBossComing();
	EXPECT_TRUE(player.Find("X_MainView/boss_coming").IsShown());
	player.Wait(1);
	EXPECT_FALSE(player.Find("X_MainView/boss_coming").IsShown());
	EXPECT_EQ(Text("X_MainView/WaveText"), paused);

	Tap("X_PauseWin/btn_start");
	hud.RefreshTime(200);
	// The wait is in real seconds, so it's divided by the battle's speed. 200 - 60 = 140 seconds
	// are 02:20, and the half second keeps the look away from the change of digits.
	player.Wait(60.5 / player.Engine().clock.timeScale);
	EXPECT_EQ(Text("X_MainView/WaveText"), "02:20") << "it keeps up with the battle's time";

	hud.RefreshTime(1);
	// Waits beyond the end of the countdown, which must stop at zero.
	player.Wait(3);
	EXPECT_EQ(Text("X_MainView/WaveText"), "00:00");
}

TEST_F(ChoicesTest, NothingTakesATouchWhileTheKeeperFalls) {
	const Vec2 pause = player.Find("X_MainView/btn_pause").RootArea().Center();
	player.Press(pause); // the bite comes quicker than the finger lifts
	// Takes all of the hero's health between press and release, so the finger lifts over a battle
	// that is already lost.
	Hero().TakeHurt(nullptr, Hero().GetAttValue(AttrType::HP));
	player.Release(pause);
	Tap("X_MainView/btn_pause");
	EXPECT_FALSE(Open<XPausePresenter>());
	Tap("X_SettlementWin/btn_exit");
	EXPECT_TRUE(Open<Main::SettlementPresenter>()) << "its buttons are yet unseen";
}

TEST_F(ChoicesTest, AdvertAddsHalfTheGoldOnce) {
	const auto gold = [] { return Main::SimDataManager::Ins().GetResItemNum(Main::GameConfig::Gold); };
	const int before = gold();
	Settle();
	Battle().GetSystem<TurnSystem>().SetTurnState(EBattleState::End, EBattleState::Win);
	Settle();
	const int won = gold() - before;
	ASSERT_GT(won, 0);
	// The reward may be reported twice for one advert. Half of what was won, rounded down, is
	// added once, and the button turns grey.
	for (int delivery = 0; delivery < 2; ++delivery)
		Open<Main::SettlementPresenter>()->OnRewardedVideoAdRewarded("", "", 0, false);
	EXPECT_EQ(gold() - before, won + won / 2);
	EXPECT_TRUE(player.Find("X_SettlementWin/btn_ad").IsGrey());
}

}
