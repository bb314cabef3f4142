#include "account/developer/gm_tools.h"
#include "battle/spare/battle_record.h"
#include "battle/spare/hp_action.h"
#include "battle/spare/input_manager.h"
#include "battle/spare/monster_group_tool.h"
#include "battle/spare/spawn_points.h"
#include "engine/physics/collider.h"
#include "engine/world/camera.h"
#include "engine/world/sprite.h"
#include "tests/game/battle/combat_test.h"

using namespace DOvid;
using engine::Node;

namespace {

class SpareTest : public CombatTest {
protected:
	void SetUp() override { BeginOnEmptyField(); }
	Node &Add(const std::string &name) { return player.Engine().world.Add(name); }
};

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
	EXPECT_EQ(floors.GetSpawnPoint()[4], Vec2(-1.55f, -1.1f));
	EXPECT_EQ(floors.GetSpawnPoint(ECamp::Opponent)[5], Vec2(1.55f, 1.1f));
}

TEST_F(SpareTest, TheFirstLivesAreTheLostOnes) {
	Node &node = Add("Lives"), &points = node.AddChild("Points"), &miss = node.AddChild("Miss");
	for (int i = 0; i < 6; ++i)
		points.AddChild("point").AddChild("lost");
	node.Add<HPAction>().SetHp(2, 5, true);
	std::string seen;
	for (const auto &point : points.Children())
		seen += !point->IsActive() ? '-' : point->Child("lost")->IsActive() ? 'x' : 'o';
	EXPECT_EQ(seen, "xxxoo-");
	player.Wait(1);
	EXPECT_TRUE(miss.IsActive());
	player.Wait(0.6);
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
	Main::GMTools::Ins().CombatCanDrag = true;
	InputManager input(Battle());
	input.EnterBattle();
	struct Driver : engine::Component {
		InputManager *input = nullptr;
		void OnFrame() override { input->OnUpdate(); }
	};
	Node &driver = Add("Driver");
	driver.Add<Driver>().input = &input;
	player.Wait(0.5);
	const engine::Camera &camera = *player.Engine().MainCamera();
	const auto line = [&] { return player.Engine().world.Find("FloorMove(Clone)"); };
	player.Press(camera.ToScreen(from));
	player.Wait(0.05);
	player.Move(camera.ToScreen(to));
	player.Wait(0.05);
	EXPECT_TRUE(line());
	if (line()) {
		EXPECT_NEAR(line()->LocalRotation(), 270, 0.01);
		EXPECT_EQ(line()->GetBelow<engine::Sprite>()->size.x, 3);
	}
	player.Release(camera.ToScreen(to));
	player.Wait(0.05);
	EXPECT_FALSE(line());
	input.ExitBattle();
	driver.Destroy();
}

TEST_F(SpareTest, GroupsAndTheRecordHaveTheirStoredForm) {
	const std::filesystem::path groups = folder.Path() / "Maps/MonsterGroups";
	std::filesystem::create_directories(groups);
	engine::WriteFileAtomically(groups / "4.json", R"({"Id":4,"Monsters":[{"X":1.5,"Y":2,"Z":0}]})");
	EXPECT_EQ(MonsterGroupTool::Load(folder.Path(), 4).value().Monsters.at(0).X, 1.5f);
	EXPECT_FALSE(MonsterGroupTool::Load(folder.Path(), 5));
	EXPECT_EQ(JXLite::Json::parse(BattleRecord().GetJSONString()).at("CurrentWaveIndex"), 0);
}

}
