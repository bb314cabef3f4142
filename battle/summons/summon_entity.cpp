#include "battle/summons/summon_entity.h"

#include "battle/effects/effect_manager.h"
#include "battle/layers.h"
#include "battle/skills/skill_ai_component.h"
#include "battle/summons/summon_animator_component.h"
#include "battle/summons/summon_move_component.h"
#include "battle/summons/summon_states.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/world/node.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

namespace DOvid {

SummonEntity::SummonEntity(BaseBattle &battle, engine::Node &node, const Main::XMonsterCfg &row)
	: CombatEntity(battle, EntityType::Summon, node), Config(row) {
	ID = row.ID;
	_moveCom = &AddComponent<SummonMoveComponent>(*this);
	_summonAnimatorComponent = &AddComponent<SummonAnimatorComponent>(*this);
	_stateComponent = &AddComponent<SummonStateComponent>(*this);
	AddComponent<SkillAIComponent>(*this);
	_deathComponent = &AddComponent<SummonDeathComponent>(*this);
}

void SummonEntity::OnActive(Vec2 position, CombatEntity *summoner) {
	if (!summoner)
		JXLite::JXLiteLog::LogError("SummonEntity OnActive args is null");
	_summoner = summoner;
	Camp = summoner ? summoner->Camp : ECamp::None;
	CombatEntity::OnActive();
	InitConfig();
	SetActive(true);
	EntityObj->SetWorldPosition(position);
	EntityObj->SetLayer(Camp == ECamp::Player ? LayerUtility::SummonLayer : LayerUtility::MonsterLayer);
	EntityObj->SetLocalRotation(Camp == ECamp::Player ? 0 : 180);
	if (Config.BornEffect != 0)
		Battle.Effects().ShowEffect(Config.BornEffect, position);
}

void SummonEntity::InitConfig() {
	EntityObj->SetLocalScale(Config.Scale);
	_attrDic.clear();
	for (const std::vector<int> &attribute : Config.Attribute)
		if (attribute.size() >= 2) {
			AttrComponent.Add(AttrType{attribute[0]}, static_cast<float>(attribute[1]));
			_attrDic[AttrType{attribute[0]}] = attribute[1];
		}
	for (const int id : Config.SkillID)
		if (JXLite::VadoZavu::TableMgr().GetTable<Main::SkillCfg>().Find(id))
			GetSkillComponent().AddSkill(id);
}

void SummonEntity::OnRelease() {
	CombatEntity::OnRelease();
	EntityObj->SetActive(false);
	_summoner = nullptr;
}

// Health alone is what is left of it, or no two hits would add up.
int SummonEntity::GetAttValue(AttrType id) const {
	const auto own = _attrDic.find(id);
	if (id == AttrType::AtkSpeed)
		return (own == _attrDic.end() ? 0 : own->second) + GetExtraAtkSpeedByPlayer();
	if (own == _attrDic.end())
		return 0;
	if (own->second == 0)
		return _summoner ? _summoner->GetAttValue(id) : 0;
	return id == AttrType::HP ? CombatEntity::GetAttValue(id) : own->second;
}

float SummonEntity::GetAttValueF(AttrType id) const {
	const auto own = _attrDic.find(id);
	if (own == _attrDic.end())
		return 0;
	if (own->second == 0)
		return _summoner ? _summoner->GetAttValueF(id) : 0;
	return id == AttrType::HP ? CombatEntity::GetAttValueF(id) : static_cast<float>(own->second);
}

int SummonEntity::GetExtraAtkSpeedByPlayer() const {
	return _summoner ? _summoner->GetAttValue(AttrType::AtkSpeed) / static_cast<int>(Main::GameConfig::PERCENT_W) : 0;
}

}
