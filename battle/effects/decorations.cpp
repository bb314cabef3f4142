/*
 * Small behaviours for nodes of effects and scenes. Where a component has a Load, it reads its
 * settings from a text line; the engine's callbacks, such as OnEnabled, OnStart and OnFrame, then
 * do the work. The components keep no state in common, but several depend on a neighbour, such as
 * a sprite, a collider or particles on the same node.
 */
#include "battle/effects/decorations.h"

#include <algorithm>

#include "battle/battle_events.h"
#include "battle/shots/kinds/shot_retention.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/camera.h"
#include "engine/world/figure.h"
#include "engine/world/particles.h"
#include "engine/world/sprite.h"
#include "framework/va_dozavu.h"
#include "player/sound/sound_manager.h"

using engine::Node;
using engine::Vec2;

namespace DOvid {
namespace {

constexpr float OneCellFigure = 1.94f; // world units
constexpr double FlagRiseSeconds = 0.3;
constexpr float FadeWaitSeconds = 0.5f;
constexpr int FramesBetweenLifts = 600;

}

void SoundCue::Load(const engine::TextLine &line) {
	_name = line.Word(1);
}

void SoundCue::OnEnabled() {
	Main::SoundManager::Ins().PlaySkill(_name);
}

void CameraShake::Load(const engine::TextLine &line) {
	_strength = line.Number("strength", 0.2f);
	_seconds = line.Number("seconds", 0.4f);
}

void CameraShake::OnEnabled() {
	if (engine::Camera *camera = GetEngine().MainCamera())
		camera->Shake(_strength, _seconds);
}

void FigureFit::OnEnabled() {
	// Searched anew at each switching on, from the parent down, so an effect that has moved to
	// another fighter fits the new one.
	_figure = GetNode().Parent()->GetBelow<engine::Figure>();
	if (!_figure)
		return;
	// Only the width counts: a figure 3.88 wide gives a scale of 2.
	GetNode().SetLocalScale(_figure->size.x / OneCellFigure);
	LieOverFigure();
}

void FigureFit::LieOverFigure() {
	if (!_figure)
		return;
	// The way from pivot to centre, with the pivot's y counted from the top. A figure of 2 by 4
	// with its pivot at (0.5, 1), its feet, gives (0, 2).
	const Vec2 middle = _figure->size * Vec2(0.5f - _figure->pivot.x, _figure->pivot.y - 0.5f);
	GetNode().SetWorldPosition(_figure->GetNode().WorldTransform() * middle);
}

void StreetPicture::OnCreated() {
	JXLite::VadoZavu::StrEventMgr().AddEvent(BattleEntityEvent::MapLoadFinish, *this, &StreetPicture::MapLoadFinish);
}

void StreetPicture::MapLoadFinish(const JXLite::Args &args) {
	auto *sprite = GetNode().Get<engine::Sprite>();
	// Needs a sprite that already has a picture, whose name is the stem. If the numbered picture
	// doesn't exist, the sprite keeps the one it has.
	const std::string name = fmt::format("{}-{}", sprite->GetPicture()->name, args.Get(0, 0));
	if (GetEngine().pictures.Has(name))
		sprite->SetPicture(name);
}

void Rotate::Load(const engine::TextLine &line) {
	rotationSpeed = line.Number("speed", rotationSpeed);
}

void Rotate::OnFrame() {
	GetNode().SetLocalRotation(GetNode().LocalRotation() + rotationSpeed * GetEngine().clock.Delta());
}

void FlagEffect::OnStart() {
	Node &flag = GetNode();
	// Reads the width afresh at each step and changes only the height. BackOut carries it a little
	// past 1 before it settles.
	const auto raise = [&flag](float height) { flag.SetLocalScale({flag.LocalScale().x, height}); };
	GetEngine().tweens.Change(flag, flag.LocalScale().y, 1.0f, FlagRiseSeconds, raise,
							  {.ease = engine::EaseType::BackOut});
}

void ParticalColliderTool::Load(const engine::TextLine &line) {
	Interval = line.Number("interval", Interval);
}

void ParticalColliderTool::OnStart() {
	// Has to be read before the first resize: later radii are multiples of this one, not of the
	// one before.
	if (const auto *collider = GetNode().Get<engine::CircleCollider>())
		_initRadius = collider->Radius();
	// Overrides the loaded interval with half the zone's own, so a zone that triggers every 0.5 s
	// is resized every 0.25 s.
	if (const auto *zone = GetNode().Get<ShotRetention>())
		Interval = zone->TriggerInterval / 2;
}

void ParticalColliderTool::OnFixedStep() {
	// The timer starts at 1, so the first step already resizes for any interval up to a second.
	_timer += float{engine::Clock::FixedStep};
	if (_timer < Interval)
		return;
	_timer = 0;
	const auto *particles = GetNode().Get<engine::Particles>();
	if (auto *collider = GetNode().Get<engine::CircleCollider>(); collider && particles)
		collider->SetRadius(particles->SizeNow() * _initRadius);
}

void SkeletonAlphaComponent::SetWaitTime(bool isTrigger, float targetAlpha, float valuePerFrame) {
	_isTrigger = isTrigger;
	_targetAlpha = targetAlpha;
	_valuePerFrame = valuePerFrame;
}

void SkeletonAlphaComponent::OnFrame() {
	if (!_isTrigger || _currAlpha >= _targetAlpha)
		return;
	_curTime += GetEngine().clock.Delta();
	// The wait is in seconds, but the fade goes by frames: steps of 0.01 take about 100 frames to
	// full opacity, whatever the frame rate.
	if (_curTime >= FadeWaitSeconds)
		SetAlpha(std::min(_currAlpha + _valuePerFrame, 1.0f));
}

void SkeletonAlphaComponent::SetAlpha(float alpha) {
	_currAlpha = alpha;
	if (auto *figure = GetNode().Get<engine::Figure>())
		figure->tint.a = alpha;
	GetNode().Each([alpha](Node &node) {
		if (auto *sprite = node.Get<engine::Sprite>())
			sprite->tint.a = alpha;
	});
}

void EffectFllowHelper::SetFllow(Node *target) {
	_fllowTarget = target;
	// Moves the node before it is switched on, so that it doesn't show up at its old place first.
	OnLateFrame();
	GetNode().SetActive(target != nullptr);
}

void EffectFllowHelper::Replay() {
	if (auto *particles = GetNode().Get<engine::Particles>())
		particles->Play();
}

void EffectFllowHelper::OnLateFrame() {
	if (_fllowTarget)
		GetNode().SetWorldPosition(_fllowTarget->WorldPosition());
}

void BackgroundScroller::OnStart() {
	// The first sprite's height stands for all strips, so they have to be equally tall.
	if (const auto *first = GetNode().GetBelow<engine::Sprite>())
		_backgroundHeight = first->Bounds().h;
}

void BackgroundScroller::OnFrame() {
	_updateCount = (_updateCount + 1) % FramesBetweenLifts;
	if (_updateCount == 0)
		LiftSunkenStrips();
}

void BackgroundScroller::LiftSunkenStrips() {
	const engine::Camera *camera = GetEngine().MainCamera();
	if (!camera)
		return;
	const float top = camera->Seen().y + camera->Seen().h;
	const auto &strips = GetNode().Children();
	const auto heightOf = [](const auto &strip) { return strip->WorldPosition().y; };
	// A strip is lifted once its upper edge is more than one strip height below the top of the
	// view. With height 10 and top 20, a centre at 4 goes up and one at 6 stays.
	for (const auto &strip : strips)
		if (heightOf(strip) + _backgroundHeight / 2 < top - _backgroundHeight) {
			// Looked up again for each strip, so that two lifted in one pass stack up instead of
			// landing on the same place.
			const Node &highest = **std::ranges::max_element(strips, {}, heightOf);
			strip->SetWorldPosition(highest.WorldPosition() + Vec2(0, _backgroundHeight));
		}
}

void BackgroundScroller::ArrangeBackgrounds() {
	float y = 0;
	// The exchange hands out the current y and moves it on: height 10 gives 0, 10, 20. Before
	// OnStart has measured the height, all would land at 0.
	for (const auto &strip : GetNode().Children())
		strip->SetWorldPosition({0, std::exchange(y, y + _backgroundHeight)});
}

}
