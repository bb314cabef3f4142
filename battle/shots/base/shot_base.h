#pragma once

#include <functional>
#include <memory>

#include "battle/shots/support/configured.h"
#include "battle/shots/support/timer.h"
#include "battle/skills/damage_args.h"
#include "data/tables/battle_enums.h"

namespace engine {
class Sprite;
}

namespace DOvid {

class FireBase;
class GlobalShotManager;
class NewBulletGroup;

// One chance of a shot to be a stronger one, with a picture of its own.
struct ChangeMultiplierData {
	float ChangeMultiplierNum = 0; // 0.5 is half as much again
	int ChangeMultiplierProbability = 0;
	const engine::Picture *Sr = nullptr;
};

// What all that leaves an emitter has in common: where it starts, whom it hits, and when it ends. It has many lives,
// between which it lies in a pool, and each begins with InitialSet.
//
// Kinds override the hooks below instead of the engine's. None of them runs while time stands still or after the end,
// and a shot that ends inside one keeps its skill until the frame is over.
class ShotBase : public Configured {
public:
	static constexpr float Forever = 2147483648.f; // as FlyTime: neither range nor screen ends it either

	float Range = 100;	 // from where it was fired
	float FlyTime = 100; // seconds
	bool IsCheckOffScreen = true;
	bool IgnoreGlobalSpeedScale = false;
	bool InheritStartRotation = true;
	bool IsUseDefaultSprite = true;
	bool TrailParticle = false, ForceEffectRotation = false;
	std::vector<ChangeMultiplierData> ChangeMultiplier;
	std::vector<int> RicochetOffBallTypes; // these glance off a hostile shot; all other balls end it
	int StoppedEffect = 0;				   // then this row of Effect.txt is played

	// Bouncing from target to target, with hurt type 4
	bool IsCatapult = false;
	int CatapultCount = 3;
	float ProbabilityCatapult = 0; // per 10000, where it doesn't always bounce
	bool IsCatapultPlayer = false; // by way of a hero when no other enemy is left

	bool IsCatapultOnTheWall = false;
	int CatapultOnTheWallCount = 1, CatapultOnTheScreenCount = 1;

	bool PoolBank = false; // it goes to the bank first

	// A life
	void OnMade(GlobalShotManager &globals, std::string templateName);
	void Launch(FireBase &emitter, std::shared_ptr<BaseSkill> skill, int sortOrder);
	void RePoolOrDestroy(); // ends it, once
	virtual void Forget();	// lets go of all that it has known
	bool HasEnded() const { return _hasEnded; }
	bool IsHoming() const;
	engine::Sprite *Rend() const { return _rend; }
	virtual bool IsPacket() const { return false; } // it has left its emitter, which may send the next
	const std::string &TemplateName() const { return _templateName; }

	void OnFixedStep() final;
	void OnFrame() final;
	void OnLateFrame() final;
	void OnContactBegan(const engine::Contact &contact) final;
	void OnContactEnded(const engine::Contact &contact) final;
	void OnDisabled() final;

protected:
	void Read(Settings &read) override;
	virtual void InitialSet();
	virtual std::optional<int> OwnLayer() const { return {}; } // in place of the group's
	virtual void FixedUpdate(float seconds);
	virtual void OnOutBounds(float seconds);
	virtual void Update(float /* seconds */) {}
	virtual void LateUpdate(float /* seconds */) {}
	virtual void OnStoppedFiring() { UnParent(); } // for a shot that its emitter holds
	virtual void OnEnding() {}

	// A collision is a contact of two solid colliders; where one is a trigger, it is that.
	virtual void OnTriggerEnter(engine::Node &other) { OnHit(other, 0); }
	virtual void OnCollisionEnter(const engine::Contact &contact);
	virtual void OnTriggerExit(engine::Node &) {}
	virtual void OnCollisionExit(engine::Node &) {}
	virtual void OnHit(engine::Node &other, float dmgAddition);

	// Hits: shot_base_hits.cpp
	CombatEntity *OnHitCheck(engine::Node &other); // whom it may hit there; balls and obstacles end it
	void Hit(CombatEntity &target, float dmgAddition = 0);
	bool PerformCatapultAction(bool isFromHero); // false without a next target
	void PerformReboundAction(Vec2 normal);
	void ReboundFromScreen(Vec2 normal, bool isCounted);
	void Finished();		 // tells the skill, once
	void Age(float seconds); // it ends at its FlyTime
	void EndWithoutTarget(); // for kinds that have no way without one

	// For a kind's Update. The three timed ones share one count of frames, which begins with each life.
	using Action = std::function<void()>;
	void OnEventTimerDo(const Action &action, float frames); // at every call from then on
	void OnEventTimerDoOnce(const Action &action, float frames);
	void OnEventTimerDoRepeat(const Action &action, float frames);
	void OnEmitterDestroyedDo(const Action &action) const;
	void OnEmitterDestroyedDoOnce(const Action &action); // once in all its lives

	// What it was fired by and at
	BaseSkill &Skill() const { return *_skill; }
	CombatEntity &Owner() const;
	GlobalShotManager &Globals() const { return *_globals; }
	FireBase *Emitter() const;
	NewBulletGroup *BulletGroup() const;

	// Its place
	Vec2 Position() const { return GetNode().WorldPosition(); }
	void Move(Vec2 by) { GetNode().SetWorldPosition(Position() + by); }
	void HeadFor(Vec2 point, bool isTurning = true);
	void HangOnEmitter(bool isUntilItStops);
	void UnParent();
	float ScaledSpeed() const { return ShotSpeed * _scale; }
	float Scale() const { return _scale; }
	Vec2 TemplateScale() const { return _templateScale; }

	float ShotSpeed = 0;
	Vec2 Trajectory{0, 0};
	float PassTime = 0; // seconds
	bool IsIgnoreObstacle = false;
	engine::Ref<CombatEntity> TowardsTargetAlways; // the emitter's target, until its first contact
	engine::Ref<CombatEntity> TowardsTarget;	   // where a bounce leads
	bool IsTowardsPlayer = false;				   // which is a hero, who sends it on

private:
	struct Counts {
		int contacts = 0, bounces = 0, wallRebounds = 0, screenRebounds = 0;
	};

	void PlaceAtEmitter();
	const ChangeMultiplierData *GetChangeMultiplierNum() const;
	void SetSprite(int sortOrder);
	void PlayParticles();
	void MeetBall(engine::Node &other);
	void ShowStopped();
	void Bounce(CombatEntity &target, float dmgAddition);
	bool IsNeedCatapult();
	CombatEntity *NextCatapultTarget(bool isFromHero);
	void AddList(CombatEntity &entity);

	GlobalShotManager *_globals = nullptr;
	std::string _templateName;
	Vec2 _templateScale{1, 1};
	engine::Sprite *_rend = nullptr;
	const engine::Picture *_templatePicture = nullptr;
	engine::Color _templateTint;
	int _templateOrder = 0;
	float _scale = 1; // of its speed

	std::shared_ptr<BaseSkill> _skill;
	engine::Ref<FireBase> _firingScript;
	ESkillCrit _critType = ESkillCrit::Common;
	const ChangeMultiplierData *_multiplier = nullptr;
	Vec2 _oriPosition{0, 0};
	Counts _counts;
	int _maxCatapultCount = 0;
	std::vector<engine::Ref<CombatEntity>> _catapultEntityList; // those whom this chain has hit
	Timer _eventCounter;
	bool _emitterDestroyedFlag = false;
	float _sinceBoundsCheck = 0;
	bool _isHeld = false, _isEndReported = false, _hasEnded = true;
};

}
