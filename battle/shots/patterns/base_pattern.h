#pragma once

#include <memory>
#include <optional>
#include <span>

#include "battle/shots/support/configured.h"
#include "battle/shots/support/timer.h"
#include "engine/async/task.h"
#include "engine/core/clock.h"

namespace DOvid {

class BaseSkill;
class FireBase;

BOOST_DEFINE_ENUM_CLASS(CommandType, Manual, ManualAutoHold, Automatic, AutomaticAutoHold)
BOOST_DEFINE_ENUM_CLASS(PrefabType, Bullet, Expanding)

constexpr int FixedStepMilliseconds = static_cast<int>(engine::Clock::FixedStep * 1000);

// A row of emitters and the volley that switches them on and off. Each child of its node is an emitter, and that one's
// first child the point from which shots leave.
class BasePattern : public Configured {
public:
	// The volley
	int NextBulletInterval = 0;	   // milliseconds before each emitter is switched on
	int ShootDuation = 0;		   // and from the last one until all are switched off
	bool RotationFreeze = true;	   // it doesn't turn to the aim point,
	std::vector<int> RotationList; // but by these degrees: one for all, or for a point on the right and on the left

	// Its shots
	int PenetrasionCount = 1;
	float ExitPointOffset = 1; // ahead of the point, in the point's own scale

	// Emitters that fire by a key or by themselves
	CommandType FireCommand = CommandType::Manual;
	int CommandKey = ' ';
	float AutoHoldDuration = 45; // frames
	bool TriggerAutoFire = false;
	int TriggerDelay = 10; // frames until a trigger that the template has set takes effect
	bool Master = false;   // the patterns below it fire as it does

	// All emitters in their order, those that are switched off too.
	const std::vector<FireBase *> &FireScripts() const { return _fireScripts; }
	int VolleyLength() const { return ShootDuation + FixedStepMilliseconds + NextBulletInterval * _emitterAmount; }

	engine::Task<> DoFire(std::shared_ptr<BaseSkill> skill, std::optional<Vec2> anchorPosition);

	void OnStart() override;
	void OnLateFrame() override;

protected:
	void Read(Settings &read) override;
	void AdoptChildren();
	// The first so many are switched on, and missing ones are made. New ones read the lines in turn; the last line
	// serves for all that are left.
	void SetEmitterAmount(int amount, std::span<const engine::TextLine> lines = {});
	void DestroyEmittersFrom(int first);
	void KeepRotation() { _initRotation = GetNode().WorldRotation(); } // as the one from which volleys turn

private:
	void Adopt(FireBase &script);
	void TurnTo(Vec2 anchor);

	PrefabType _defaultEmitter = PrefabType::Bullet;
	std::vector<FireBase *> _fireScripts;
	std::vector<BasePattern *> _childControllers;
	int _emitterAmount = 0;
	float _initRotation = 0;
	std::optional<Timer> _triggerTimer;
};

}
