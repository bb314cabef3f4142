#pragma once

#include <span>

#include "battle/entities/combat_entity.h"
#include "data/tables/battle_enums.h"
#include "data/tables/battle_rows.h"
#include "engine/core/recycling.h"
#include "engine/world/tile_grid.h"

namespace DOvid {

class MonsterAnimatorComponent;
class MonsterMoveComponent;

// An enemy on the grid, made from one row of monsters. It takes a shape of cells, counted from the cell of its anchor.
class MonsterEntity final : public CombatEntity {
public:
	MonsterEntity(BaseBattle &battle, engine::Node &node, const Main::XMonsterCfg &row);

	static std::vector<engine::GridCell> ShapeOf(const Main::XMonsterCfg &row);

	const Main::XMonsterCfg &Config;
	const std::vector<engine::GridCell> Shape;

	MonsterAnimatorComponent &GetMonsterAnimatorComponent() const { return *_monsterAnimatorComponent; }
	MonsterMoveComponent &GetMoveComponent() const { return *_moveComponent; }
	bool IsElite() const { return MonsterType{Config.MonsterType} == MonsterType::Elite; }
	bool IsBoss() const { return MonsterType{Config.MonsterType} == MonsterType::Boss; }

	using CombatEntity::OnActive;
	void OnActive(std::span<const float> levelPowerUp, std::span<const KFValue> wavePowerUp);
	void PauseBattle() override;
	void UnPauseBattle() override;
	void OnFrozen(float before, float now) override;
	void OnLanded(); // after it has dropped onto the field

	// On the grid
	engine::GridCell CellPos() const;
	engine::RecycledVector<engine::GridCell> CellShapePos() const;
	void SetPosFromAnchor(Vec2 anchorWPos);
	void LandAt(Vec2 anchorWPos); // joins the columns there, and crushes whoever stands in its cells

	std::vector<const Main::SkillCfg *> GetSkillCfg(int skillID) const override;
	void UpdateScale();

private:
	void InitAttribute(std::span<const float> levelPowerUp, std::span<const KFValue> wavePowerUp);
	void AddSkill();
	void OnTakeHurt() override;
	void SetInAir(bool isInAir);

	MonsterAnimatorComponent *_monsterAnimatorComponent;
	MonsterMoveComponent *_moveComponent;
	bool _isInAir = false;
};

}
