/*
 * Checks the screens for heroes, equipment, talents and the bag against the managers behind them.
 * HeroScreensTest puts its own price table in place, starts the game, waits for the hub and lines
 * up three heroes. The tests then change the state through the managers, open a window, tap its
 * elements and read its texts. Where a table has to differ, the game is started again, because
 * tables are put in place before a start.
 */
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "heroes/bag/backpack_window.h"
#include "heroes/cards/x_card_tools.h"
#include "heroes/equipment/equip_info_window.h"
#include "heroes/equipment/equip_window.h"
#include "heroes/roster/hero_info_window.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "heroes/technology/technology_window.h"
#include "hub/main_scene.h"
#include "hub/tabs/main_tag_window.h"
#include "player/equipment/equip_costs.h"
#include "player/equipment/equip_role_manager.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "spare/hero_drag_drop_manager.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/journeys/runner/hero_steps.h"
#include "tests/support/own_tables.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using engine::ui::Element;

namespace {

constexpr int Wick = 501001, Tallow = 502001, Sweep = 503001, Nettle = 508001, Pole = 11001, Polish = 102101;

class HeroScreensTest : public OwnTablesTest, public engine::Living {
protected:
	void SetUp() override {
		// The tin heroes' level 2 is priced twice; the pole has four levels.
		UseTable("EquipLv", "ID^UpID^Level^UpUse^UpUseCard",
				 {"1^1^1^100001;100^0", "2^1^2^100001;9^9", "3^1^2^100001;3000^2", "11^11^1^100001;100|102101;1^0",
				  "12^11^2^100001;200|102101;2^0", "13^11^3^100001;400|102101;3^0", "14^11^4^100001;800^0"});
		// Starts the game, so the table above has to be in place by now.
		GameTest::SetUp();
		while (!player.HasScene())
			player.Frame();
		player.Wait(2);
		journeys::LineUp({Wick, Tallow, Sweep});
	}

	// The hero must be owned: the result is used without asking whether there is one.
	static const HeroData &Hero(int cid) { return *HeroSystemManager::Ins().GetHeroByCid(cid); }
	static void Give(int item, int count) { SimDataManager::Ins().ChangeResItemNum(item, count, "Test"); }
	static int Held(int item) { return SimDataManager::Ins().GetResItemNum(item); }
	// Writes the level into the record, with no gold or cards spent, to get a hero to any level at
	// once, even the last.
	static void SetLevel(int cid, int level) {
		HeroSystemManager::HeroSystem().AllHeros.Edit([&](auto &heroes) { heroes.at(Hero(cid).Uid).Lv = level; });
	}

	// The wait lets the window load, so that its elements can be found by the time this returns.
	template <class T> T &Open(Args args = {}) {
		T &window = VadoZavu::UIMgr().ShowWindow<T>(std::move(args));
		player.Wait(0.5);
		return window;
	}
	void Tap(const std::string &path) { player.Engine().ui.FireClick(player.Find(path)); }
	std::string Text(const std::string &path) { return player.Find(path).ShownText(); }
	// Puts a bare layout on top of the screen, to fill it without the window it belongs to.
	Pane Make(std::string_view address) {
		engine::ui::Root &root = player.Engine().ui;
		return root.Top().Add(root.GetLayouts().Create(address));
	}
};

}

