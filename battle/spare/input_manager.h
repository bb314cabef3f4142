#pragma once

#include <memory>
#include <optional>

#include "battle/base_manager.h"
#include "battle/battle_config.h"
#include "battle/spare/input_controller.h"
#include "engine/world/camera.h"

namespace engine {
class Node;
}

namespace DOvid {

class BaseBattle;
class CombatEntity;

// Draws a line from one cell of the floor to the one under the finger, and marks how far a hero reaches. No game
// manager has it, and no field has such cells.
class InputManager final : public BaseManager {
public:
	static constexpr std::string_view FloorTag = "BagGridFloor";

	explicit InputManager(BaseBattle &battle) : _battle(battle) {}

	void EnterBattle() override;
	void OnUpdate() override;
	void ExitBattle() override;

	void ShowSkillDisObj(Vec2 wPos, const CombatEntity &hero);
	static void SetCircleShow(engine::Node &cell, bool isShown);

private:
	void OnDown(const Main::Struct::DownEvent *down);
	void OnMove(const Main::Struct::MoveEvent *move);
	void OnUp(const Main::Struct::UpEvent *up);
	void EndDrag();
	void DrawLineTo(engine::Node &cell);
	engine::Node *FloorAt(Vec2 wPos) const;
	engine::Node *MakeHidden(std::string_view name) const;

	BaseBattle &_battle;
	std::optional<Main::InputController> _inputController;
	engine::Ref<engine::Node> _dragLineObj, _skillDisObj;
	engine::Ref<engine::Node> _dragFloorObj; // where the drag began
	bool _isTouchDownUI = false;
};

}
