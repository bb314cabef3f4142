// Which scene runs, finding nodes in it, and the way from its places to those of the windows and back.
#pragma once

#include <span>
#include <string_view>

#include "engine/core/geometry.h"
#include "engine/world/node.h"

namespace engine::ui {
class Element;
}

namespace Main::CommonDefine {
enum class ESceneType { Other = 0, City = 1, Battle = 2 };
}

namespace Main::CommonTools {

CommonDefine::ESceneType GetCurScene();
bool IsSBEditorScene(); // the sandbox, in which shots fly without a battle

// By name or path, right below the parent if it is there, otherwise below each child in turn.
engine::Node *FindChild(engine::Node &parent, std::string_view name);
template <class T> T *FindChild(engine::Node &parent, std::string_view name) {
	engine::Node *child = FindChild(parent, name);
	return child ? child->Get<T>() : nullptr;
}

// The pointer and the windows share the root's units. Between two scenes there is no camera, and all is at (0, 0).
engine::Vec2 WorldPosToUIScreenPos(engine::Vec2 worldPos);
engine::Vec2 UI2WorldPos(engine::Vec2 rootPos);
engine::Vec2 UI2WorldPos(const engine::ui::Element &element);	   // of its pivot
engine::Vec2 GetGObjCenterTop(const engine::ui::Element &element); // in the root

// Asleep: the game calls none of these.

// The box that these nodes' places span in the world, from its lower left corner.
engine::Rect GetTransList_CenterForPosition(std::span<const engine::Node *const> nodes);

}

namespace Main::SimTools {

// The nearest place to which the city's camera may go at its present zoom.
engine::Vec2 OnCheckCameraEdge(engine::Vec2 wanted);

}