// Wick is owned already, so two more of him become two cards. Level 2 is priced twice in the
// table, at 9 cards and then at 2, and the later row counts.
TEST_F(HeroScreensTest, CardsAreCountedAgainstTheLaterRowAndBeyondTheTable) {
	HeroSystemManager::Ins().CreateHero(Wick);
	HeroSystemManager::Ins().CreateHero(Wick);
	// Level 30 has no row above it: the cards are still counted against the last price, but no
	// arrow offers an upgrade.
	const struct {
		int level;
		CardProgress cards;
		bool hasArrow;
	} cases[] = {{1, {2, 0}, true}, {2, {2, 2}, true}, {30, {2, 2}, false}};
	for (const auto &[level, cards, hasArrow] : cases) {
		SetLevel(Wick, level);
		EXPECT_EQ(HeroTool::GetHeroProgress(Wick), cards) << level;
		EXPECT_EQ(HeroTool::HeroData2HeroItemShow(Hero(Wick)).GreenArrow, hasArrow) << level;
	}
	// Nobody owns her: no card yet, of the one that is needed.
	EXPECT_EQ(HeroTool::GetHeroProgress(Nettle), (CardProgress{0, 1}));
	SetLevel(Tallow, 4);
	// Adds up the highest levels: 30 + 4 for two heroes, and Sweep's 1 on top when more are asked
	// for than there are. A negative number counts none.
	EXPECT_EQ(HeroTool::GetCumulativeHeroLevel(2), 34);
	EXPECT_EQ(HeroTool::GetCumulativeHeroLevel(99), 35);
	EXPECT_EQ(HeroTool::GetCumulativeHeroLevel(-1), 0);
}

// The first has no Uid, so it isn't owned and stays last, even with the best quality. Ascending
// puts the highest first here, and the direction turns ties around too: 4 before 3 in one, 3
// before 4 in the other.
TEST_F(HeroScreensTest, OwnedHeroesComeFirstInEitherOrder) {
	std::vector<HeroItemShow> heroes = {{.Id = 1, .Quality = 4},
										{.Id = 2, .Uid = "b", .Level = 5, .Quality = 1},
										{.Id = 3, .Uid = "c", .Level = 1, .Quality = 2},
										{.Id = 4, .Uid = "d", .Level = 1, .Quality = 2}};
	const auto order = [&](ESortType sort, EOrderType direction) {
		// Sorts in place, so each order starts from the one before, and the result must not depend
		// on that.
		HeroTool::ListSort(heroes, sort, direction);
		return fmt::format("{}{}{}{}", heroes[0].Id, heroes[1].Id, heroes[2].Id, heroes[3].Id);
	};
	EXPECT_EQ(order(ESortType::Level, EOrderType::Ascending), "2431");
	EXPECT_EQ(order(ESortType::Level, EOrderType::Descending), "3421");
	EXPECT_EQ(order(ESortType::Quality, EOrderType::Ascending), "4321");
}

TEST_F(HeroScreensTest, HalvesOfACardAndCardsOfGuildsAreFilled) {
	const HeroItemShow callable{.State = EHeroShowState::CanSummon, .Icon = "hero-wick", .Quality = 1, .Cards = {1, 1}};
	const Pane pictures = Make("Common/HeroLoaderLabel"), words = Make("Common/HeroTextLabel");
	HeroTool::SetHeroLoaderLabel(pictures, callable);
	const engine::Node *effect = pictures.Child<engine::ui::Graph>("n58").Content();
	// Filling the same label again, as a list does when it refreshes, must keep the effect it has
	// rather than build another.
	HeroTool::SetHeroLoaderLabel(pictures, callable);
	EXPECT_TRUE(effect && effect == pictures.Child<engine::ui::Graph>("n58").Content());
	HeroTool::SetHeroTextLabel(words, callable);
	EXPECT_EQ(words.Child("pb").ShownText(), "Call");
	EXPECT_FALSE(words.Child("level").IsVisible());

	const Pane card = Make("Common/GuildCard");
	CardShow show = XCardTools::GetCardShow(*VadoZavu::TableMgr().GetTableData<CardCfg>(1));
	show.ShowAttr = true;
	XCardTools::SetCardShow(card, show);
	// The card shows the health of its hero at level 1.
	EXPECT_EQ(card.Child("text_hp").ShownText(), std::to_string(HeroTool::GetHpAndAtk(*Hero(Wick).Config(), 1).hp));
	EXPECT_EQ(player.Errors(), std::vector<std::string>());
}

