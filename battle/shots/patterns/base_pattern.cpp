/*
 * Runs a row of emitters as one volley: DoFire turns the row, gives the emitters their targets and
 * switches them on one after another, then all off. The emitters make the shots themselves in
 * their fixed steps, so the volley only holds their switches. Since the row can shrink or vanish
 * while DoFire waits, it checks for both before it goes on. Apart from volleys, a master pattern
 * passes its trigger to the patterns below it.
 */
#include "battle/shots/patterns/base_pattern.h"

#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/app/engine.h"

namespace DOvid {

void BasePattern::Read(Settings &read) {
	read("NextBulletInterval", NextBulletInterval);
	read("ShootDuation", ShootDuation);
	read("RotationFreeze", RotationFreeze);
	read("RotationList", RotationList);
	read("PenetrasionCount", PenetrasionCount);
	read("ExitPointOffset", ExitPointOffset);
	read("FireCommand", FireCommand);
	read("CommandKey", CommandKey);
	read("AutoHoldDuration", AutoHoldDuration);
	read("TriggerAutoFire", TriggerAutoFire);
	read("TriggerDelay", TriggerDelay);
	read("Master", Master);
	read("DefaultEmitter", _defaultEmitter);
	// A trigger from the template is taken back here and set again by OnLateFrame once the timer
	// has run.
	if (std::exchange(TriggerAutoFire, false))
		_triggerTimer.emplace();
}

// Emitters

void BasePattern::AdoptChildren() {
	// Children without a child of their own, or whose first child can't fire, are passed over.
	for (const auto &emitter : GetNode().Children())
		if (auto *script = emitter->Children().empty() ? nullptr : emitter->Children().front()->Get<FireBase>())
			Adopt(*script);
}

void BasePattern::SetEmitterAmount(int amount, std::span<const engine::TextLine> lines) {
	_emitterAmount = amount;
	const bool isBullet = _defaultEmitter == PrefabType::Bullet;
	for (size_t made = 0; std::ssize(_fireScripts) < amount; ++made) {
		const auto *location = isBullet ? "EmitterPrefabs/Bullet/Emitter" : "EmitterPrefabs/Expanding/Emitter";
		auto *script = GetEngine().templates.Instantiate(location, GetNode()).GetBelow<FireBase>();
		// Without a script the row wouldn't grow, and the loop would never end.
		if (!script)
			break;
		if (!lines.empty())
			script->Load(lines[std::min(made, lines.size() - 1)]);
		Adopt(*script);
	}
	for (int i = 0; FireBase * script : _fireScripts)
		script->GetNode().Parent()->SetActive(i++ < amount);
}

void BasePattern::DestroyEmittersFrom(int first) {
	// The script sits on the emitter's child, so its parent is what has to go.
	for (; std::ssize(_fireScripts) > first; _fireScripts.pop_back())
		_fireScripts.back()->GetNode().Parent()->Destroy();
}

void BasePattern::Adopt(FireBase &script) {
	constexpr int orderStep = 10;
	_fireScripts.push_back(&script);
	// The first emitter gets 10, the second 20, and so on.
	script.Join(*this, orderStep * static_cast<int>(_fireScripts.size()));
}

// The volley

engine::Task<> BasePattern::DoFire(std::shared_ptr<BaseSkill> skill, std::optional<Vec2> anchorPosition) {
	const engine::Ref<BasePattern> self(*this);
	const BaseSkill::Targets targets = skill->SkillTargets;
	engine::Ref<CombatEntity> target = skill->FirstSkillTarget();
	if (anchorPosition || target)
		TurnTo(anchorPosition ? *anchorPosition : target->HitPoint());

	for (size_t i = 0, handedOut = 0; i < _fireScripts.size(); ++i) {
		FireBase &script = *_fireScripts[i];
		if (!script.ChcekFireSuccessProbability())
			continue;
		// Only emitters that passed their roll use up a target, and the last target serves for the
		// rest: three emitters with targets A and B get A, B, B.
		if (handedOut < targets.size())
			target = targets[handedOut++];
		if (target)
			script.SetTarget(*target);
		if (NextBulletInterval >= 1)
			co_await engine::Milliseconds(NextBulletInterval);
		if (!self)
			co_return;
		if (i < _fireScripts.size()) // unless it was destroyed meanwhile
			_fireScripts[i]->DoFire(true);
	}
	co_await engine::Milliseconds(ShootDuation + FixedStepMilliseconds); // so that each has at least one step
	if (self)
		for (FireBase *script : _fireScripts)
			script->DoFire(false);
}

void BasePattern::TurnTo(Vec2 anchor) {
	const float angle = CalcObject::AngleBetweenVectors(GetNode().WorldPosition(), anchor);
	if (!RotationFreeze) {
		GetNode().SetWorldRotation(angle + _initRotation);
	} else if (!RotationList.empty()) {
		// With the list 0 and 180, an angle of 120 takes 180, while -45 and exactly 90 take 0. A
		// single entry serves for both sides, and an empty list leaves the rotation alone.
		const bool takesSecond = RotationList.size() > 1 && std::abs(angle) > 90;
		GetNode().SetWorldRotation(static_cast<float>(RotationList[takesSecond ? 1 : 0]) + _initRotation);
	}
}

// Automatic fire

void BasePattern::OnStart() {
	if (!Master)
		return;
	GetNode().Each([this](engine::Node &node) {
		auto *below = node.Get<BasePattern>();
		// Each visits this node as well, and a pattern must not become its own child.
		if (!below || below == this)
			return;
		below->FireCommand = FireCommand;
		below->CommandKey = CommandKey;
		below->AutoHoldDuration = AutoHoldDuration;
		_childControllers.push_back(below);
	});
}

void BasePattern::OnLateFrame() {
	if (_triggerTimer) {
		_triggerTimer->RunOnce(static_cast<float>(TriggerDelay), GetEngine().clock.Delta());
		if (_triggerTimer->Flag) {
			TriggerAutoFire = true;
			_triggerTimer.reset();
		}
	}
	// Unlike the settings copied once in OnStart, the trigger is handed down every time, and
	// overwrites whatever a pattern below had set.
	for (BasePattern *below : _childControllers)
		below->TriggerAutoFire = TriggerAutoFire;
}

}
