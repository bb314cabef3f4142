/*
 * Tries out smaller parts of the battle one by one: floor cells, the display of lives, dragging,
 * the pool of heroes, things made from templates, stored files and the map. The fixture starts a
 * battle on an empty field before each test, and a test then hangs components on nodes of its own
 * or asks the battle's managers directly. Much of the work is done in frames, so a test lets time
 * pass between an act and its result.
 */
#include "account/developer/gm_tools.h"
#include "battle/balls/ray_line.h"
#include "battle/balls/ray_line_component.h"
#include "battle/spare/battle_record.h"
#include "battle/spare/collectable_item.h"
#include "battle/spare/hp_action.h"
#include "battle/spare/input_manager.h"
#include "battle/spare/monster_group_tool.h"
#include "battle/spare/reward.h"
#include "battle/spare/spare_factory.h"
#include "battle/spare/spawn_points.h"
#include "battle/spare/target_message.h"
#include "battle/systems/map_system.h"
#include "data/tables/hero_rows.h"
#include "engine/physics/collider.h"
#include "engine/world/camera.h"
#include "engine/world/sprite.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using engine::Node;

namespace {

// The battle runs even for tests that need just a node, since the world they add it to belongs to
// the same engine.
class SpareTest : public CombatTest {
protected:
	void SetUp() override { BeginOnEmptyField(); }
	Node &Add(const std::string &name) { return player.Engine().world.Add(name); }
};

// The number of cells is rounded up to a full layout: 10 gives 16 and 17 gives 20. Past 20 the
// points go on, 23 for 23, but no more than 20 tiles are shown. Going back to 9 at the end shows
// that surplus tiles are switched off again.
TEST_F(SpareTest, FloorsGrowFromTheMiddleAndMirrorForTheOpponent) {
	Node &node = Add("Points"), &anchor = node.AddChild("HeroPoint");
	auto &floors = node.Add<SpawnPoints>();
	const std::vector<std::string> looks{"field-tile"};
	for (const auto &[cells, points, tiles] : {std::array{10, 16, 16}, {17, 20, 20}, {23, 23, 20}, {9, 9, 9}}) {
		floors.GenFloors(cells, looks);
		EXPECT_EQ(std::ssize(floors.GetSpawnPoint()), points);
		EXPECT_EQ(std::ranges::count_if(anchor.Children(), &Node::IsActive), tiles);
	}
	floors.GenFloorsPoint(9, ECamp::Opponent);
	// The opponent's place is the player's with both signs turned, and it stands at another index:
	// his 5 answers to 4 here.
	EXPECT_EQ(floors.GetSpawnPoint()[4], Vec2(-1.55f, -1.1f));
	EXPECT_EQ(floors.GetSpawnPoint(ECamp::Opponent)[5], Vec2(1.55f, 1.1f));

	Node &heights = node.AddChild("MonsterPoint");
	for (const float y : {7, 8, 9})
		heights.AddChild("height").SetWorldPosition({0, y});
	// The heights are handed out in turn and start over after the last. They were added after the
	// component, so it can't have fixed its list when it was made.
	for (const float y : {7, 8, 9, 7})
		EXPECT_EQ(floors.GetMonsterPoint().y, y);
}

TEST_F(SpareTest, TheFirstLivesAreTheLostOnes) {
	Node &node = Add("Lives"), &points = node.AddChild("Points"), &miss = node.AddChild("Miss");
	for (int i = 0; i < 6; ++i)
		points.AddChild("point").AddChild("lost");
	node.Add<HPAction>().SetHp(2, 5, true);
	std::string seen;
	for (const auto &point : points.Children())
		seen += !point->IsActive() ? '-' : point->Child("lost")->IsActive() ? 'x' : 'o';
	// 5 - 2 = 3 lives are lost and marked from the front, two are left, and the sixth point is
	// hidden because the maximum is 5.
	EXPECT_EQ(seen, "xxxoo-");
	player.Wait(1);
	EXPECT_TRUE(miss.IsActive());
	player.Wait(0.6);
	// The sign of a miss is still there after one second; by 1.6 seconds it has gone, and the
	// whole display with it.
	EXPECT_FALSE(miss.IsActive() || node.IsActive());
}

TEST_F(SpareTest, ADragDrawsALineFromCellToCell) {
	const Vec2 from{0, 0}, to{0, -3};
	for (const Vec2 place : {from, to}) {
		Node &cell = Add("Cell");
		cell.tag = InputManager::FloorTag;
		cell.SetWorldPosition(place);
		cell.Add<engine::CircleCollider>().SetTrigger(true);
	}
	// The switch belongs to a shared instance, not to this input manager, and is set before any
	// press.
	Main::GMTools::Ins().CombatCanDrag = true;
	InputManager input(Battle());
	input.EnterBattle();
	// The input manager is no component and gets no frames of its own, so this one passes them on.
	struct Driver : engine::Component {
		InputManager *input = nullptr;
		void OnFrame() override { input->OnUpdate(); }
	};
	Node &driver = Add("Driver");
	driver.Add<Driver>().input = &input;
	player.Wait(0.5);
	const engine::Camera &camera = *player.Engine().MainCamera();
	// Looked up afresh at each call, because the line appears with the drag and is gone after the
	// release; a kept pointer would go stale.
	const auto line = [&] { return player.Engine().world.Find("FloorMove(Clone)"); };
	player.Press(camera.ToScreen(from));
	// The short waits let frames run between press, move and release, so that the input manager
	// sees three separate steps.
	player.Wait(0.05);
	player.Move(camera.ToScreen(to));
	player.Wait(0.05);
	EXPECT_TRUE(line());
	if (line()) {
		// From (0, 0) down to (0, -3) the direction is 270 degrees and the length 3.
		EXPECT_NEAR(line()->LocalRotation(), 270, 0.01);
		EXPECT_EQ(line()->GetBelow<engine::Sprite>()->size.x, 3);
	}
	player.Release(camera.ToScreen(to));
	player.Wait(0.05);
	EXPECT_FALSE(line());
	input.ShowSkillDisObj({1, 2}, Hero());
	const Node &reach = *player.Engine().world.Find("SkillPrefab(Clone)");
	EXPECT_EQ(reach.WorldPosition(), Vec2(1, 2));
	input.ExitBattle();
	// The driver holds a bare pointer to the local input manager and must not be left to run after
	// it.
	driver.Destroy();
}

// A released hero may be reused only when nothing refers to him any more. The message keeps the
// first one known, so the next hero is another object; once the message is released, the same call
// returns the first.
TEST_F(SpareTest, AHeroComesBackFromThePoolWholeButNotWhileHeIsKnown) {
	EntityManager &entities = Battle().Entities();
	HeroEntity &first = Hero();
	const Vec2 place = first.Position();
	const auto &card = *JXLite::VadoZavu::TableMgr().GetTableData<Main::HeroCardCfg>(first.ID);
	const size_t sparks = entities.BallEntities().size();
	player.Wait(1); // some fly
	TargetMessagePool messages;
	TargetMessage &news = messages.Allocate();
	news.attacker = first;

	// With false he is switched off and loses his balls but stays the first hero; the release with
	// true is the one that gives him up.
	entities.ReleaseHero(first, false);
	EXPECT_TRUE(!first.IsActive() && entities.FirstHero() == &first && entities.BallEntities().empty());
	entities.ReleaseHero(first, true);
	EXPECT_FALSE(first.GetRayLineComponent().GetRayLine()->GetNode().IsActive());
	HeroEntity &second = *entities.CreateHeroEntity(card, ECamp::Player, place);
	EXPECT_NE(&second, &first);
	EXPECT_EQ(&entities.BallEntities().at(0)->MasterEntity, &second);
	entities.DestroySingleHero(second);

	messages.Release(news);
	EXPECT_TRUE(news.IsHandled);
	EXPECT_EQ(&messages.Allocate(), &news);
	player.Wait(1);
	// Counted after the second hero and his balls were made, so an unchanged count below proves
	// that the first comes back without anything new.
	const size_t made = entities.MadeCount();
	ASSERT_EQ(entities.CreateHeroEntity(card, ECamp::Player, place), &first);
	EXPECT_EQ(entities.BallEntities().size(), sparks);
	EXPECT_EQ(entities.MadeCount(), made);
	const MonsterEntity &monster = Dummy();
	player.Wait(4);
	EXPECT_LT(monster.GetAttValue(AttrType::HP), 1000); // his old sparks have new skills

	entities.ReleaseAllBallEntity();
	player.Wait(2);
	// Two seconds without a new ball: the release also empties the hero's own list, leaving him
	// nothing to throw.
	EXPECT_TRUE(entities.BallEntities().empty() && first.GetBallComponent().GetAllBall(true).empty());
	EXPECT_EQ(player.Errors(), std::vector<std::string>{});
}

TEST_F(SpareTest, OddsAndEndsAreMadeFromTheirRowsAndTemplates) {
	Node *print = nullptr;
	EntityFactory::CreateFootprint(Battle(), [&](Node &made) { print = &made; });
	// The footprint isn't made within the call; the callback brings it during the wait below.
	EXPECT_FALSE(print);
	player.Wait(0.1);
	ASSERT_TRUE(print);

	auto &supply = print->Add<CollectableItem>();
	supply.OnGetPool({.Id = 7, .type = SupplyType::Wood});
	EXPECT_TRUE(supply.IsShow());
	supply.OnReleasePool();
	// Release hides the supply but keeps its configuration, so the Id can still be read.
	EXPECT_TRUE(!supply.IsShow() && supply.Config().Id == 7);

	const auto rock = EntityFactory::CreateMapEntity(Battle(), Dummy().Config, *print);
	EXPECT_EQ(rock->ID, 2001);
	print->Destroy();
	player.Frame();

	// The last argument chooses the table: false looks the number up among the items, true among
	// the battle drops, and the pointer for the other table stays null.
	const Reward tickets(100003, 5, false), drop(1, 1, true);
	EXPECT_TRUE(tickets.Type == LevelDropType::Items && tickets.ItemsCfg && !tickets.DropCfg);
	EXPECT_TRUE(drop.Type == LevelDropType::Battle && drop.DropCfg && !drop.ItemsCfg);
}

TEST_F(SpareTest, GroupsAndTheRecordHaveTheirStoredForm) {
	const std::filesystem::path groups = folder.Path() / "Maps/MonsterGroups";
	std::filesystem::create_directories(groups);
	engine::WriteFileAtomically(groups / "4.json", R"({"Id":4,"Monsters":[{"X":1.5,"Y":2,"Z":0}]})");
	EXPECT_EQ(MonsterGroupTool::Load(folder.Path(), 4).value().Monsters.at(0).X, 1.5f);
	// A group without a file gives an empty result and no exception.
	EXPECT_FALSE(MonsterGroupTool::Load(folder.Path(), 5));
	EXPECT_EQ(JXLite::Json::parse(BattleRecord().GetJSONString()).at("CurrentWaveIndex"), 0);
}

TEST_F(SpareTest, TheFieldTellsItsPaceAndDrawsCellsWhereMonstersMayCome) {
	const MapSystem &map = Battle().GetSystem<MapSystem>();
	const int row = map.HeroRow();
	// A row takes GetMoveTimePerCell in game time, so the wait for four rows is divided by the
	// time scale.
	player.Wait(4 * map.GetMoveTimePerCell() / player.Engine().clock.timeScale);
	EXPECT_EQ(map.HeroRow(), row + 4);
	std::set<int> columns;
	// If the seven columns are equally likely, 200 draws miss one of them less than once in a
	// billion runs. Rows are checked against the hero's, as cells must lie at least two ahead of
	// him.
	for (int draw = 0; draw < 200; ++draw) {
		const engine::GridCell cell = map.GetRandomCell();
		columns.insert(cell.x);
		EXPECT_GE(cell.y, map.HeroRow() + 2);
	}
	EXPECT_EQ(columns.size(), 7u);
}

}
