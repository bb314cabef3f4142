/*
 * Keeps a beam and its collider stretched towards the target in every frame. Show hands the skill
 * to the middle part's bullet and switches the parts on; Hide drops the skill and switches them
 * off, which is also how it starts after loading.
 */
#include "battle/shots/warnings/laser_wiring.h"

#include "battle/shots/behaviours/skill_touch.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"

namespace DOvid {

void LaserWiring::Read(Settings &read) {
	std::string target;
	read("Target", target);
	if (!target.empty())
		Target = GetEngine().world.Find(target);
	_parts = LaserParts(GetNode());
	Hide();
}

void LaserWiring::Show(std::shared_ptr<BaseSkill> skill) {
	// The bullet gets the skill first, since the move below empties the pointer.
	if (auto *bullet = _parts.Mid ? _parts.Mid->GetNode().Get<LaserWiringBullet>() : nullptr)
		bullet->Init(skill);
	_skill = std::move(skill);
	_parts.SetActive(true);
}

void LaserWiring::Hide() {
	_skill.reset();
	_parts.SetActive(false);
}

void LaserWiring::OnFrame() {
	constexpr Vec2 raised{0, 2};
	if (!Target || !_parts.IsWhole())
		return;
	const float length = AimBeam(GetNode(), GetNode().WorldPosition(), Target->WorldPosition() + raised, _parts);
	if (auto *box = _parts.Mid->GetNode().Get<engine::BoxCollider>())
		box->SetSize({length, box->Size().y});
}

}
