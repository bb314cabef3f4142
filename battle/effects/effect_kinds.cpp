/*
 * Places an effect's object for one playing and settles when it ends. Begin takes what its kind
 * needs from the arguments, switches the object on and, where the length is known, sets the end.
 * It answers false if something it can't do without is missing. The flight alone is stepped here,
 * in Advance, whose false makes the manager take the node back. Nodes are played again and again,
 * so OnRelease lets go of fighters and callbacks.
 */
#include "battle/effects/effect_kinds.h"

#include <algorithm>

#include "battle/effects/share_link.h"
#include "battle/entities/combat_entity.h"
#include "engine/world/line.h"
#include "framework/jxlite_log.h"

using JXLite::Debugger;
using JXLite::LogKey;

namespace DOvid {
namespace {

// Placed first and switched on second, so that it isn't seen for a moment where it last was.
void ShowAt(engine::Node &object, Vec2 place) {
	object.SetWorldPosition(place);
	object.SetActive(true);
}

}

bool TargetEffect::Begin(const EffectArgs &args) {
	ShowAt(*Eobj, args.from);
	EndAfterDuration(); // one without an end stays, so that the mistake is seen
	return true;
}

bool FollowEffect::Begin(const EffectArgs &args) {
	if (!args.object) {
		Debugger::LogError(LogKey::DEV5, "ID:", Cid, " 特效配置为跟随对象但没有传入对象");
		return false;
	}
	// The parent comes first, because the zero position is meant relative to it.
	Eobj->SetParent(*args.object, false);
	Eobj->SetLocalPosition({0, 0});
	Eobj->SetActive(true);
	return EndAfterDuration();
}

bool LineEffect::Begin(const EffectArgs &args) {
	Eobj->SetActive(true);
	if (auto *link = Eobj->Get<ShareLink>())
		link->SetTarget(args.source, args.target);
	return true;
}

void LineEffect::OnRelease() {
	if (auto *link = Eobj->Get<ShareLink>())
		link->SetTarget(nullptr, nullptr);
}

bool MoveTowardsEffect::Begin(const EffectArgs &args) {
	if (!args.target) {
		JXLite::JXLiteLog::LogError("对目标移动的特效参数不足 EffectID : ", Cid);
		return false;
	}
	_start = args.from;
	_target = args.target;
	_flightTime = args.seconds;
	_elapsed = 0;
	_onArrival = args.onArrival;
	_isFlying = true;
	ShowAt(*Eobj, _start);
	return true;
}

bool MoveTowardsEffect::Advance(float seconds) {
	if (!_isFlying)
		return true;
	// Tested before the time is added, so the object is seen on its target for one update before
	// it arrives. With a flight of 0.25 s and steps of 0.1 s it stands at 0.4, 0.8 and 1.0 of the
	// way, and the fourth call arrives. A flight time of 0 arrives on the first call and never
	// reaches the division below.
	if (_elapsed >= _flightTime) {
		// Moved out before it is called, so that it runs once, and so that a release from inside
		// it can't clear the function that is running.
		if (const auto arrive = std::exchange(_onArrival, {}))
			arrive();
		return false;
	}
	_elapsed += seconds;
	if (!_target || _target->IsDead())
		return false;
	// Measured from the fixed start to where the target is now, so a target that moves bends the
	// path but is still met in time.
	Eobj->SetWorldPosition(_start + (_target->HitPoint() - _start) * std::min(_elapsed / _flightTime, 1.0f));
	return true;
}

void MoveTowardsEffect::OnRelease() {
	_isFlying = false;
	_target = nullptr;
	_onArrival = {};
}

bool LaserEffect::Begin(const EffectArgs &args) {
	if (auto *line = Eobj->GetBelow<engine::Line>()) {
		line->SetPoint(0, args.from);
		line->SetPoint(1, args.to);
	}
	if (engine::Node *middle = Eobj->Child("Middle")) {
		// From (0, 0) to (4, 2) this is (2, 1). The object itself is put at the origin below, so
		// that world points can serve as local ones.
		middle->SetLocalPosition((args.from + args.to) / 2.0f);
		middle->SetUp(args.to - args.from);
	}
	ShowAt(*Eobj, {0, 0});
	EndAfter(std::max(args.seconds, 0.0f));
	return true;
}

bool ThunderEffect::Begin(const EffectArgs &args) {
	// Gathered at the first playing and kept for later ones. If there are no bolts, Begin fails
	// and the next playing looks again.
	if (_thunderScripts.empty())
		Eobj->Each([this](engine::Node &node) {
			if (auto *bolt = node.Get<engine::LightningBolt>())
				_thunderScripts.push_back(bolt);
		});
	if (_thunderScripts.empty())
		return false;
	for (engine::LightningBolt *bolt : _thunderScripts) {
		bolt->from = args.from;
		bolt->to = args.to;
	}
	ShowAt(*Eobj, {0, 0});
	EndAfter(_thunderScripts.front()->duration);
	return true;
}

}