// All three events go into one list, so their order is checked as well as their number.
TEST_F(HeroScreensTest, TrainingTellsTasksAndOffers) {
	std::vector<std::string> heard;
	EventManager &events = VadoZavu::EventMgr();
	events.AddListener(EventConfig::OnPartUpgrade, *this,
					   [&](const Struct::OnHeroUpgrade *told) { heard.push_back(fmt::format("task {}", told->Lv)); });
	events.AddListener(EventConfig::OnHeroLevelUp, *this, [&](const Struct::HeroLevelUpEventMessage *told) {
		heard.push_back(fmt::format("offer {}", told->HeroData->Lv));
	});
	events.AddListener(EventConfig::OnResourceNotEnough, *this, [&](const Struct::ResourceNotEnoughEventMessage *told) {
		heard.push_back(fmt::format("lacks {}", told->ItemsId));
	});
	// Brings the gold to exactly 100, the price of the first step, so none is left after it.
	Give(GameConfig::Gold, 100 - Held(GameConfig::Gold));
	auto &window = Open<HeroInfoPresenter>(Args(EHeroInfoType::Uid, Hero(Wick).Uid));
	EXPECT_TRUE(window.Train());
	Tap("HeroInfoWin/btn_upgrade"); // grey, for want of cards
	// The tap on the grey button has added nothing.
	EXPECT_EQ(heard, (std::vector<std::string>{"task 2", "offer 2"}));

	HeroSystemManager::Ins().CreateHero(Wick);
	HeroSystemManager::Ins().CreateHero(Wick);
	Tap("HeroInfoWin/btn_upgrade");
	// Two cards are enough for the later row of level 2, but its 3000 gold are missing. A training
	// that fails must not take the cards either.
	EXPECT_EQ(heard.back(), "lacks 100001");
	EXPECT_EQ(Hero(Wick).CardNum, 2);

	SetLevel(Wick, 30);
	Give(GameConfig::Gold, 5000);
	// At the last level there is nothing to pay for, so the gold stays.
	EXPECT_FALSE(window.Train());
	EXPECT_EQ(Held(GameConfig::Gold), 5000);
}

TEST_F(HeroScreensTest, TheLastHeroStaysAndAStrangersUidClosesTheWindow) {
	for (const HeroData *hero : HeroSystemManager::Ins().GetDressedHero())
		if (hero->Cid != Tallow)
			HeroRoleManager::Ins().UnloadHero(hero->Uid);
	EXPECT_FALSE(HeroTool::CheckHasEmptyLocation()) << "one is enough";

	auto &window = Open<HeroInfoPresenter>(Args(EHeroInfoType::Uid, Hero(Tallow).Uid));
	// The button would take her out of the line, but she is the last one in it.
	Tap("HeroInfoWin/btn_equip_hero");
	EXPECT_EQ(HeroTool::GetFighter(), &Hero(Tallow));
	// The window has to be gone before it is opened for somebody else.
	window.Close();
	player.Wait(0.1);
	Open<HeroInfoPresenter>(Args(EHeroInfoType::Uid, "nobody"));
	EXPECT_FALSE(VadoZavu::UIMgr().GetWindow<HeroInfoPresenter>());
	EXPECT_EQ(ErrorsWith("nobody"), 1);
}

// With a single hero in the line, deploying another puts her in his place without asking for a
// free one.
TEST_F(HeroScreensTest, WhoIsLinedUpTakesOverAtOnceAndAnEmptyLineIsFilled) {
	for (const int cid : {Tallow, Sweep})
		HeroRoleManager::Ins().UnloadHero(Hero(cid).Uid);
	auto &roster = Open<HeroV2Presenter>();
	roster.DeployMode(HeroTool::HeroData2HeroItemShow(Hero(Tallow)));
	EXPECT_EQ(HeroTool::GetFighter(), &Hero(Tallow));
	EXPECT_FALSE(Hero(Wick).IsDressed());

	HeroSystemManager::Ins().RemoveHero(Hero(Tallow).Uid); // as if the table no longer knew her
	// Now the line is empty, so there is nobody to replace and the place has to be filled.
	roster.DeployMode(HeroTool::HeroData2HeroItemShow(Hero(Sweep)));
	EXPECT_EQ(HeroTool::GetFighter(), &Hero(Sweep));
}

