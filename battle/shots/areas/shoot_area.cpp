/*
 * Runs an area that stands still or follows its owner, and keeps a list of who is inside. Contacts
 * pass through CheckParam, which filters by the skill's target type; OnHit then lists and hits the
 * entity, and OnTriggerExit or OnEnding tells the skill that it has left. The battle's
 * TrapFinished signal can end the area early, and its token is held from InitialSet to OnEnding.
 */
#include "battle/shots/areas/shoot_area.h"

#include "battle/effects/x_common_tools.h"
#include "battle/entities/components/mono_component.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/camera.h"
#include "engine/world/figure.h"

namespace DOvid {

void ShootArea::Read(Settings &read) {
	ShotCollFlux::Read(read);
	read("OverrideLayer", OverrideLayer);
	read("FollowOwner", FollowOwner);
	if (constexpr float endless = 999; FlyTime >= endless)
		FlyTime = Forever;
}

std::optional<int> ShootArea::OwnLayer() const {
	return OverrideLayer ? std::optional(GetNode().Layer()) : std::nullopt;
}

void ShootArea::InitialSet() {
	ShotSpeed = 0;
	ShotCollFlux::InitialSet();
	// The handler compares instance IDs because the signal belongs to the whole battle. It is
	// added anew in each life, so OnEnding has to remove it, or a pooled area would still be
	// listening.
	_trapFinished = Skill().Battle.TrapFinished.Add(*this, [this](int skillInsID) {
		if (skillInsID == Skill().InsID)
			RePoolOrDestroy();
	});
}

void ShootArea::Update(float seconds) {
	if (FollowOwner && (Owner().IsDead() || !Owner().IsActive()))
		return RePoolOrDestroy();
	if (FollowOwner)
		GetNode().SetWorldPosition(Owner().AtkPoint());
	Age(seconds);
}

CombatEntity *ShootArea::CheckParam(const engine::Node &other) const {
	CombatEntity *target = MonoComponent::EntityOf(other);
	if (!target)
		return nullptr;
	const CombatEntity &owner = Owner();
	const auto fights = [](EntityType type) { return type == EntityType::Hero || type == EntityType::Monster; };
	// Enemies must differ in both camp and type and teammates must match in both, so a hero and a
	// monster of the same camp are neither.
	const bool bothFight = fights(owner.Type) && fights(target->Type);
	switch (EAttackTargetType{Skill().Config.TargetType}) {
		case EAttackTargetType::Enemy:
			return bothFight && target->Camp != owner.Camp && target->Type != owner.Type ? target : nullptr;
		case EAttackTargetType::Teammate:
			return bothFight && target->Camp == owner.Camp && target->Type == owner.Type ? target : nullptr;
		case EAttackTargetType::Self: return target == &owner ? target : nullptr;
		default: return target;
	}
}

void ShootArea::OnHit(engine::Node &other, float) {
	CombatEntity *target = CheckParam(other);
	if (!target)
		return;
	// Whoever enters again while listed is hit again but not listed twice, so OnEnding reports
	// each entity once.
	if (std::ranges::count(_entities, target, &engine::Ref<CombatEntity>::Get) == 0)
		_entities.emplace_back(target);
	Hit(*target);
}

void ShootArea::OnTriggerExit(engine::Node &other) {
	CombatEntity *left = Skill().Battle.InBattle() ? CheckParam(other) : nullptr;
	if (!left)
		return;
	std::erase(_entities, left);
	Skill().OnCollisionLeave(left);
}

void ShootArea::OnEnding() {
	Skill().Battle.TrapFinished.Remove(_trapFinished);
	// An ended shot passes on no more contacts, so those still inside get their leave call here.
	for (const engine::Ref<CombatEntity> &inside : _entities)
		Skill().OnCollisionLeave(inside.Get());
	_entities.clear();
}

void ShotScreenFrozen::InitialSet() {
	ShootArea::InitialSet();
	auto *box = GetNode().Get<engine::BoxCollider>();
	if (!box) {
		box = &GetNode().Add<engine::BoxCollider>();
		box->SetTrigger(true);
	}
	box->SetSize(XCommonTools::ScreenWorldSize(GetEngine()));
	if (const engine::Camera *camera = GetEngine().MainCamera()) { // wherever it was cast
		GetNode().SetWorldRotation(0);
		// The offset is in the node's own coordinates, so the rotation is cleared before the
		// camera's centre is converted.
		box->SetOffset(GetNode().WorldTransform().Inverse() * camera->Seen().Center());
	}
}

void ShotSpike::InitialSet() {
	ShootArea::InitialSet();
	for (const auto &child : Owner().EntityObj->Children())
		child->Each([](engine::Node &node) {
			if (auto *figure = node.Get<engine::Figure>())
				figure->PlayOnce("attack");
		});
}

}
