#include "battle/shots/kinds/shot_explode.h"

#include "battle/entities/components/mono_component.h"
#include "battle/skills/base_skill.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"

namespace DOvid {

void ShotExplode::Read(Settings &read) {
	ShotBaseColorizable::Read(read);
	read("OverrideLayer", OverrideLayer);
	if (!OverrideLayer.empty() && !OwnLayer())
		read.Line().Complain("there is no layer " + OverrideLayer);
}

std::optional<int> ShotExplode::OwnLayer() const {
	const int layer = GetEngine().physics.layers.Find(OverrideLayer);
	return layer < 0 ? std::nullopt : std::optional(layer);
}

void ShotExplode::InitialSet() {
	ShotBaseColorizable::InitialSet();
	_targetList.clear();
}

void ShotExplode::OnHit(engine::Node &other, float) {
	CombatEntity *target = MonoComponent::EntityOf(other);
	if (!target || target->Type != EntityType::Hero || target->IsUnbeatable() || !Skill().Battle.InBattle())
		return;
	if (std::ranges::count(_targetList, target->InsID) > 0)
		return;
	_targetList.push_back(target->InsID);
	Hit(*target);
}

}