TEST_F(HeroScreensTest, TheRosterShowsEveryCardOfTheGuildInTurn) {
	Open<HeroV2Presenter>();
	std::set<std::string> seen;
	// Reads the title, then waits for the next card. Four turns with four different titles mean
	// that none came twice.
	for (int turn = 0; turn < 4; ++turn, player.Wait(5))
		seen.insert(Text("HeroV2Win/btn_card/text_title"));
	EXPECT_EQ(seen.size(), 4u);
}

// What is dragged carries a value, and the element under the finger at the release decides what to
// do with it. Here the value is 7, and the third row stores it.
TEST_F(HeroScreensTest, ADraggedCardIsTakenByWhatLiesUnderIt) {
	Open<HeroV2Presenter>();
	HeroDragDropManager drag;
	Element &source = player.Find("HeroV2Win/lab_cards/list/0/hero"), &row = player.Find("HeroV2Win/lab_cards/list/2");
	// The handler refers to drag, which lives as long as the test.
	source.onPress.Set([&] { drag.StartDrag(source, HeroTool::HeroData2HeroItemShow(Hero(Wick)), 7); });
	int dropped = 0;
	// The drop handler is kept in the element's data, where the release finds it.
	row.data =
		HeroDragDropManager::OnDrop([&](const std::any &data, Element *) { dropped = std::any_cast<int>(data); });

	player.Press(source.RootArea().Center());
	// Press, move and release each get a frame of their own, so that none is merged with the next.
	player.Frame();
	player.Move(row.RootArea().Center());
	player.Frame();
	EXPECT_TRUE(drag.IsDragging());
	player.Release(row.RootArea().Center());
	player.Frame();
	EXPECT_EQ(dropped, 7);
	EXPECT_FALSE(drag.IsDragging());
}

// Two windows work out the same attack and health. The weapon makes sure that equipment is part of
// both sums, and the second round that the wardrobe follows a change of fighter.
TEST_F(HeroScreensTest, TheWardrobeShowsWhoFightsWithTheNumbersOfTheirOwnPage) {
	EquipRoleManager::Ins().Equip(EquipSystemManager::Ins().CreateEquip(Pole).Uid, Part::Weapon);
	for (const int fighter : {Tallow, Wick}) {
		SetLevel(fighter, 12);
		HeroRoleManager::Ins().EquipHero(Hero(fighter).Uid, 0);
		const auto &wardrobe = Open<EquipPresenter>();
		Open<HeroInfoPresenter>(Args(EHeroInfoType::Uid, Hero(fighter).Uid));
		EXPECT_EQ(Text("EquipWin/lab_attr_atk"), Text("HeroInfoWin/title_pro1"));
		EXPECT_EQ(Text("EquipWin/lab_attr_hp"), Text("HeroInfoWin/title_pro2"));
		// The figure is the last model listed for the hero.
		EXPECT_EQ(wardrobe.Child<engine::ui::Graph>("graph_hero").Content()->name,
				  Hero(fighter).Config()->HeroModel.back());
		VadoZavu::UIMgr().HideWindow<HeroInfoPresenter>();
		VadoZavu::UIMgr().HideWindow<EquipPresenter>();
		player.Wait(0.1);
	}
}

