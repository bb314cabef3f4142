#pragma once

#include <memory>

#include "battle/shots/support/configured.h"
#include "battle/shots/support/timer.h"

namespace DOvid {

class BasePattern;
class BaseSkill;
class CombatEntity;
class GlobalShotManager;
class NewBulletGroup;
class ShotBase;

BOOST_DEFINE_ENUM_CLASS(EFireType, Script, Input) // it follows the volley, or the pattern's key
BOOST_DEFINE_ENUM_CLASS(ParentType, never, always, whileShotHeld)

// How far a walking target comes down while a shot crosses the gap to its column.
float LeadOn(const CombatEntity &target, float gap, Vec2 trajectory, float shotSpeed);

// An emitter: while it is switched on, shots leave its node along the node's x axis, on fixed steps.
class FireBase : public Configured {
public:
	std::string Shot; // a template in the folder of shots
	float ShotSpeed = 30;
	float LocalPitch = 0;  // added to the pattern's Pitch
	float LocalOffset = 0; // and to its ExitPointOffset
	ParentType ParentToEmitter = ParentType::never;
	const engine::Picture *SpriteOverride = nullptr;
	std::optional<engine::Color> SpriteColor;
	bool IsUseFireSuccessProbability = false;
	int FireSuccessProbability = 10000; // of taking part in a volley
	bool makeNodeOnly = false;			// it only carries what is below it
	EFireType fireType = EFireType::Input;

	// What its pattern and group do with it
	virtual void Join(BasePattern &pattern, int sortOrder);
	virtual void CopySettings(const FireBase &from);
	void Init(NewBulletGroup &group) { _bulletGroup = &group; }
	bool ChcekFireSuccessProbability() const;
	void SetTarget(CombatEntity &target);
	void DoFire(bool isOn);

	void OnFixedStep() override;
	void OnDisabled() override;

	// What its shots ask
	NewBulletGroup &Group() const { return *_bulletGroup; }
	const BasePattern &Controller() const { return *_controller; }
	CombatEntity *Target() const;
	Vec2 AngleToPercentage() const; // the way in which it points
	bool HasStoppedFiring() const { return _hasStoppedFiring; }
	virtual bool TakeBack(ShotBase &) { return false; } // a spent shot, if it has a pool

protected:
	void Read(Settings &read) override;
	virtual void FirstShotCounterReset() {}
	virtual bool ButtonPress();
	virtual bool ButtonPressAutoHold();
	virtual bool ShootAtCurrentInterval(const GlobalShotManager &globals) = 0;
	virtual void InstantiateShot(GlobalShotManager &globals, std::shared_ptr<BaseSkill> skill) = 0;
	virtual void OnStoppedFiring() {}

	ShotBase *MakeShot(GlobalShotManager &globals);
	bool IsSwitchedOn() const { return _doFire; }
	int SortOrder() const { return _sortOrder; }

private:
	bool WantsToFire();
	bool WentKeyDown();
	bool AutoFire();
	bool AutoHoldTemplate(bool command);

	BasePattern *_controller = nullptr; // both are above it in its template
	NewBulletGroup *_bulletGroup = nullptr;
	engine::Ref<CombatEntity> _target;
	Timer _autoHoldCounter;
	int _sortOrder = 0;
	bool _doFire = false, _autoHold = false, _triggered = false, _wasKeyDown = false, _hasStoppedFiring = true;
};

}
