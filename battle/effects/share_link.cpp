/*
 * Moves a line's ends and two child nodes to a pair of fighters, late in each frame.
 */
#include "battle/effects/share_link.h"

#include "battle/entities/combat_entity.h"
#include "engine/world/line.h"
#include "engine/world/node.h"

namespace DOvid {

void ShareLink::SetTarget(CombatEntity *first, CombatEntity *second) {
	_targets[0] = first;
	_targets[1] = second;
	// Places the link at once, so that it needn't wait for the next late frame.
	OnLateFrame();
}

void ShareLink::OnLateFrame() {
	auto *line = GetNode().Get<engine::Line>();
	for (const size_t end : {0u, 1u}) {
		// An end without a fighter keeps its last place.
		if (!_targets[end])
			continue;
		if (line)
			line->SetPoint(end, _targets[end]->HitPoint());
		if (engine::Node *decoration = GetNode().Child(end == 0 ? "Effect1" : "Effect2"))
			decoration->SetWorldPosition(_targets[end]->Position());
	}
}

}
