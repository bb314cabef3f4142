/*
 * Makes the skill object that belongs to a skill id. GenSkill reads the id's row from the skill
 * table, looks up its SkillType in the list Kinds and calls the maker found there with the row and
 * the owner. The makers are instances of one template, so a kind of skill is tied to its type by a
 * single entry in that list. The result is a shared pointer to the base class, and callers must be
 * ready for null.
 */
#include "battle/skills/skill_factory.h"

#include "battle/skills/kinds/area_buff.h"
#include "battle/skills/kinds/assign_target_skill.h"
#include "battle/skills/kinds/ball_laser_skill.h"
#include "battle/skills/kinds/bind_skill.h"
#include "battle/skills/kinds/change_attr_skill.h"
#include "battle/skills/kinds/charge_skill.h"
#include "battle/skills/kinds/continuous_skill.h"
#include "battle/skills/kinds/derivative_skill.h"
#include "battle/skills/kinds/dragon_summons.h"
#include "battle/skills/kinds/gain_buff.h"
#include "battle/skills/kinds/heal_chain_skill.h"
#include "battle/skills/kinds/lightning_skill.h"
#include "battle/skills/kinds/monster_melee_skill.h"
#include "battle/skills/kinds/q7_summon_skill.h"
#include "battle/skills/kinds/resurrection_skill.h"
#include "battle/skills/kinds/select_skill.h"
#include "battle/skills/kinds/shoot_skill.h"
#include "battle/skills/kinds/suicide_skill.h"
#include "battle/skills/kinds/summon_ball_skill.h"
#include "battle/skills/kinds/target_skill.h"
#include "battle/skills/kinds/thunder_skill.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;

namespace DOvid {
namespace {

using Maker = std::shared_ptr<BaseSkill> (*)(const Main::SkillCfg &, CombatEntity &);

// Gives the kinds one common signature, so that they fit in a table of plain function pointers. A
// Kind has to derive from BaseSkill, or the pointer wouldn't convert.
template <class Kind> std::shared_ptr<BaseSkill> Make(const Main::SkillCfg &row, CombatEntity &owner) {
	return engine::MakeRecycled<Kind>(row, owner);
}

// Several types may share a class: Trajectory and DirShoot both make a ShootSkill, BallPeripherals
// and AssignTarget an AssignTargetSkill, and MonsterMelee and the two SpecialFlag types a
// MonsterMeleeSkill. The class therefore doesn't tell the type. A type without an entry here can't
// be created, even if its class exists.
constexpr std::pair<ESkillType, Maker> Kinds[] = {
	{ESkillType::Trajectory, Make<ShootSkill>},
	{ESkillType::MonsterMelee, Make<MonsterMeleeSkill>},
	{ESkillType::Charge, Make<ChargeSkill>},
	{ESkillType::DirShoot, Make<ShootSkill>},
	{ESkillType::Area, Make<CollisionSkill>},
	{ESkillType::SummonWave, Make<Q7SummonSkill>},
	{ESkillType::SummonBall, Make<SummonBallSkill>},
	{ESkillType::BallPeripherals, Make<AssignTargetSkill>},
	{ESkillType::DerivativeSkill, Make<DerivativeSkill>},
	{ESkillType::BallLaser, Make<BallLaserSkill>},
	{ESkillType::Lightning, Make<LightningSkill>},
	{ESkillType::AssignTarget, Make<AssignTargetSkill>},
	{ESkillType::Thunder, Make<ThunderSkill>},
	{ESkillType::BlackHole, Make<TargetSkill>},
	{ESkillType::SelectTargets, Make<SelectSkill>},
	{ESkillType::DropMonster, Make<DragonSummon1>},
	{ESkillType::SummonMulti, Make<DragonSummon2>},
	{ESkillType::ContinuousSkill, Make<ContinuousSkill>},
	{ESkillType::HealChain, Make<HealChainSkill>},
	{ESkillType::GainBuff, Make<GainBuff>},
	{ESkillType::AreaBuff, Make<AreaBuff>},
	{ESkillType::BindSkill, Make<BindSkill>},
	{ESkillType::ChangeAttr, Make<ChangeAttrSkill>},
	{ESkillType::Suicide, Make<SuicideSkill>},
	{ESkillType::Resurrection, Make<ResurrectionSkill>},
	{ESkillType::SpecialFlag_AddWeapon, Make<MonsterMeleeSkill>},
	{ESkillType::SpecialFlag, Make<MonsterMeleeSkill>},
};

}

std::shared_ptr<BaseSkill> SkillFactory::GenSkill(int skillID, CombatEntity &owner) {
	const auto *row = JXLite::VadoZavu::TableMgr().GetTableData<Main::SkillCfg>(skillID);
	// A row whose ID is 0 counts as no row at all.
	if (!row || row->ID == 0) {
		JXLiteLog::LogWarning("创建技能", skillID, "失败，未实现技能类型");
		return nullptr;
	}
	// The search goes from the top and stops at the first match, so a second entry for the same
	// type would have no effect. The number from the table is cast unchecked; one that names no
	// type matches nothing and falls through to the error below.
	for (const auto &[type, make] : Kinds)
		if (type == ESkillType{row->SkillType})
			return make(*row, owner);
	JXLiteLog::LogError("创建技能", skillID, "失败，未实现技能类型:", row->SkillType);
	return nullptr;
}

}
