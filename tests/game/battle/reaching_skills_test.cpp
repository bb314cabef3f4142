// Chains, bonds, beams and summoning shows.
#include "tests/game/battle/skill_test.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/effects/effect_manager.h"
#include "battle/skills/damage_args.h"
#include "battle/skills/kinds/dragon_summons.h"
#include "battle/spare/laser_skill.h"
#include "battle/spare/place_summons.h"
#include "battle/spare/trap_skill.h"
#include "battle/systems/map_system.h"
#include "data/tables/table_manager.h"
#include "engine/world/line.h"
#include "framework/va_dozavu.h"
#include "tests/journeys/runner/hero_steps.h"

using namespace DOvid;
using enum AttrType;

namespace {

const std::string Hurts = " SkillActionType=2 TargetType=1 AttRange=40 AttrDamage=17;1;100";

class ReachingSkills : public SkillTest {
protected:
	std::vector<BaseEffectNode *> Shown(int id) {
		std::vector<BaseEffectNode *> shown = Battle().Effects().AllEft();
		std::erase_if(shown, [=](const BaseEffectNode *effect) { return effect->Cid != id; });
		return shown;
	}
	HitInfo BallHitAt(Vec2 point, Vec2 way = {0, 1}) {
		return {.Ball = Battle().Entities().CreateBallEntity(1001, Hero()), .HitPoint = point, .InDirection = way};
	}
	std::vector<int> AllWounds() {
		std::vector<int> wounds;
		for (const MonsterEntity *monster : Battle().Entities().Monsters())
			wounds.push_back(Wounds(*monster));
		return wounds;
	}
	// For the kinds to which no row leads.
	template <class Kind> std::shared_ptr<Kind> Make(int id, CombatEntity &owner) {
		return std::make_shared<Kind>(*JXLite::VadoZavu::TableMgr().GetTableData<Main::SkillCfg>(id), owner);
	}
};

}

TEST_F(ReachingSkills, ThunderJumpsEveryTenthOfASecondAndLinksNobodyTwice) {
	BeginWith({"ID=1 SkillType=13 FilterCondition=2;5 SkillEffect=301" + Hurts});
	Set(Hero(), CatapultDmgInc, 5000);
	MonsterEntity &first = Spawn(Dummy, 3, 9);
	Spawn(Dummy, 3, 5);
	Spawn(Dummy, 3, 7);
	Cast(Hero(), 1, nullptr);
	EXPECT_EQ(AllWounds(), (std::vector{0, 0, 0}));

	Cast(Hero(), 1, &first, 0.08);
	for (const std::vector<int> &wounds : {std::vector{100, 0, 0}, {100, 150, 0}, {100, 150, 200}, {100, 150, 200}}) {
		EXPECT_EQ(AllWounds(), wounds);
		player.Wait(0.1);
	}
}

TEST_F(ReachingSkills, HealChainCountsItsCasterAsTheFirstLinkAndNeverReachesAMonster) {
	BeginWith({"ID=1 SkillType=20 FilterCondition=2;3;1" + Hurts, "ID=2 SkillType=20 FilterCondition=2;1" + Hurts,
			   "ID=3 SkillType=20 FilterCondition=2;3" + Hurts});
	Set(Hero(), Dodge, 0);
	Spawn(Dummy, 3, 5);
	// Unless its filter leaves him out, the first search finds him again.
	for (const auto &[skill, wounds] : {std::pair{1, 100}, {2, 200}, {3, 400}}) {
		Cast(Hero(), skill, nullptr, 0.5);
		EXPECT_EQ(Wounds(Hero()), wounds);
	}
	EXPECT_EQ(AllWounds(), std::vector{0});
}

TEST_F(ReachingSkills, LightningAndBeamsNeedABallsHit) {
	BeginWith({"ID=1 SkillType=11 FilterCondition=2;2" + Hurts,
			   "ID=2 SkillType=10 TypeParams=1;200 SkillEffect=302;115" + Hurts});
	MonsterEntity &monster = Spawn(Dummy, 3, 5);
	Cast(Hero(), 1, &monster);
	Cast(Hero(), 2, &monster);
	EXPECT_EQ(Wounds(monster), 0);
	Give(Hero(), 1).StartCast(BallHitAt({0, 0}), nullptr);
	EXPECT_EQ(Wounds(monster), 100); // and there is no second
}

