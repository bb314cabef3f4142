/*
 * Runs the many lives of one shot. OnMade keeps the look of the template; Launch clears the last
 * life, takes skill, speed and direction from the emitter and calls InitialSet. From then on the
 * engine's steps and frames reach the kind's hooks for as long as _hasEnded is false.
 * RePoolOrDestroy closes the life, reports to the skill and passes the shot to the bank, back to
 * its emitter or to destruction.
 */
#include "battle/shots/base/shot_base.h"

#include "battle/shots/global_shot_bank.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/new_bullet_group.h"
#include "battle/shots/patterns/base_pattern.h"
#include "battle/shots/patterns/fire_base.h"
#include "battle/shots/support/calc_object.h"
#include "battle/skills/base_skill.h"
#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"

namespace DOvid {

void ShotBase::Read(Settings &read) {
	read.Skip(read.Line().Word(1)); // its kind
	read("Range", Range);
	read("FlyTime", FlyTime);
	read("IsCheckOffScreen", IsCheckOffScreen);
	read("IgnoreGlobalSpeedScale", IgnoreGlobalSpeedScale);
	read("scale", _scale);
	read("InheritStartRotation", InheritStartRotation);
	read("IsUseDefaultSprite", IsUseDefaultSprite);
	read("TrailParticle", TrailParticle);
	read("ForceEffectRotation", ForceEffectRotation);
	read("RicochetOffBallTypes", RicochetOffBallTypes);
	read("StoppedEffect", StoppedEffect);
	read("IsIgnoreObstacle", IsIgnoreObstacle);
	read("IsCatapult", IsCatapult);
	read("CatapultCount", CatapultCount);
	read("ProbabilityCatapult", ProbabilityCatapult);
	read("IsCatapultPlayer", IsCatapultPlayer);
	read("IsCatapultOnTheWall", IsCatapultOnTheWall);
	read("CatapultOnTheWallCount", CatapultOnTheWallCount);
	read("CatapultOnTheScreenCount", CatapultOnTheScreenCount);
	// Each indented line below the shot's own is one entry of ChangeMultiplier, and their order
	// matters to the roll in GetChangeMultiplierNum.
	for (const engine::TextLine &line : read.Line().children) {
		ChangeMultiplierData &entry = ChangeMultiplier.emplace_back();
		Settings readEntry(line, GetEngine());
		readEntry("ChangeMultiplierNum", entry.ChangeMultiplierNum);
		readEntry("ChangeMultiplierProbability", entry.ChangeMultiplierProbability);
		readEntry("Sr", entry.Sr);
	}
}

void ShotBase::OnMade(GlobalShotManager &globals, std::string templateName) {
	_globals = &globals;
	_templateName = std::move(templateName);
	// Scale, picture, tint and order are taken before any life has changed them. Launches compute
	// from these copies, so mirroring or added sort orders don't pile up from life to life.
	_templateScale = GetNode().LocalScale();
	_rend = GetNode().Get<engine::Sprite>();
	if (_rend) {
		_templatePicture = _rend->GetPicture();
		_templateTint = _rend->tint;
		_templateOrder = _rend->drawOrder.order;
	}
}

// The beginning of a life

void ShotBase::Launch(FireBase &emitter, std::shared_ptr<BaseSkill> skill, int sortOrder) {
	// The skill is set right after this because Owner, used in placing the shot, reads it. The
	// multiplier is rolled before SetSprite, which may show its picture.
	Forget();
	_skill = std::move(skill);
	_firingScript = emitter;
	_critType = emitter.Group().CritType;
	_oriPosition = emitter.GetNode().WorldPosition();
	_counts = {};
	_eventCounter.Reset();
	// A lucky bounce overwrites this limit, so it is restored for each life.
	_maxCatapultCount = CatapultCount;
	_multiplier = GetChangeMultiplierNum();
	_isHeld = _isEndReported = _hasEnded = IsTowardsPlayer = false;
	_sinceBoundsCheck = PassTime = 0;
	ShotSpeed = emitter.ShotSpeed;
	Trajectory = emitter.AngleToPercentage();
	TowardsTargetAlways = emitter.Target();
	++_globals->ActiveBullets;

	// OwnLayer may answer with the node's present layer, so it is asked before the layer is set.
	GetNode().SetLayer(OwnLayer().value_or(emitter.Group().LayerIndex));
	PlaceAtEmitter();
	SetSprite(sortOrder);
	GetNode().SetActive(true);
	InitialSet();
	// InitialSet can already end the shot, as it does for a kind that finds no target and calls
	// EndWithoutTarget.
	if (!_hasEnded)
		PlayParticles();
}

void ShotBase::InitialSet() {
	if (const ParentType parenting = Emitter()->ParentToEmitter; parenting != ParentType::never)
		HangOnEmitter(parenting == ParentType::whileShotHeld);
}

void ShotBase::PlaceAtEmitter() {
	engine::Node &node = GetNode();
	const engine::Node &point = Emitter()->GetNode();
	const float exitPoint = Emitter()->Controller().ExitPointOffset + Emitter()->LocalOffset;
	const bool isOwnerMirrored = Owner().EntityObj->LocalScale().x < 0;
	node.SetLocalScale({isOwnerMirrored ? -_templateScale.x : _templateScale.x, _templateScale.y});
	node.SetWorldPosition(point.WorldTransform() * Vec2{exitPoint, 0});
	// A mirrored emitter has its rotation turned by half a circle, so that the shot points the way
	// it flies.
	if (InheritStartRotation)
		node.SetWorldRotation(point.WorldRotation() - (point.WorldScale().x < 0 ? 180.0f : 0));
}

const ChangeMultiplierData *ShotBase::GetChangeMultiplierNum() const {
	if (ChangeMultiplier.empty())
		return nullptr;
	// The chances are laid end to end. With entries of 2000 and 3000, a roll of 2500 misses the
	// first, leaves 500 and takes the second, while 6000 leaves 1000 after both and takes none. A
	// roll of 0 takes none either.
	int roll = GetEngine().random.Int(0, 10000);
	for (const ChangeMultiplierData &entry : ChangeMultiplier) {
		if (roll > 0 && roll <= entry.ChangeMultiplierProbability)
			return &entry;
		roll -= entry.ChangeMultiplierProbability;
	}
	return nullptr;
}

void ShotBase::SetSprite(int sortOrder) {
	if (!_rend)
		return;
	_rend->SetEnabled(IsUseDefaultSprite);
	// The picture of a stronger shot goes before the emitter's, and that before the template's.
	const engine::Picture *picture = _multiplier ? _multiplier->Sr : Emitter()->SpriteOverride;
	_rend->SetPicture(picture ? *picture : *_templatePicture);
	_rend->tint = Emitter()->SpriteColor.value_or(_templateTint);
	if (!GetNode().Get<engine::DrawGroup>())
		_rend->drawOrder.order = _templateOrder + sortOrder;
}

void ShotBase::PlayParticles() {
	if (auto *trail = TrailParticle ? GetNode().GetBelow<engine::Particles>() : nullptr)
		trail->Play();
	if (!ForceEffectRotation)
		return;
	GetNode().Each([this](engine::Node &below) {
		if (auto *particles = below.Get<engine::Particles>(); particles && &below != &GetNode()) {
			below.SetWorldRotation(GetNode().WorldRotation() - 90);
			particles->Play();
		}
	});
}

// Its flight

void ShotBase::OnFixedStep() {
	// A held shot is let go when its emitter stops or is gone. The flag falls first, so
	// OnStoppedFiring runs once, and the end is tested again below because that hook may end the
	// shot.
	if (!_hasEnded && _isHeld && (!Emitter() || Emitter()->HasStoppedFiring())) {
		_isHeld = false;
		OnStoppedFiring();
	}
	if (!_hasEnded)
		FixedUpdate(engine::Clock::FixedStep);
}

void ShotBase::OnFrame() {
	if (const float seconds = GetEngine().clock.Delta(); seconds > 0 && !_hasEnded)
		Update(seconds);
}

void ShotBase::OnLateFrame() {
	if (const float seconds = GetEngine().clock.Delta(); seconds > 0 && !_hasEnded)
		LateUpdate(seconds);
}

void ShotBase::FixedUpdate(float seconds) {
	OnOutBounds(seconds);
	// Read again at every step, so a change of the global speed also reaches shots in flight.
	_scale = IgnoreGlobalSpeedScale ? 1 : _globals->SpeedScale;
}

void ShotBase::OnOutBounds(float seconds) {
	constexpr float checkInterval = 0.2f - 1e-4f; // seconds; ten steps add up to a little less
	if (FlyTime >= Forever)
		return;
	// Time is added at every step but compared only at each check, so a FlyTime of 0.5 ends the
	// shot at about 0.6 seconds. A summon's shots skip the screen test, yet range and time still
	// hold for them.
	PassTime += seconds;
	_sinceBoundsCheck += seconds;
	if (_sinceBoundsCheck < checkInterval)
		return;
	_sinceBoundsCheck = 0;
	const bool isOut = IsCheckOffScreen && Owner().Type != EntityType::Summon && _globals->IsOutBounds(Position());
	if (isOut || CalcObject::IsOutRange(Position(), _oriPosition, Range) || PassTime >= FlyTime)
		RePoolOrDestroy();
}

void ShotBase::Age(float seconds) {
	PassTime += seconds;
	if (PassTime >= FlyTime)
		RePoolOrDestroy();
}

void ShotBase::HeadFor(Vec2 point, bool isTurning) {
	const float angle = CalcObject::AngleBetweenVectors(Position(), point);
	Trajectory = CalcObject::RotationToShotVector(angle);
	if (isTurning)
		GetNode().SetWorldRotation(angle);
}

void ShotBase::HangOnEmitter(bool isUntilItStops) {
	GetNode().SetParent(Emitter()->GetNode());
	_isHeld = isUntilItStops;
}

void ShotBase::UnParent() {
	GetNode().SetParent(_globals->GetNode());
}

bool ShotBase::IsHoming() const {
	return static_cast<bool>(TowardsTarget);
}

CombatEntity &ShotBase::Owner() const {
	return *_skill->Owner;
}

FireBase *ShotBase::Emitter() const {
	return _firingScript.Get();
}

NewBulletGroup *ShotBase::BulletGroup() const {
	return _firingScript ? &_firingScript->Group() : nullptr;
}

// Its end

// It hangs on an emitter, and whoever carries that has left the field.
void ShotBase::OnDisabled() {
	// The end is tested first because a shot that was never launched, or has forgotten its last
	// life, has no skill to look into.
	if (!_hasEnded && _skill->Owner)
		RePoolOrDestroy();
}

void ShotBase::RePoolOrDestroy() {
	// The flag is raised before anything else, so a hook or skill that ends the shot again from in
	// here changes nothing.
	if (std::exchange(_hasEnded, true))
		return;
	// The kind's hook and the report come before parking, while the shot is still in its place.
	// The skill is not dropped here, since the caller may be in the middle of a hit; Forget does
	// that.
	OnEnding();
	Finished();
	_globals->OnShotEnded(*this);
	_globals->Park(GetNode());
	if (GlobalShotBank &bank = _globals->Bank(); PoolBank && bank.HasRoom())
		bank.AddToPool(*this);
	else if (!Emitter() || !Emitter()->TakeBack(*this))
		GetNode().Destroy();
}

void ShotBase::EndWithoutTarget() {
	engine::LogWarning("The shot {} of skill {} has no target", _templateName, _skill->ID);
	RePoolOrDestroy();
}

void ShotBase::Finished() {
	const Vec2 position = Position();
	// A kind may report earlier than its end, and the skill still hears of it once.
	if (!std::exchange(_isEndReported, true))
		_skill->OnShootFinished({&position, 1});
}

void ShotBase::Forget() {
	_skill.reset();
	TowardsTarget = TowardsTargetAlways = nullptr;
	_catapultEntityList.clear();
}

}
