/*
 * Plays a monster's clips, moves its drawing or its whole node in flights, and times how long a
 * death stays visible. Moments in the clips come back from the figure and reach the entity as a
 * landing or an effect. Flights are tweens that belong to this component, so one call ends them
 * all. Clip calls do nothing while the component is disabled or the template has no figure.
 */
#include "battle/entities/monster/monster_animator_component.h"

#include "battle/effects/effect_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/world/figure.h"

namespace DOvid {
namespace {

constexpr float FlightSeconds = 0.5f;
constexpr int DeathCutMilliseconds = 100; // the end of the clip, in which nothing is left to see
constexpr int BurstEffect = 131;		  // of those who take their time to die
constexpr float TurnDistance = 0.5f;	  // it doesn't turn to what is nearly straight ahead

engine::Node &DrawingOf(engine::Node &monster) {
	engine::Node *drawing = monster.FindBelow("Drawing");
	return drawing ? *drawing : monster.AddChild("Drawing");
}

// A flight writes local positions, so a place in the world is first brought into the frame of the
// node's parent. Under an unscaled parent at (3, 0), the place (5, 2) becomes (2, 2). The node
// must have a parent.
Vec2 InFrameOf(const engine::Node &node, Vec2 place) {
	return node.Parent()->WorldTransform().Inverse() * place;
}

engine::Task<> After(int milliseconds, engine::TimeKind time, MonsterAnimatorComponent::Action action) {
	co_await engine::Milliseconds(milliseconds, time);
	action();
}

}

MonsterAnimatorComponent::MonsterAnimatorComponent(MonsterEntity &monster)
	: ComponentOf(monster), _drawing(DrawingOf(*monster.EntityObj)),
	  _figure(monster.EntityObj->GetBelow<engine::Figure>(true)), _drawingHome(_drawing.LocalPosition()) {
	if (_figure)
		_figure->onMoment.Add(*this, [this](const std::string &moment) {
			if (moment == "land")
				_entity.OnLanded();
			else if (moment == "burst")
				_entity.Battle.Effects().ShowEffect(BurstEffect, _entity.HitPoint() + Astray());
		});
}

void MonsterAnimatorComponent::OnActive() {
	// The last life may have ended in mid-flight, with the drawing away from its home.
	_drawing.SetLocalPosition(_drawingHome);
	ShowTrappings(true);
	// Cleared directly, so that the next SetWalk counts as a change and sets its clip.
	_isWalking = false;
	if (_figure) {
		// SetDie may have left the figure on unscaled time and at the battle's speed.
		_figure->time = engine::TimeKind::Scaled;
		_figure->speed = _figure->tint.a = 1;
		_figure->isFlipped = false;
	}
	PlayBornAnim();
}

// Ice that closes around somebody in the air would hold him there.
void MonsterAnimatorComponent::OnUpdate() {
	if (_figure)
		_figure->isFrozen = _entity.IsFrozen() && !_entity.IsDead() && !IsDroppingIn();
}

void MonsterAnimatorComponent::ShowTrappings(bool isShown) {
	// Children in which no figure is found count as trappings, so the figure itself stays visible.
	for (const auto &child : _drawing.Children())
		if (!child->GetBelow<engine::Figure>(true))
			child->SetActive(isShown);
}

// Clips

void MonsterAnimatorComponent::Play(std::string_view clip) {
	if (Enabled && _figure)
		_figure->PlayOnce(clip);
}

void MonsterAnimatorComponent::SetClip(std::string_view clip, bool isOn) {
	if (Enabled && _figure)
		_figure->SetState(clip, isOn);
}

void MonsterAnimatorComponent::SetWalking(bool isWalking) {
	// Descend asks for this at every physics step; only a change goes on to the clips.
	if (std::exchange(_isWalking, isWalking) == isWalking)
		return;
	SetClip("rush", false);
	SetClip("walk", isWalking);
}

bool MonsterAnimatorComponent::IsDroppingIn() const {
	return _figure && _figure->Current() == "born";
}

void MonsterAnimatorComponent::SetHit() {
	if (!_entity.IsDead() && !IsDroppingIn())
		Play("hit");
}

void MonsterAnimatorComponent::SetDie(Action then, bool isUnscaleTime) {
	const auto time = isUnscaleTime ? engine::TimeKind::Unscaled : engine::TimeKind::Scaled;
	StopFlying();
	ShowTrappings(false);
	SetIdle();
	SetClip("die", true);
	// Frost would hold the die clip at its first picture.
	if (_figure)
		_figure->isFrozen = false;
	// Without a figure that can play, the wait stays 0, so `then` isn't lost.
	int wait = 0;
	if (Enabled && _figure) {
		_figure->time = time;
		// A level stops the battle at the kill that brings it, which shall still be seen. A boss's end can wait.
		if (const float battleSpeed = _entity.Battle.GetEngine().clock.timeScale;
			!_entity.IsBoss() && battleSpeed > 0) {
			// Unscaled time at the battle's present speed looks the same as scaled time: at a
			// scale of 2 the clip runs twice as fast, and it goes on when the scale drops to 0.
			_figure->time = engine::TimeKind::Unscaled;
			_figure->speed = battleSpeed;
		}
		// A clip of 0.75 seconds gives 750 - 100 = 650; one shorter than the cut gives 0. The wait
		// itself runs on the caller's kind of time.
		wait = std::max(0, static_cast<int>(_figure->Duration("die") * 1000) - DeathCutMilliseconds);
	}
	_entity.Start(After(wait, time, std::move(then)));
}

// `then` runs at once, not when the clip ends. A count of 0 plays nothing but still runs it and
// returns the length: 0.5 seconds at speed 2 give 250. Where the guard returns 0, `then` isn't
// called.
int MonsterAnimatorComponent::PlayAttackAnim(int count, std::string_view clip, float speed, const Action &then) {
	if (!Enabled || !_figure || !_figure->Has("attack") || speed <= 0)
		return 0;
	if (count > 0)
		Play(clip);
	if (then)
		then();
	return static_cast<int>(_figure->Duration(clip) / speed * 1000);
}

void MonsterAnimatorComponent::SetAnimPlaySpeed(float speed) {
	if (Enabled && _figure)
		_figure->speed = speed;
}

void MonsterAnimatorComponent::SetAnimatorDir(Vec2 target) {
	// Nearer than this it keeps the side it last faced.
	if (const float aside = target.x - _entity.AnchorPosition().x; _figure && std::abs(aside) >= TurnDistance)
		_figure->isFlipped = aside < 0;
}

// Flights

engine::Completion<> MonsterAnimatorComponent::PlayAttackAnim(AttackType type, Action onArrive, Action onReturn) {
	engine::Completion<> done;
	const HeroEntity *hero = _entity.Battle.Entities().FirstHero();
	// Nobody completes what is returned here, so a caller that awaits it doesn't go on.
	if (!hero || _entity.IsDead())
		return done;
	SetIdle();
	Play("attack");
	const bool stays = type == AttackType::ReturnToOrigin;
	engine::Node &flyer = stays ? _drawing : *_entity.EntityObj;
	Fly(flyer, InFrameOf(flyer, hero->Position())).OnDone([=, this]() mutable {
		if (_entity.Battle.IsFinished())
			return;
		if (onArrive)
			onArrive();
		// The node isn't flown back: `onArrive` settles what becomes of such a monster, by its
		// death or by landing it elsewhere.
		if (!stays)
			return done.Complete();
		Fly(_drawing, _drawingHome).OnDone([=]() mutable {
			if (onReturn)
				onReturn();
			done.Complete();
		});
	});
	return done;
}

void MonsterAnimatorComponent::FlyBackFrom(Vec2 place) {
	// The drawing has moved along with its node. Putting it back at the old place in the world
	// first makes the change of place a visible flight.
	_drawing.SetWorldPosition(place);
	Fly(_drawing, _drawingHome);
}

Vec2 MonsterAnimatorComponent::Astray() const {
	// Zero while the drawing rests at home. Added to a hit point, it puts an effect where the
	// figure is seen.
	return _drawing.WorldPosition() - _drawing.Parent()->WorldTransform() * _drawingHome;
}

engine::Tween MonsterAnimatorComponent::Fly(engine::Node &node, Vec2 to) {
	const auto move = [&node](Vec2 at) { node.SetLocalPosition(at); };
	// The start is wherever the node is now. `node` is held by reference, so it must outlive the
	// flight.
	return _entity.Battle.GetEngine().tweens.Change(*this, node.LocalPosition(), to, FlightSeconds, move,
													{.ease = engine::EaseType::QuintInOut});
}

void MonsterAnimatorComponent::StopFlying() {
	_entity.Battle.GetEngine().tweens.KillAllOf(*this);
}

}