// The steps cost 100, 200 and 400 gold with 1, 2 and 3 polish. Five polish pay for 1 + 2 and leave
// 2, so one press goes up two levels for 300 gold and 3 polish.
TEST_F(HeroScreensTest, EquipmentRisesAsFarAsAllOfItsCostsAreHeld) {
	const EquipData &pole = EquipSystemManager::Ins().CreateEquip(Pole);
	const int gold = Held(GameConfig::Gold);
	Give(Polish, 5); // one short of the third step
	Open<EquipInfoPresenter>(Args(EEquipInfoType::Uid, pole.Uid));
	const Element &total = player.Find("EquipInfoWin/btn_onekey_upgrade/text_total");
	EXPECT_EQ(total.ShownText(), " 300    3");
	Tap("EquipInfoWin/btn_onekey_upgrade");
	EXPECT_EQ(pole.Lv, 3);
	EXPECT_FALSE(total.IsShown()) << "nothing more can be paid";
	// What was paid so far is added up by item over both steps.
	EXPECT_EQ(EquipTool::GetEquipUpgradeResource(pole.Uid), (std::vector<ItemsStruct>{{100001, 300}, {Polish, 3}}));

	Give(Polish, 50);
	// The open window follows the items held, without being opened again.
	EXPECT_TRUE(total.IsShown());
	EXPECT_EQ(total.ShownText(), " 400    3");
	// The first press reaches level 4, the last in the table. The other two must cost nothing: 300
	// + 400 is all the gold that goes, and the 800 of the last row is not taken.
	for (const char *button : {"btn_onekey_upgrade", "btn_onekey_upgrade", "btn_upgrade"})
		Tap(std::string("EquipInfoWin/") + button);
	EXPECT_EQ(pole.Lv, 4);
	EXPECT_EQ(Held(GameConfig::Gold), gold - 700);
	EXPECT_TRUE(player.Find("EquipInfoWin/text_full").IsShown());
	EXPECT_FALSE(total.IsShown());
}

// The ids form two chains, from 1 and from 1001, and the first of each has nothing before it.
TEST_F(HeroScreensTest, TheTreeOpensAtItsHighestTalentAndKnowsWhatComesBefore) {
	const auto tech = [](int id) { return VadoZavu::TableMgr().GetTableData<TechnologyCfg>(id); };
	const TechTree tree;
	for (const auto &[id, previous] : {std::pair(1, 0), {3, 2}, {4, 3}, {1001, 0}, {1003, 1002}})
		EXPECT_EQ(tree.Previous(*tech(id)), previous ? tech(previous) : nullptr) << id;

	for (int id = 1; id <= 31; ++id)
		TechTree::Unlock(*tech(id));
	TechTree::Unlock(*tech(1001));
	// The tree was built before the talents were unlocked, so it has to read their state when
	// asked.
	EXPECT_EQ(tree.LastUnlockedSpecialRow(), 4);
	auto &window = Open<TechnologyPresenter>();
	const auto &list = window.Child<engine::ui::List>("list");
	EXPECT_EQ(list.FirstInView(), 9);
	EXPECT_EQ(window.Child("mask").Height(), list.Height()); // the player is at level 1
	EXPECT_FALSE(window.Child("line").IsVisible());
}

TEST_F(HeroScreensTest, TheHubReopensWhatTheBattleAskedFor) {
	using SystemDefine::OpenSimState;
	for (const auto &[state, window] :
		 {std::pair(OpenSimState::Hero, "HeroV2"), {OpenSimState::TechWin, "Technology"}}) {
		// The hub looks at this while it loads, so it is set before the scene.
		Game::Current().config.OpenSimState = state;
		VadoZavu::SceneMgr().LoadScene<MainScene>();
		player.Wait(4);
		EXPECT_TRUE(VadoZavu::UIMgr().GetWindowWithName(window)) << window;
	}
}

using BagTest = OwnTablesTest;

