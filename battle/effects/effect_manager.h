#pragma once

#include "battle/base_manager.h"
#include "battle/battle_config.h"
#include "engine/world/node.h"

namespace DOvid {

class GameManager;
class CombatEntity;

// TO BUILD
class BaseEffectNode : public engine::Living {};

class EffectManager final : public BaseManager {
public:
	explicit EffectManager(GameManager &) {}
	BaseEffectNode *ShowEffect(int, Vec2) { return nullptr; }
	BaseEffectNode *ShowEffect(int, engine::Node & /* followed */) { return nullptr; }
	void ReleaseEffect(BaseEffectNode &) {}
	void ShowHemophagia(CombatEntity &, int) {}
	void ClearShareEffect() {}
};

}
