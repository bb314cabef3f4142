#include "battle/balls/ray_line.h"

#include <glm/geometric.hpp>

#include "battle/balls/ball_system.h"
#include "battle/battle_events.h"
#include "battle/drops/drop_item.h"
#include "battle/entities/combat_entity.h"
#include "engine/app/engine.h"
#include "engine/physics/collider.h"
#include "engine/world/line.h"
#include "engine/world/sprite.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/tools/world_tools.h"

using Main::CommonTools::UI2WorldPos;

namespace DOvid {
namespace {

constexpr Vec2 Up{0, 1};
constexpr float NearReach = 10, FarReach = 999; // world units
constexpr float Tremble = 16;					// units of the screen by which a finger moves that means to lie still
constexpr float ArrowRoom = 1.45f;				// with a wall nearer than this the arrow is halved

// Straight up and down again, dots would lie on dots.
bool EndsOnItsWayBack(const std::vector<Vec2> &points) {
	constexpr float dotWidth = 0.3f;
	if (points.size() < 3)
		return false;
	const Vec2 corner = points[points.size() - 2], there = glm::normalize(corner - points[points.size() - 3]);
	const Vec2 back = points.back() - corner;
	return glm::dot(there, back) < 0 && std::abs(there.x * back.y - there.y * back.x) < dotWidth;
}

// Degrees from straight up, against the clock.
float AngleOf(Vec2 direction) {
	return glm::degrees(std::atan2(-direction.x, direction.y));
}

}

void RayLine::Load(const engine::TextLine &line) {
	IsOffsetModel = line.Flag("relative");
	dragSensitivity = line.Number("sensitivity", dragSensitivity);
	longPressDuration = line.Number("long-press", longPressDuration);
	_line = GetNode().GetBelow<engine::Line>(true);
	_arrow = GetNode().Child("Arrow");
	_pointInside = GetNode().Child("PointInside");
	_pointOuter = GetNode().Child("PointOuter");
	if (_line && _arrow && _pointInside && _pointOuter)
		return JXLite::VadoZavu::StrEventMgr().AddEvent(BattleEntityEvent::MapLoadFinish, *this,
														&RayLine::MapLoadFinish);
	line.Complain("an aim line needs a line, an arrow and its two points");
	SetEnabled(false);
}

void RayLine::MapLoadFinish(const JXLite::Args &) {
	engine::World &world = GetNode().GetWorld();
	const engine::Node *left = world.Find("LLimit"), *right = world.Find("RLimit"), *hide = world.Find("HidePoint");
	if (!left || !right || !hide)
		return JXLite::JXLiteLog::LogError("The field lacks the aim's markers LLimit, RLimit and HidePoint");
	_limits = {left->WorldPosition(), right->WorldPosition(), hide->WorldPosition().y};
	SetLine();
}

void RayLine::OnFixedStep() {
	_pointInside->SetLocalRotation(_pointInside->LocalRotation() + 1);
	_pointOuter->SetLocalRotation(_pointOuter->LocalRotation() - 1);
}

void RayLine::OnFrame() {
	if (!_limits || !Launcher)
		return;
	FollowPointer();
	SetLine();
}

void RayLine::SetLineCorlor(const engine::Color &color) {
	_line->tint = color;
	if (auto *sprite = _arrow->GetBelow<engine::Sprite>(true))
		sprite->tint = color;
}

// The pointer

// Event by event, since a quick stroke may begin and end within one frame.
void RayLine::FollowPointer() {
	using Kind = engine::InputEvent::Kind;
	const engine::Input &input = GetEngine().input;
	if (!input.IsDown() && !input.WentUp())
		_press.reset(); // it was let go while nobody aimed
	for (const engine::InputEvent &event : input.Events()) {
		if (event.pointer != 0 || event.kind > Kind::Release)
			continue;
		if (event.kind == Kind::Press)
			BeginPress(event.position);
		else
			Drag(event.position);
		if (event.kind == Kind::Release)
			_press.reset();
	}
	if (!_press)
		return;
	_press->wait -= GetEngine().clock.Delta();
	Drag(_press->now);
}

// On the field it aims and drags at once. On a drop it has to be held first. On a window it also has to be moved to the
// field, though the window may close under it: whoever reads about a ball isn't aiming.
void RayLine::BeginPress(Vec2 pointer) {
	_press = {.begin = pointer, .now = pointer, .isOnWindow = GetEngine().ui.IsPointerOverUi()};
	if (_press->isOnWindow || CheckClickDrop(pointer)) {
		_press->wait = longPressDuration;
		return;
	}
	_lineIsShow = UI2WorldPos(pointer).y > _limits->hideBelow;
	_dragAngle = GetLimitValue(AngleTo(pointer));
}

void RayLine::Drag(Vec2 pointer) {
	if (!_press)
		return;
	const Vec2 before = std::exchange(_press->now, pointer);
	if (_press->isOnWindow && glm::distance(pointer, _press->begin) > Tremble && IsOverField(pointer))
		_press->isOnWindow = false;
	if (_press->wait > 0 || _press->isOnWindow)
		return;
	const float turn = glm::distance(pointer, before) * dragSensitivity;
	_dragAngle = GetLimitValue(IsOffsetModel ? _dragAngle + (pointer.x > before.x ? -turn : turn) : AngleTo(pointer));
}

bool RayLine::IsOverField(Vec2 pointer) const {
	return !GetEngine().ui.UnderPointer() && UI2WorldPos(pointer).y > _limits->left.y;
}

bool RayLine::CheckClickDrop(Vec2 pointer) const {
	return std::ranges::any_of(GetEngine().physics.FindAt(UI2WorldPos(pointer)),
							   [](const engine::Collider *under) { return under->GetNode().tag == DropItem::Tag; });
}

// The side is that of the field's middle, wherever the hero stands.
float RayLine::AngleTo(Vec2 pointer) const {
	constexpr Vec2 farAhead{0, 100};
	const Vec2 goal = UI2WorldPos(pointer), start = Launcher->Position();
	const float angle = std::abs(std::remainder(AngleOf(goal - start) - AngleOf(farAhead - start), 360.f));
	return goal.x > 0 ? -angle : angle;
}

float RayLine::GetLimitValue(float angle) const {
	const auto angleTo = [this](Vec2 marker) { return std::abs(AngleOf(marker - Launcher->Position())); };
	return std::clamp(angle, -angleTo(_limits->left), angleTo(_limits->right));
}

// The picture

void RayLine::SetLine() {
	for (engine::Node *part : {&_line->GetNode(), _arrow, _pointInside, _pointOuter})
		part->SetActive(_lineIsShow);
	if (!_lineIsShow || !Launcher)
		return;
	const Vec2 start = Launcher->Position();
	_direction = engine::Affine::Turn(glm::radians(_dragAngle)) * Up;
	const engine::Hit wall = GetEngine().physics.CastRay(start, _direction, NearReach, BallSystem::Walls);
	if (wall && wall.point.y <= _limits->left.y)
		_direction = glm::normalize((wall.point.x <= start.x ? _limits->left : _limits->right) - start);
	SetArrow();
	SetAuxiliaryLine();
}

void RayLine::SetArrow() {
	const Vec2 start = Launcher->Position();
	if (const engine::Hit hit =
			GetEngine().physics.CastRay(start, _direction, NearReach, BallSystem::WallsAndObstacles))
		_arrow->SetLocalScale(hit.distance <= ArrowRoom ? 0.5f : 1);
	_arrow->SetWorldPosition(start);
	_arrow->SetUp(_direction);
}

// It only mirrors: it knows neither piercing balls nor the nudge that a flat flight gets.
void RayLine::SetAuxiliaryLine() {
	std::vector<Vec2> &points = _line->points;
	points.assign(1, Launcher->Position());
	Vec2 direction = _direction;
	while (std::ssize(points) <= reflectCount) {
		const engine::Hit hit =
			GetEngine().physics.CastRay(points.back(), direction, FarReach, BallSystem::AllInTheWay);
		if (hit)
			points.push_back(hit.point);
		if (!hit || BallSystem::IsMonster(hit) || BallSystem::IsRecycleWall(hit))
			break;
		direction = glm::reflect(direction, hit.normal);
	}
	_pointInside->SetWorldPosition(points.back());
	_pointOuter->SetWorldPosition(points.back());
	if (EndsOnItsWayBack(points))
		points.pop_back();
}

}
