#pragma once

#include "battle/layers.h"
#include "engine/world/node.h"

namespace DOvid {

class CombatEntity;

// Leads from a node that a ray or a shot has met back to whom it shows.
class MonoComponent final : public engine::Component {
public:
	explicit MonoComponent(CombatEntity &entity) : _entity(entity) {}

	// Of this node or one above it.
	static CombatEntity *EntityOf(const engine::Node &node) {
		const MonoComponent *link = node.GetAbove<MonoComponent>();
		return link ? &link->_entity : nullptr;
	}
	// Likewise, if the node lies on the monsters' layer.
	static CombatEntity *MonsterOf(const engine::Node &node) {
		return node.Layer() == LayerUtility::MonsterLayer ? EntityOf(node) : nullptr;
	}

private:
	CombatEntity &_entity;
};

}
