/*
 * Turns presses, moves and releases into a line between two floor cells. A press on a cell stores
 * it as the start, moves light its Circle and stretch the line to the cell under the pointer, and
 * EndDrag hides both and forgets the start. The range disc is separate: ShowSkillDisObj puts it up
 * and the next press takes it down. The handlers are registered in EnterBattle and removed in
 * ExitBattle, so the two calls belong in pairs.
 */
#include "battle/spare/input_manager.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "account/developer/gm_tools.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/combat_entity.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "data/event_ids.h"
#include "engine/physics/collider.h"
#include "engine/world/sprite.h"
#include "framework/va_dozavu.h"
#include "player/tools/effect_tools.h"

using namespace Main;
using engine::Node;
using JXLite::VadoZavu;

namespace DOvid {
namespace {

void Show(Node *node, bool isShown) {
	if (node)
		node->SetActive(isShown);
}

}

void InputManager::EnterBattle() {
	if (engine::Camera *camera = _battle.GetEngine().MainCamera())
		_inputController.emplace(*camera);
	_dragFloorObj = nullptr;
	// Both markers are made only when there is none yet, so entering again reuses them.
	if (!_dragLineObj)
		_dragLineObj = MakeHidden("MapBg/FloorMove");
	if (!_skillDisObj)
		_skillDisObj = MakeHidden("MapBg/SkillPrefab");
	VadoZavu::EventMgr().AddListener(EventConfig::UpEvent, *this, &InputManager::OnUp);
	VadoZavu::EventMgr().AddListener(EventConfig::DownEvent, *this, &InputManager::OnDown);
	VadoZavu::EventMgr().AddListener(EventConfig::MoveEvent, *this, &InputManager::OnMove);
	VadoZavu::EventMgr().AddListener(EventConfig::MultFingers, *this, &InputManager::EndDrag);
}

void InputManager::OnUpdate() {
	if (_inputController)
		_inputController->Update();
}

void InputManager::ExitBattle() {
	VadoZavu::EventMgr().RemoveListener(EventConfig::UpEvent, *this, &InputManager::OnUp);
	VadoZavu::EventMgr().RemoveListener(EventConfig::DownEvent, *this, &InputManager::OnDown);
	VadoZavu::EventMgr().RemoveListener(EventConfig::MoveEvent, *this, &InputManager::OnMove);
	VadoZavu::EventMgr().RemoveListener(EventConfig::MultFingers, *this, &InputManager::EndDrag);
}

void InputManager::ShowSkillDisObj(Vec2 wPos, const CombatEntity &hero) {
	if (!_skillDisObj)
		return;
	_skillDisObj->SetWorldPosition(wPos);
	_skillDisObj->SetActive(true);
	// The range is a radius and the size a full width, so a range of 3 gives a disc of 6 by 6.
	if (auto *disc = _skillDisObj->GetBelow<engine::Sprite>())
		disc->size = Vec2(2 * hero.GetSkillComponent().GetMaxAttackRange());
}

void InputManager::SetCircleShow(Node &cell, bool isShown) {
	Show(cell.Child("Circle"), isShown);
}

void InputManager::OnDown(const Struct::DownEvent *down) {
	Show(_skillDisObj.Get(), false);
	// Kept until the next press: a touch that began on the interface is then ignored by OnMove and
	// OnUp as well, even if it slides onto the floor.
	_isTouchDownUI = _battle.GetEngine().ui.IsPointerOverUi();
	if (Node *cell = down && !_isTouchDownUI ? FloorAt(down->WPos) : nullptr)
		_dragFloorObj = cell;
}

void InputManager::OnMove(const Struct::MoveEvent *move) {
	if (!move || !GMTools::Ins().CombatCanDrag || _isTouchDownUI || !_dragFloorObj)
		return;
	SetCircleShow(*_dragFloorObj, true);
	Node *cell = FloorAt(move->NewWPos);
	// Back on the starting cell there is nothing to connect, so the line goes. Off the floor it
	// stays as last drawn.
	if (cell == _dragFloorObj.Get())
		Show(_dragLineObj.Get(), false);
	else if (cell)
		DrawLineTo(*cell);
}

void InputManager::OnUp(const Struct::UpEvent *up) {
	if (up && !_isTouchDownUI && up->State != Struct::MouseUpType::OnNone)
		EndDrag();
}

// Also called directly when several fingers touch, so it has to cope with no drag being under way.
void InputManager::EndDrag() {
	Show(_dragLineObj.Get(), false);
	if (_dragFloorObj)
		SetCircleShow(*_dragFloorObj, false);
	_dragFloorObj = nullptr;
}

void InputManager::DrawLineTo(Node &cell) {
	if (!_dragLineObj)
		return;
	// Relies on OnMove having checked that a drag has a start.
	const Vec2 way = cell.WorldPosition() - _dragFloorObj->WorldPosition();
	_dragLineObj->SetWorldPosition(_dragFloorObj->WorldPosition());
	// The arctangent gives -180 to 180 degrees, which this brings into 0 to 360: straight down is
	// -90, so 270.
	_dragLineObj->SetLocalRotation(std::fmod(glm::degrees(std::atan2(way.y, way.x)) + 360, 360.0f));
	_dragLineObj->SetActive(true);
	if (auto *line = _dragLineObj->GetBelow<engine::Sprite>())
		line->size.x = glm::length(way);
}

Node *InputManager::FloorAt(Vec2 wPos) const {
	for (engine::Collider *collider : _battle.GetEngine().physics.FindAt(wPos))
		if (collider->GetNode().tag == FloorTag)
			return &collider->GetNode();
	return nullptr;
}

Node *InputManager::MakeHidden(std::string_view name) const {
	Node *node = _battle.Assets().Instantiate(CommonTools::BattlePrefabPath(name), _battle.GetEngine().world.Root());
	Show(node, false);
	return node;
}

}
