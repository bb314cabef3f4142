// What is seen, heard and felt of a skill's casts and hits.
#include "battle/skills/base_skill.h"

#include "battle/effects/effect_manager.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "data/tables/cells.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/sound/sound_manager.h"

using JXLite::JXLiteLog;

namespace DOvid {
namespace {

// Only the place-bound DoEffect looks at this; effects hung on a node don't name a skill at all.
constexpr int EchoSkillID = 9005040;						 // its effects act for the skill that its owner cast last
constexpr std::string_view LoopRefused = "特效不能用重复播"; // nobody would stop it

// Id 0 in a row means no effect, so it gives null without a search of the table. Both DoEffect
// overloads stop quietly on null.
const Main::EffectCfg *EffectOf(int id) {
	return id == 0 ? nullptr : JXLite::VadoZavu::TableMgr().GetTableData<Main::EffectCfg>(id);
}

// Empty when the cell is blank or isn't a number, which lets callers tell a missing id from a real
// one.
std::optional<int> IdIn(std::string_view text) {
	int id = 0;
	return !text.empty() && JXLite::ReadCell(text, id) ? std::optional(id) : std::nullopt;
}

}

// Hits

void BaseSkill::DoDamage(CombatEntity &target, int damage, EHurtType hurtType) {
	// Several hits may reach one target in a row. Once it is dead, a later one plays no reaction,
	// number or sound.
	if (target.IsDead())
		return;
	if (target.Type == EntityType::Monster)
		static_cast<MonsterEntity &>(target).GetMonsterAnimatorComponent().SetHit();
	// Comes after SetHit, which is thus called while the monster is known to be alive.
	target.TakeHurt(Owner.Get(), damage);
	// Damage is shown as a loss: 30 points go in as -30.
	Battle.Effects().ShowDamage(target, -damage, hurtType, Config.DamageColor);
	if (!Config.SoundID.empty())
		Main::SoundManager::Ins().PlaySkill(Config.SoundID);
}

void BaseSkill::DoHemophagia(CombatEntity &attacker, CombatEntity &target, int hemophagia) {
	// Less than one point is no healing, so neither the health nor the event below is touched. A
	// dead owner isn't healed either, though its shots may still land.
	if (hemophagia < 1 || Owner->IsDead())
		return;
	// The skill's owner is healed; `attacker` only goes into the event.
	Owner->AttrComponent.BloodReturn(hemophagia);
	Battle.Conditions().OnSuckBloodEvent(attacker, target);
}

void BaseSkill::DoHitEffect(CombatEntity &target) {
	if (const std::optional<int> id = IdIn(Config.HitEffect))
		DoEffect(*id, target.HitPoint());
}

// Casts

void BaseSkill::DoSkillEffect() {
	// Without a target the effect has a place only if the skill is cast at a position, which
	// NextSkillPos then holds.
	if (!Target && ESkillPositionType{Config.SkillPosition} != ESkillPositionType::TargetPos)
		return;
	// (0, 0) stands for "no place given". With a target and NextSkillPos (3, 5) the effect appears
	// at (3, 5); with (0, 0) it appears at the target's hit point.
	const Vec2 position = Target && NextSkillPos == Vec2{0, 0} ? Target->HitPoint() : NextSkillPos;
	for (const int id : GetSkillEffectCfg())
		if (id > 0)
			DoEffect(id, position);
}

void BaseSkill::DoReleaseEffect() {
	const std::vector<std::string> &effect = Config.ReleaseEffect;
	if (effect.empty())
		return;
	// The first cell is the effect's id, the optional second one the node of the owner's body to
	// hang it on. Without a second cell the body itself is used.
	if (const std::optional<int> id = IdIn(effect[0]))
		DoEffect(*id, effect.size() > 1 ? effect[1] : std::string_view());
	else
		JXLiteLog::LogWarning("技能释放特效配置错误：", ID);
}

void BaseSkill::DoPerpareEffect() {
	// Only weapon index 0 shows the start effect.
	if (WeaponIndex > 0 || Config.StartEffect.empty())
		return;
	if (const std::optional<int> id = IdIn(Config.StartEffect[0]))
		DoEffect(*id, Owner->AtkPoint());
}

void BaseSkill::DoEffect(int effectId, std::string_view parentNodeName) {
	const Main::EffectCfg *effect = EffectOf(effectId);
	if (!effect)
		return;
	if (effect->IsLoop == 1)
		return JXLiteLog::LogError(effect->ID, LoopRefused);
	engine::Node &body = *Owner->EntityObj;
	engine::Node *anchor = parentNodeName.empty() ? &body : body.FindBelow(parentNodeName);
	// A wrong node name is logged but doesn't lose the effect, which falls back to the body.
	if (!anchor)
		JXLiteLog::LogError("没找到名为：", parentNodeName, "的骨骼节点");
	Battle.Effects().ShowEffect(effectId, anchor ? *anchor : body);
}

void BaseSkill::DoEffect(int effectId, Vec2 pos) {
	const Main::EffectCfg *effect = EffectOf(effectId);
	if (!effect)
		return;
	if (effect->IsLoop == 1)
		return JXLiteLog::LogWarning(effect->ID, LoopRefused);
	// LastSkill may still be empty, and then even the echo skill acts for itself.
	const std::shared_ptr<BaseSkill> &last = Owner->GetSkillComponent().LastSkill;
	Battle.Effects().ShowEffect(effectId, ID == EchoSkillID && last ? last.get() : this, pos);
}

}
