/*
 * Builds a monster from its row and ties together its components, attributes and place on the
 * grid. The components are made once, while attributes and skills are set up at each activation. A
 * monster that drops in is completed only when its animator reports the landing. Cells are worked
 * out from the anchor whenever they are asked for, so they follow the node, but the map has to be
 * told of a change separately.
 */
#include "battle/entities/monster/monster_entity.h"

#include "battle/buffs/buff_component.h"
#include "battle/entities/components/invincible_frame_component.h"
#include "battle/entities/components/ui_component.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_death_component.h"
#include "battle/entities/monster/monster_move_component.h"
#include "battle/entities/monster/monster_state_component.h"
#include "battle/skills/skill_ai_component.h"
#include "battle/skills/skill_component.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/map_system.h"
#include "battle/systems/wave_system.h"
#include "data/tables/table_manager.h"
#include "engine/physics/collider.h"
#include "engine/world/node.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::VadoZavu;

namespace DOvid {

MonsterEntity::MonsterEntity(BaseBattle &battle, engine::Node &node, const Main::XMonsterCfg &row)
	: CombatEntity(battle, EntityType::Monster, node), Config(row), Shape(ShapeOf(row)) {
	ID = row.ID;
	_monsterAnimatorComponent = &AddComponent<MonsterAnimatorComponent>(*this);
	_stateComponent = &AddComponent<MonsterStateComponent>(*this);
	_deathComponent = &AddComponent<MonsterDeathComponent>(*this);
	AddComponent<InvincibleFrameComponent>(*this);
	_moveComponent = &AddComponent<MonsterMoveComponent>(*this);
	AddComponent<SkillAIComponent>(*this);
}

std::vector<GridCell> MonsterEntity::ShapeOf(const Main::XMonsterCfg &row) {
	std::vector<GridCell> shape;
	// Entries with fewer than two numbers are passed over. An area of {0, 0} and {1, 0} gives two
	// cells side by side.
	for (const std::vector<int> &offset : row.Area)
		if (offset.size() >= 2)
			shape.emplace_back(offset[0], offset[1]);
	return shape;
}

// A new life

void MonsterEntity::OnActive(std::span<const float> levelPowerUp, std::span<const KFValue> wavePowerUp) {
	CombatEntity::OnActive();
	InitAttribute(levelPowerUp, wavePowerUp);
	AddSkill();
	SetActive(true);
	GetSkillComponent().ResetSkillsCDTime();
	UpdateScale();
	_isInAir = false;
	// The animator starts the born clip in its own OnActive. Where that clip isn't playing, the
	// monster is ready at once.
	if (!_monsterAnimatorComponent->IsDroppingIn())
		return;
	_monsterAnimatorComponent->ShowTrappings(false); // they would lie on the ground
	if (IsBoss())
		SetInAir(true);
}

// A boss's shadow comes long before he does. Until he is there, nobody can strike him.
void MonsterEntity::SetInAir(bool isInAir) {
	_isInAir = isInAir;
	// The 1 added here has to be taken off again by exactly one later call, or the monster stays
	// unbeatable.
	AttrComponent.SetValue(AttrType::Unbeatable, {.Add = isInAir ? 1.f : -1.f});
	if (engine::Collider *collider = Collider2D())
		collider->SetActive(!isInAir);
}

void MonsterEntity::OnLanded() {
	// Only a boss was put in the air. For others the -1 would have no +1 to cancel.
	if (_isInAir)
		SetInAir(false);
	_monsterAnimatorComponent->ShowTrappings(true);
	GetUIComponent().UpdateBloodBarValue(); // a hidden bar doesn't follow
	SetBornShow(Config.BornEffect);
}

// The order counts: the row's values and the waves' speed factor go in before the base is updated,
// the increases of level and wave after it.
void MonsterEntity::InitAttribute(std::span<const float> levelPowerUp, std::span<const KFValue> wavePowerUp) {
	for (const std::vector<int> &attribute : Config.Attribute)
		if (attribute.size() >= 2)
			AttrComponent.Add(AttrType{attribute[0]}, static_cast<float>(attribute[1]));
	AttrComponent.SetValue(AttrType::Speed, {.Multiply = Battle.GetSystem<WaveSystem>().SpeedUp()});
	AttrComponent.UpdateAllCur2BaseAttr();
	if (levelPowerUp.size() >= 2)
		AttrComponent.CulLevelValue(levelPowerUp[0], levelPowerUp[1]);
	for (const KFValue &powerUp : wavePowerUp)
		AttrComponent.CulAttrValues(powerUp);
}

void MonsterEntity::AddSkill() {
	// This is only logged; the monster still enters the battle, without skills from its row.
	if (Config.SkillID.empty())
		JXLite::JXLiteLog::LogError("角色ID:", ID, " 技能列表为空");
	for (const int id : Config.SkillID)
		GetSkillComponent().AddSkill(id);
}

std::vector<const Main::SkillCfg *> MonsterEntity::GetSkillCfg(int skillID) const {
	// An unknown id gives an empty list, not a list with a null in it.
	if (const Main::SkillCfg *row = VadoZavu::TableMgr().GetTable<Main::SkillCfg>().Find(skillID))
		return {row};
	return {};
}

void MonsterEntity::UpdateScale() {
	EntityObj->SetLocalScale(Config.Scale);
}

// On the grid

GridCell MonsterEntity::CellPos() const {
	return Battle.GetSystem<MapSystem>().Tilemap().CellAt(AnchorPosition());
}

MapSystem::Cells MonsterEntity::CellShapePos() const {
	// An anchor in cell (4, 10) with the offsets (0, 0) and (1, 0) takes (4, 10) and (5, 10).
	const GridCell anchor = CellPos();
	MapSystem::Cells cells;
	for (const GridCell offset : Shape)
		cells.push_back(anchor + offset);
	return cells;
}

void MonsterEntity::SetPosFromAnchor(Vec2 anchorWPos) {
	// Keeps the distance between node and anchor: with the node at (2, 5) and its anchor at (1,
	// 4), a target of (6, 8) puts the node at (7, 9).
	EntityObj->SetWorldPosition(Position() + anchorWPos - AnchorPosition());
}

void MonsterEntity::LandAt(Vec2 anchorWPos) {
	MapSystem &map = Battle.GetSystem<MapSystem>();
	// The map is left before the move and joined after it, because the cells follow the node.
	map.RemoveMonsterFromMap(*this);
	SetPosFromAnchor(anchorWPos);
	map.AddMonsterToMap(*this);
	// The columns are kept as absolute numbers and would still be those of the old place.
	_moveComponent->RefreshXSet();
	// As SystemKilled, the crushed bring neither experience nor silver.
	for (MonsterEntity *crushed : map.GetOverlapMonsters(*this))
		crushed->GetDeathComponent()->Death(DeathType::SystemKilled);
}

// What befalls it

void MonsterEntity::OnTakeHurt() {
	CombatEntity::OnTakeHurt();
	ShowFlash();
}

void MonsterEntity::OnFrozen(float before, float now) {
	// Only the step from no frost to some is reported: 0 to 2 is, 2 to 3 isn't.
	if (before <= 0 && now > 0)
		Battle.Conditions().OnMonsterBeFrozen(*this);
}

void MonsterEntity::PauseBattle() {
	CombatEntity::PauseBattle();
	GetBuffComponent().OnPause();
}

void MonsterEntity::UnPauseBattle() {
	CombatEntity::UnPauseBattle();
	GetBuffComponent().OnUnPause();
}

}
