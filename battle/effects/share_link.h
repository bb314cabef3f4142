#pragma once

#include "engine/world/component.h"

namespace DOvid {

class CombatEntity;

// Keeps its node's line between two fighters, and the children "Effect1" and "Effect2" on them.
class ShareLink final : public engine::Component {
public:
	void SetTarget(CombatEntity *first, CombatEntity *second);
	void OnLateFrame() override;

private:
	engine::Ref<CombatEntity> _targets[2];
};

}
