/*
 * Builds a hero out of components and fills them when he comes into play: attributes from the hub
 * first, then the skills of equipment and gifts, and for the player's camp the selected skills
 * last. Later the battle reaches him through hooks: lost health triggers passive skills, and a
 * hurt ends in a hit clip or in his death. The target queries start from one list of living
 * enemies, from which the nearest or weakest is picked.
 */
#include "battle/entities/hero/hero_entity.h"

#include <glm/geometric.hpp>

#include "battle/balls/ray_line_component.h"
#include "battle/buffs/buff_component.h"
#include "battle/captain/skill_selection_manager.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/components/invincible_frame_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_death_component.h"
#include "battle/entities/hero/hero_state_component.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_ai_component.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/ui_system.h"
#include "data/records/heroes/equip_system_data.h"
#include "data/tables/battle_enums.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "engine/world/figure.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/attributes/periphery_attr_manager.h"
#include "player/data_manager.h"
#include "player/equipment/equip_system_manager.h"

using namespace Main;

namespace DOvid {
namespace {

constexpr float WalkingSpeed = 30000; // per 10000 of a world unit a second

// Answers null for an empty list and the first of several equals. The list may be a temporary,
// since the answer is one of the pointers in it and doesn't point into the list itself.
template <class Measure> HeroEntity *Least(const std::vector<HeroEntity *> &heroes, Measure measure) {
	return heroes.empty() ? nullptr : *std::ranges::min_element(heroes, {}, measure);
}

}

// The hero data is copied, but Config refers straight to the row, so the data must have one and
// the row must outlive him.
HeroEntity::HeroEntity(BaseBattle &battle, engine::Node &node, const HeroData &data)
	: CombatEntity(battle, EntityType::Hero, node), Config(*data.Config()), _heroData(data) {
	ID = data.Cid;
	_heroAnimatorComponent = &AddComponent<HeroAnimatorComponent>(*this);
	_stateComponent = &AddComponent<HeroStateComponent>(*this);
	_deathComponent = &AddComponent<HeroDeathComponent>(*this);
	_skillAIComponent = &AddComponent<SkillAIComponent>(*this);
	AddComponent<InvincibleFrameComponent>(*this);
	_rayLineComponent = &AddComponent<RayLineComponent>(*this);
	_ballComponent = &AddComponent<BallComponent>(*this);
}

// His life

void HeroEntity::OnActive() {
	CombatEntity::OnActive();
	InitAttribute();
	AddSkill();
	SetActive(true);
	// This waits until his attributes and his own skills are in place. Heroes of the other camp
	// get none of the selected skills.
	if (Camp == ECamp::Player)
		SkillListTool::HerosCreated(
			*this, SkillSelectionManager::Of(Battle).GetSelectSkillList(Battle.Entities().Player().InsID));
}

void HeroEntity::InitAttribute() {
	AddPeriphery2AttrComponent();
	// Health starts full: a MaxHP of 500 gives an HP of 500. MaxHP comes with the attributes from
	// the hub, so those have to be copied before this line, and CurrHP is read only after it.
	AttrComponent.SetValue(AttrType::HP, {.Override = GetAttValueF(AttrType::MaxHP)});
	AttrComponent.SetValue(AttrType::Speed, {.Override = WalkingSpeed});
	AttrComponent.UpdateAllCur2BaseAttr();
	CurrHP = GetAttValue(AttrType::HP);
	_ballComponent->UpdateAtkSpeed();
	_ballComponent->AddInitMiniBall();
}

// What his level and his equipment have made of him in the hub.
void HeroEntity::AddPeriphery2AttrComponent() {
	PeripheryAttrManager &sums = PeripheryAttrManager::Ins();
	// The sums are brought up to his level before they are read. If there are none for him, he
	// keeps the attributes he has, and InitAttribute goes on with those.
	sums.UpdateAttr(_heroData.Uid, _heroData.Lv);
	if (const AttributeComponent *attributes = sums.GetAttrComponent(_heroData.Uid))
		return AttrComponent.CopyFrom(*attributes);
	JXLite::JXLiteLog::Log("PeripheryComponent.AddPeriphery2AttrComponent: AttributeSet is null for cid: ",
						   _heroData.Uid, ", lv: ", _heroData.Lv);
}

void HeroEntity::AddSkill() {
	// The dressed equipment is asked for without naming a hero, so whoever comes into play gets
	// its skills. Pieces without a row are passed over.
	for (const EquipData *equip : EquipSystemManager::Ins().GetDressedEquip())
		if (const EquipCfg *row = equip->Config())
			for (const int id : row->SkillID)
				GetSkillComponent().AddSkill(id);
	// One gift can stand for several skill rows, and each of them is added under its own ID.
	for (const int gift : Config.SkillID)
		for (const SkillCfg *skill : GetSkillCfg(gift))
			GetSkillComponent().AddSkill(skill->ID);
}

void HeroEntity::PauseBattle() {
	CombatEntity::PauseBattle();
	_skillAIComponent->OnPause();
	GetBuffComponent().OnPause();
}

void HeroEntity::UnPauseBattle() {
	CombatEntity::UnPauseBattle();
	_skillAIComponent->OnUnPause();
	GetBuffComponent().OnUnPause();
}

// Balls and skills

std::vector<int> HeroEntity::AddBallSkill(std::span<const int> skillIds) {
	std::vector<int> insIds;
	// An id that yields no skill leaves no gap in the answer: of three ids with the second
	// refused, two instance ids come back, so positions in the two lists needn't match.
	for (const int id : skillIds)
		if (BaseSkill *skill = GetSkillComponent().AddSkill(id)) {
			skill->Flag = ESkillFlag::Ball;
			insIds.push_back(skill->InsID);
		}
	return insIds;
}

void HeroEntity::DoShockWaveSkill() {
	if (BaseSkill *skill = GetSkillComponent().GetSkillByID(GlobalInt(GameConfig::GlobalConfig::ShockWaveSkillId)))
		skill->StartCast({}, nullptr);
}

// What is seen of him

void HeroEntity::SetFrozenState(bool isFrozen) {
	if (auto *figure = EntityObj->GetBelow<engine::Figure>(true))
		figure->SetEnabled(!isFrozen);
}

// Against other heroes

std::vector<HeroEntity *> HeroEntity::GetAttackTarget() const {
	// This list is his own copy, so striking out the dead doesn't touch the manager's.
	auto heroes = Battle.Entities().GetHerosByCamp(EnemyOf(Camp));
	std::erase_if(heroes, [](const HeroEntity *hero) { return hero->IsDead(); });
	return heroes;
}

HeroEntity *HeroEntity::GetNearestAttackTarget() const {
	return Least(GetAttackTarget(),
				 [this](const HeroEntity *hero) { return glm::distance(hero->Position(), Position()); });
}

HeroEntity *HeroEntity::GetLowestHpAttackTarget() const {
	return Least(GetAttackTarget(), [](const HeroEntity *hero) { return hero->GetAttValue(AttrType::HP); });
}

float HeroEntity::GetAttackRange() const {
	const SkillComponent::SkillList &skills = GetSkillComponent().Skills();
	// The last skill in the list alone decides his range; without skills it is 1.
	return skills.empty() ? 1 : skills.back()->GetAttRange();
}

// His health

void HeroEntity::OnHealed(int amount) {
	Battle.Effects().ShowHemophagia(*this, amount);
}

void HeroEntity::OnHealthChanged(float before, float now) {
	if (now < before)
		GetSkillComponent().CheckPassiveSkill(this, this, ConditionType::PlayerBeHit);
}

void HeroEntity::OnTakeHurt() {
	// The aim line goes out before death is handled, and the hit clip is kept for survivors, so it
	// can't cut into the dying. The UI hears of the hurt in both cases.
	if (IsDead()) {
		_rayLineComponent->SetAiming(false);
		_deathComponent->Death(DeathType::NormalKilled);
	} else {
		_heroAnimatorComponent->SetHit();
	}
	Battle.GetSystem<UISystem>().SetPlayerBeAttacked();
}

}
