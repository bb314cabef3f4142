#include "battle/shots/lasers/shot_hold_laser.h"

#include "battle/entities/components/mono_component.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"
#include "player/tools/world_tools.h"

namespace DOvid {

namespace {

bool HasHealth(const CombatEntity *entity) {
	return entity && entity->CurrHP > 0 && entity->IsActive();
}

}

void ShotHoldLaser::Read(Settings &read) {
	ShotBase::Read(read);
	read("Laser", Laser);
	read("OtherAtkCount", OtherAtkCount);
	read("LaserTotalTime", LaserTotalTime);
	read("HurtDuration", HurtDuration);
	read("CollisionThickness", CollisionThickness);
	read("tipOffset", tipOffset);
	read("OriginImg", OriginImg);
	read("MainImg", MainImg);
	read("TipImg", TipImg);
	read("frameTime", frameTime);
}

void ShotHoldLaser::InitialSet() {
	ShotBase::InitialSet();
	_sinceFrame = _currTime = 0;
	while (std::ssize(_datas) <= std::max(OtherAtkCount, 0))
		if (!AddBeam())
			return RePoolOrDestroy();
	for (ShotHoldLaserData &beam : _datas) {
		beam = {beam.node, beam.Origin, beam.Main, beam.Tip};
		beam.node->SetActive(false);
	}
}

bool ShotHoldLaser::AddBeam() {
	engine::Node *node = Globals().MakePart(Laser);
	if (!node)
		return false;
	const auto part = [node](std::string_view name) {
		return Main::CommonTools::FindChild<engine::Sprite>(*node, name);
	};
	if (!part("Main")) {
		engine::LogError("The beam {} needs a sprite in Main", Laser);
		node->Destroy();
		return false;
	}
	node->SetParent(GetNode(), false);
	_datas.push_back({node, part("Origin"), part("Main"), part("Tip")});
	return true;
}

void ShotHoldLaser::Update(float seconds) {
	_sinceFrame += seconds;
	_currTime += seconds;
	if (_sinceFrame >= frameTime) {
		_sinceFrame = 0;
		for (ShotHoldLaserData &beam : _datas)
			DoAnimation(beam);
	}

	if (!HasHealth(Skill().FirstSkillTarget()))
		Skill().UpdateTarget();
	const BaseSkill::Targets targets = Skill().SkillTargets;
	const CombatEntity *first = Skill().FirstSkillTarget();
	if (!HasHealth(first))
		return RePoolOrDestroy();
	Movement(_datas[0], nullptr, first, seconds);
	for (size_t i = 1; i < _datas.size() && !HasEnded(); ++i) {
		const bool isUsed = _datas[0].collidered && i < targets.size();
		Movement(_datas[i], first, isUsed ? targets[i].Get() : nullptr, seconds);
	}
	if (_currTime >= LaserTotalTime)
		RePoolOrDestroy();
}

void ShotHoldLaser::DoAnimation(ShotHoldLaserData &beam) const {
	if (!beam.Origin || !beam.node->IsActive())
		return;
	++beam.frame;
	const auto show = [&](engine::Sprite *part, const PictureList &pictures) {
		if (part && !pictures.empty())
			part->SetPicture(*pictures[beam.frame % pictures.size()]);
	};
	show(beam.Origin, OriginImg);
	show(beam.Main, MainImg);
	show(beam.Tip, TipImg);
}

void ShotHoldLaser::Movement(ShotHoldLaserData &beam, const CombatEntity *fork, const CombatEntity *target,
							 float seconds) {
	beam.node->SetActive(HasHealth(target));
	if (!HasHealth(target))
		return;
	const Vec2 source = fork ? fork->Position() : Position();
	const float length = beam.growth.Step(source, target->Position(), ScaledSpeed() * seconds);
	beam.node->SetWorldPosition(source);
	beam.node->SetWorldRotation(CalcObject::AngleBetweenVectors(source, target->Position()));
	beam.Main->size.x = length;
	if (beam.Tip)
		beam.Tip->GetNode().SetLocalPosition(Vec2{length, 0} + tipOffset);
	Burn(beam, fork, *target, seconds);
}

void ShotHoldLaser::Burn(ShotHoldLaserData &beam, const CombatEntity *fork, const CombatEntity &target, float seconds) {
	const engine::Physics &physics = GetEngine().physics;
	const Vec2 from = beam.node->WorldPosition(), box(beam.Main->size.y * CollisionThickness);
	auto hits = physics.SweepBox(from, box, CalcObject::DirectionTo(from, target.Position()), beam.Main->size.x,
								 physics.layers.SeenBy(GetNode().Layer()));
	if (fork) // it starts inside him, and he has the main beam already
		std::erase_if(hits,
					  [=](const engine::Hit &hit) { return MonoComponent::EntityOf(hit.collider->GetNode()) == fork; });
	if (hits.empty()) {
		beam.clock.Interrupt();
		beam.collidered = false;
		return;
	}
	if (!beam.clock.Tick(HurtDuration, seconds))
		return;
	for (const engine::Hit &hit : hits)
		if (const CombatEntity *crossed = MonoComponent::EntityOf(hit.collider->GetNode())) {
			beam.collidered |= crossed == &target;
			OnTriggerEnter(hit.collider->GetNode());
		}
}

}
