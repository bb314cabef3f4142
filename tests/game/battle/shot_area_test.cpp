#include "engine/world/figure.h"
#include "tests/game/battle/shot_test.h"

using namespace DOvid;

namespace {

const std::string Wide = "collider circle radius=1.5 trigger";

// An area on the hero's first target, which raises the Shield of all inside it.
class AreaShotTest : public ShotTest {
protected:
	void BeginWithArea(const std::string &shot) {
		AddRows("XBuff", {"ID=1 Rate=-1 BuffType=2 LifeTime=-1 RemoveTime=1 EffectParam=6;1;-1 OverlayType=3"});
		BeginWith({.shot = shot,
				   .skill = "SkillPosition=1 BuffId=1 BuffCondition=1",
				   .pattern = "ExitPointOffset=0",
				   .body = Wide});
	}
	static bool IsMarked(const CombatEntity &entity) { return entity.GetAttValue(AttrType::Shield) != 0; }
};

TEST_F(AreaShotTest, ItsBuffGoesFromWhoLeavesAndFromAllAtItsEnd) {
	BeginWithArea("ShootArea FlyTime=2");
	CombatEntity &stays = Stand(3, 5), &leaves = Stand(4, 5), &outside = Stand(0, 5);
	Fire(Hero(), 0.3);
	EXPECT_TRUE(IsMarked(stays) && IsMarked(leaves));
	leaves.EntityObj->SetWorldPosition(leaves.Position() + Vec2{4, 0});
	player.Wait(0.5);
	EXPECT_TRUE(IsMarked(stays));
	EXPECT_FALSE(IsMarked(leaves));
	player.Wait(0.4); // half its FlyTime is over
	EXPECT_FALSE(IsMarked(stays));
	EXPECT_EQ((std::array{Wounds(stays), Wounds(leaves), Wounds(outside)}), (std::array{100, 100, 0}));
}

TEST_F(AreaShotTest, AReusedAreaEndsOnlyWithItsOwnSkill) {
	BeginWithArea("ShootArea FlyTime=999");
	CombatEntity &monster = Stand(3, 5);
	const int heros = Fire(Hero(), 0.3).InsID;
	Battle().TrapFinished.Send(heros);
	EXPECT_FALSE(IsMarked(monster));
	const int monsters = Fire(monster, 0.3).InsID;
	ASSERT_EQ(Shots(true).size(), 1);
	Battle().TrapFinished.Send(heros);
	EXPECT_EQ(Globals().ActiveBullets, 1);
	EXPECT_EQ(Wounds(Hero()), 100);
	Battle().TrapFinished.Send(monsters);
	EXPECT_EQ(Globals().ActiveBullets, 0);
	EXPECT_TRUE(Battle().TrapFinished.IsEmpty());
}

TEST_F(AreaShotTest, AFollowingAreaSparesFriendsAndEndsWithItsOwner) {
	BeginWith({.shot = "ShootArea FollowOwner OverrideLayer FlyTime=999", .body = Wide});
	Write("Shots/test",
		  "node test layer=PlayerBullet\n\tshot ShootArea FollowOwner OverrideLayer FlyTime=999\n\t" + Wide);
	CombatEntity &owner = Stand(3, 7), &friendly = Stand(4, 7);
	Fire(owner, 0.3);
	EXPECT_EQ(Shots().at(0)->WorldPosition(), owner.AtkPoint());
	EXPECT_EQ(Wounds(owner) + Wounds(friendly), 0);
	owner.TakeHurt(&Hero(), 9999);
	player.Wait(0.1);
	EXPECT_EQ(Globals().ActiveBullets, 0);
}

TEST_F(AreaShotTest, TheFrozenScreenReachesEveryCorner) {
	BeginWith({.shot = "ScreenFrozen FlyTime=0.5", .body = "group"});
	CombatEntity &top = Stand(0, 11), &bottom = Stand(6, 5);
	Fire(Hero(), 0.5);
	EXPECT_EQ(Wounds(top), 100);
	EXPECT_EQ(Wounds(bottom), 100);
}

TEST_F(AreaShotTest, ASpikeMakesItsOwnerStrike) {
	BeginWithArea("Spike FlyTime=1");
	CombatEntity &monster = Stand(3, 7);
	Fire(monster, 0.15);
	EXPECT_EQ(monster.EntityObj->GetBelow<engine::Figure>()->Current(), "attack");
	EXPECT_EQ(Wounds(Hero()), 100);
}

const std::string FollowUp = "ID=2 SkillType=12 SkillActionType=1 AttrDamage=17;1;7 TargetType=1 ";

TEST_F(ShotTest, AnAbsorbingShotDoesNothingUntilItHasItsSkillCastAtTheEdge) {
	Write("BulletGroup/N_edge", "node N_edge\n\tbullet-group\n\tnode Pattern\n\t\tpattern\n\t\t\temitter Shot=wave\n");
	Write("Shots/wave", "node wave\n\tshot Explode FlyTime=0.5\n\tcollider box size=30 trigger\n");
	BeginWith(
		{.shot = "ShootAesorb SkillID=2"},
		{"ID=2 SkillType=5 SkillActionType=1 AttrDamage=17;1;7 TargetType=2 SkillPosition=2 BulletConfig=N_edge"});
	Fire(Stand(3, 5), 1.1);
	EXPECT_LT(Shots().at(0)->WorldPosition().y, Hero().Position().y);
	EXPECT_EQ(Wounds(Hero()), 0);
	player.Wait(2);
	EXPECT_EQ(Wounds(Hero()), 7);
	EXPECT_EQ(Globals().ActiveBullets, 0);
}

TEST_F(ShotTest, AGradualBulletGrowsWithItsFlightInEachLife) {
	BeginWith({.shot = "GradualBullet DmgChangeSpeed=5000", .emitter = "ShotSpeed=5"});
	CombatEntity &monster = Stand(3, 7);
	const float seconds = (monster.Position().y - Hero().AtkPoint().y - 1.5f) / 5;
	for (int life = 1; life <= 2; ++life) {
		Fire(Hero(), 4);
		EXPECT_NEAR(Wounds(monster), life * (100 + 50 * seconds), 6);
	}
}

TEST_F(ShotTest, ATrapIsArmedWhereItLandsInEachLife) {
	BeginWith({.shot = "TrapBullet SkillID=2"}, {FollowUp + "HurtType=1 FilterCondition=2;1 AttRange=40"});
	CombatEntity &monster = Stand(1, 6);
	Set(monster, AttrType::Dizziness, 1); // so near the hero it would bite
	const Vec2 place = monster.Position();
	for (int life = 0; life < 2; ++life) {
		Fire(Hero(), 0.1);
		const engine::Node &trap = *Shots().at(0);
		for (int frame = 0; frame < 60; ++frame) {
			monster.EntityObj->SetWorldPosition(trap.WorldPosition());
			player.Frame();
		}
		ASSERT_EQ(Wounds(monster), life * 7) << "it touched the trap in its flight";
		monster.EntityObj->SetWorldPosition(place + Vec2{6, 0});
		player.Wait(3);
		EXPECT_LT(glm::distance(trap.WorldPosition(), place), 0.5f);
		EXPECT_EQ(Wounds(monster), life * 7);
		monster.EntityObj->SetWorldPosition(place);
		player.Wait(0.2);
		EXPECT_EQ(Wounds(monster), life * 7 + 7);
		EXPECT_EQ(Globals().ActiveBullets, 0);
	}
}

}