// Lower Sort comes first, which puts 5 ahead; among equals the better quality leads, which puts 4
// next. It has Overlay 0, so its two pieces take a slot each. The last three tie in both and come
// as 3, 2, 1. The sixth has the lowest Sort of those given but isn't listed at all.
TEST_F(BagTest, ThingsHaveOneOrderAndWhatDoesNotStackTakesASlotEach) {
	// The table can be exchanged while the game is stopped, and is read at the next start.
	player.Stop();
	UseTable("Items", "ID^NameKey^Icon^TipsKey^Type^TypePar^Quality^Overlay^Sort",
			 {"100001^ItemType^icon-gold^ItemType^1^^1^1^0", "100003^ItemType^icon-gold^ItemType^1^^1^1^0",
			  "150001^ItemType^icon-key^ItemType^2^^1^1^5", "150002^ItemType^icon-key^ItemType^2^1^1^1^5",
			  "150003^ItemType^icon-key^ItemType^8^2^1^1^5", "150004^ItemType^icon-key^ItemType^6^^2^0^5",
			  "150005^ItemType^icon-key^ItemType^4^^1^1^4", "150006^ItemType^icon-key^ItemType^9^^1^1^1"});
	player.Start({});
	for (int id = 150001; id <= 150006; ++id)
		SimDataManager::Ins().ChangeResItemNum(id, 2, "Test");
	std::vector<int> order;
	for (const ItemsStruct &slot : BackpackPresenter::Slots())
		order.push_back(slot.Id - 150000);
	EXPECT_EQ(order, (std::vector{5, 4, 4, 3, 2, 1}));
}

TEST_F(HeroScreensTest, TheTutorialFindsAndTapsATalentAndAPieceThatCanBeTakenOffAgain) {
	auto &tree = Open<TechnologyPresenter>();
	// Hooks are called by name and return std::any, so the cast must name the exact type: a
	// pointer to Element.
	EXPECT_EQ(std::any_cast<Element *>(tree.Call("GetGuideLeftFirstBtn")),
			  &player.Find("TechnologyWin/list/19/btn_small3"));
	tree.Call("GuideOnClickLeftFirstBtn");
	player.Wait(0.5);
	EXPECT_EQ(Text("TechnologyPopWin/title_desc"), "Attack +2");

	// A copy, since it is needed to remove the piece at the end.
	const std::string uid = EquipSystemManager::Ins().CreateEquip(Pole).Uid;
	// The guide's own way to the wardrobe, in place of opening it directly.
	VadoZavu::UIMgr().GetWindow<MainTagPresenter>()->Call("OnHeroClickGuide");
	player.Wait(0.5);
	auto &page = *VadoZavu::UIMgr().GetWindow<EquipPresenter>();
	EXPECT_EQ(std::any_cast<Element *>(page.Call("GetGuideItem")), &player.Find("EquipWin/list/0/lab_equip"));
	page.Call("OnGuideItemClick");
	player.Wait(0.5);
	// Put on while its page is already open, so TakeoffEquip has to ask for the present state.
	EquipRoleManager::Ins().Equip(uid, Part::Weapon);
	ASSERT_TRUE(EquipRoleManager::Ins().GetEquipDataWithCid(Pole));
	VadoZavu::UIMgr().GetWindow<EquipInfoPresenter>()->TakeoffEquip();
	EXPECT_TRUE(EquipRoleManager::Ins().GetAllEquipUidWithLocation().empty());
	// Taking it off left the piece in the bag; this removes it from there too.
	EquipSystemManager::Ins().RemoveEquip(uid);
	EXPECT_TRUE(EquipSystemManager::Ins().EquipSystem().AllEquips->empty());
}

// While locked, each tab must say no and open nothing.
TEST_F(HeroScreensTest, TalentsAndChallengesOpenFromTheTabBarOnlyOnceUnlocked) {
	for (const bool isUnlocked : {false, true}) {
		EXPECT_EQ(MainTagPresenter::OnTalentClick(), isUnlocked);
		EXPECT_EQ(VadoZavu::UIMgr().GetWindow<TechnologyPresenter>() != nullptr, isUnlocked);
		EXPECT_EQ(MainTagPresenter::OnChallengeBtnClick(), isUnlocked);
		// Takes effect with the start below, so the second round finds both unlocked. That round
		// needs the hub again, which is what AwaitHub waits for.
		UseTable("SystemUnlock", "ID^SystemUnlock", {"22^Power", "23^FightDay"});
		player.Start({});
		journeys::AwaitHub(player);
	}
}