TEST_F(ReachingSkills, BeamsRunAsTheirModeSaysAndShareOneCrit) {
	const std::string beam = " SkillType=10 SkillEffect=302;115" + Hurts;
	BeginWith({"ID=2 TypeParams=2;200" + beam, "ID=3 TypeParams=3;200" + beam, "ID=4 TypeParams=0;200" + beam,
			   "ID=5 TypeParams=1;200 SkillType=10 SkillEffect=301;115" + Hurts});
	MonsterEntity &struck = Spawn(Dummy, 3, 6);
	for (const auto &[column, row] : {std::pair{0, 6}, {3, 9}, {5, 8}})
		Spawn(Dummy, column, row);
	const auto woundsBy = [&](int id) {
		for (MonsterEntity *monster : Battle().Entities().Monsters())
			Set(*monster, HP, 1000);
		Give(Hero(), id).StartCast(BallHitAt(struck.Position(), {2, 2}), &struck);
		return AllWounds();
	};
	EXPECT_EQ(woundsBy(2), (std::vector{100, 0, 100, 0}));
	EXPECT_EQ(woundsBy(3), (std::vector{200, 100, 100, 0}));
	EXPECT_EQ(woundsBy(4), (std::vector{100, 0, 0, 100}));
	EXPECT_EQ(woundsBy(5), (std::vector{0, 0, 0, 0}));
	EXPECT_EQ(ErrorsWith("激光特效没有检测到碰撞盒组件:301"), 1);

	Set(Hero(), CritRate, 5000);
	for (int cast = 0; cast < 12; ++cast) {
		const std::vector<int> wounds = woundsBy(2);
		EXPECT_EQ(wounds[0], wounds[2]);
	}
}

TEST_F(ReachingSkills, ABeamThatMeetsNoWallKeepsItsWay) {
	BeginWith({"ID=1 SkillType=10 TypeParams=1;200 SkillEffect=302;115" + Hurts});
	MonsterEntity &struck = Spawn(Dummy, 3, 8);
	Battle().GetSystem<MapSystem>().RightWall->SetActive(false);
	Give(Hero(), 1).StartCast(BallHitAt(struck.Position()), &struck);
	EXPECT_EQ(Shown(302).at(0)->Eobj->GetBelow<engine::Line>()->points[0], struck.Position() + Vec2(50, 0));
}

TEST_F(ReachingSkills, ABondHoldsForItsLongestBuffOrUntilItsTargetDies) {
	AddRows("XBuff", {"ID=1 Rate=-1 BuffType=1 LifeTime=3900 RemoveTime=2 EffectParam=35;1;1 OverlayType=3"});
	BeginWith({"ID=1 SkillType=23 FilterCondition=2;1 SkillEffect=303 BuffId=1 BuffCondition=1" + Hurts});
	MonsterEntity &monster = Spawn(Dummy, 3, 5);
	Cast(monster, 1);
	EXPECT_TRUE(Shown(303).empty());

	Cast(Hero(), 1, nullptr, 2.9);
	EXPECT_EQ(monster.GetAttValue(Dizziness), 1);
	EXPECT_EQ(Shown(303).size(), 1u);
	player.Wait(0.3);
	EXPECT_TRUE(Shown(303).empty());

	Cast(Hero(), 1);
	monster.TakeHurt(nullptr, 1000);
	player.Wait(0.1);
	EXPECT_TRUE(Shown(303).empty());
}

TEST_F(ReachingSkills, ATrapNeedsNoTargetAndEndsItsAreasAsItGoes) {
	BeginWith({"ID=1 SkillType=5 AutoRelease=1 BuffId=101211 BuffCondition=1" + Hurts});
	const auto trap = Make<TrapSkill>(1, Hero());
	EXPECT_TRUE(trap->CanRelease());
	trap->StartCast({}, nullptr);
	MonsterEntity &monster = Spawn(Dummy, 3, 5);
	trap->OnCollisionEnter({.Attacker = Hero(), .Target = monster});
	EXPECT_EQ(Wounds(monster), 100);
	EXPECT_TRUE(monster.IsFrozen());

	int finished = 0;
	Battle().TrapFinished.Add([&](int id) { finished = id; });
	trap->OnRemove();
	EXPECT_EQ(finished, trap->InsID);
}

