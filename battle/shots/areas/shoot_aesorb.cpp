/*
 * Moves the shot every frame along its trajectory and, once it is off the screen, casts the skill
 * at that last place before the shot ends.
 */
#include "battle/shots/areas/shoot_aesorb.h"

#include "battle/shots/global_shot_manager.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"

namespace DOvid {

void ShootAesorb::Read(Settings &read) {
	ShotCollFlux::Read(read);
	read("SkillID", SkillID);
}

void ShootAesorb::Update(float seconds) {
	Move(Trajectory * ScaledSpeed() * seconds);
	const std::array place{Position()};
	if (!Globals().IsOffScreen(place[0]))
		return;
	if (SkillID != 0)
		Owner().GetSkillComponent().OnDoNextSkill(SkillID, nullptr, {}, place);
	RePoolOrDestroy();
}

}
