#pragma once

#include <map>

#include "battle/entities/combat_entity.h"

namespace Main {
struct XMonsterCfg;
}

namespace DOvid {

class SummonAnimatorComponent;
class SummonMoveComponent;

// A helper on a hero's side. Where its row gives an attribute as 0, it has that of its summoner.
class SummonEntity final : public CombatEntity {
public:
	SummonEntity(BaseBattle &battle, engine::Node &node, const Main::XMonsterCfg &row);

	const Main::XMonsterCfg &Config;

	CombatEntity *Summoner() const { return _summoner.Get(); }
	SummonMoveComponent &MoveCom() const { return *_moveCom; }
	SummonAnimatorComponent &GetSummonAnimatorComponent() const { return *_summonAnimatorComponent; }

	void OnActive(Vec2 position, CombatEntity *summoner);
	void OnRelease() override;

	bool IsDead() const override { return false; } // no hit kills it: its states see that its health is gone
	int GetAttValue(AttrType id) const override;
	float GetAttValueF(AttrType id) const override;
	int GetExtraAtkSpeedByPlayer() const;

private:
	using CombatEntity::OnActive;
	void InitConfig();

	SummonMoveComponent *_moveCom;
	SummonAnimatorComponent *_summonAnimatorComponent;
	engine::Ref<CombatEntity> _summoner;
	std::map<AttrType, int> _attrDic; // its row's
};

}