TEST_F(ReachingSkills, ALaserShootsTwiceUnlessItsTargetDies) {
	BeginWith({"ID=1 SkillType=5 FilterCondition=2;1 ChargeTime=500 StartEffect=101" + Hurts});
	MonsterEntity &monster = Spawn(Dummy, 3, 5);
	for (const bool dies : {false, true}) {
		const auto laser = Make<LaserSkill>(1, Hero());
		laser->UpdateTarget();
		laser->StartCast({}, nullptr);
		player.Wait(0.6);
		EXPECT_EQ(laser->AimPoint(), monster.HitPoint());
		EXPECT_EQ(Shown(101).size(), 1u);
		if (dies)
			laser->OnDead(monster);
		player.Wait(0.55);
		EXPECT_EQ(Shown(101).size(), dies ? 0u : 1u);
		player.Wait(1);
	}
}

TEST_F(ReachingSkills, DragonSummonsAreOnlyAShow) {
	BeginWith({"ID=1 SkillType=17 SkillPosition=901 TypeParams=1;1 StartEffect=109" + Hurts,
			   "ID=2 SkillType=17 TypeParams=1" + Hurts, "ID=3 SkillType=18 AutoRelease=1 ReleaseEffect=128" + Hurts});
	player.Engine().world.FindOrAdd("SkillPosition").AddChild("901").AddChild("place");
	Cast(Hero(), 1);
	EXPECT_EQ(Shown(94).size(), 1u);
	EXPECT_EQ(Shown(109).at(0)->Eobj->WorldPosition(), Vec2(0, 3));
	player.Wait(0.2);
	EXPECT_EQ(Shown(94).size(), 2u);

	Cast(Hero(), 2);
	EXPECT_EQ(ErrorsWith("召唤技能参数错误"), 1);
	journeys::LineUp({501001, 502001, 503001, 504001});
	const auto dragon = Make<DragonSummon1>(1, Hero());
	const auto &monsters = JXLite::VadoZavu::TableMgr().GetTable<Main::XMonsterCfg>();
	EXPECT_EQ(monsters.Find(dragon->GetMonsterIdByType(1))->MonsterType, 2);
	EXPECT_EQ(dragon->GetAttrRate()[0], 44) << "the strongest in the lineup, who isn't the one who fights";
	EXPECT_TRUE(Make<DragonSummon2>(3, Hero())->CanRelease());
	Cast(Hero(), 3);
	EXPECT_EQ(Shown(128).size(), 1u);
	EXPECT_TRUE(Battle().Entities().Monsters().empty());
}

TEST_F(ReachingSkills, PlaceSummonsFindTheirPlacesAndStartTheFollowUp) {
	BeginWith({"ID=1 SkillType=5 TypeParams=9001;3.5;1 NextId=1;2" + Hurts,
			   "ID=2 SkillType=5 SkillPosition=2 SkillEffect=109" + Hurts});
	MonsterEntity &caster = Spawn(Dummy, 5, 7);
	const auto common = Make<SummonCommonSkill>(1, caster);
	const auto wave = Make<SummonWaveSkill>(1, caster);
	common->StartCast({}, nullptr);
	wave->StartCast({}, nullptr);
	player.Wait(0.1);
	EXPECT_EQ(common->BornPlaces, std::vector(4, caster.Position()));
	ASSERT_EQ(wave->BornPlaces.size(), 4u);
	EXPECT_LT(wave->BornPlaces[0].x, caster.Position().x);
	EXPECT_GT(wave->BornPlaces[1].x, caster.Position().x);
	EXPECT_LE(wave->BornPlaces[1].x, 4);
	EXPECT_EQ(Shown(109).size(), 2u);
}
