/*
 * Answers questions about the running scene and converts between world and UI places. The
 * conversions and the camera's limits all go through SceneCamera, which prefers the scene's own
 * camera and falls back to the engine's. Either may be absent, so each caller handles null itself.
 */
#include "player/tools/world_tools.h"

#include <algorithm>
#include <cmath>

#include <glm/common.hpp>

#include "data/game_config.h"
#include "engine/app/engine.h"
#include "engine/world/camera.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"

using namespace JXLite;
using engine::Vec2;

namespace Main {
namespace {

const engine::Camera *SceneCamera() {
	const BaseScene *scene = VadoZavu::SceneMgr().CurScene();
	return scene && scene->MainCamera() ? scene->MainCamera() : Game::Current().engine.MainCamera();
}

}

CommonDefine::ESceneType CommonTools::GetCurScene() {
	using enum CommonDefine::ESceneType;
	const BaseScene *scene = VadoZavu::SceneMgr().CurScene();
	// The sandbox is tested before the scene's type, as it would otherwise count as a battle or
	// the city.
	return !scene || IsSBEditorScene() ? Other : scene->Type() == SceneType::DOvid ? Battle : City;
}

bool CommonTools::IsSBEditorScene() {
	const BaseScene *scene = VadoZavu::SceneMgr().CurScene();
	return scene && scene->Name() == "SandBox";
}

engine::Node *CommonTools::FindChild(engine::Node &parent, std::string_view name) {
	// A direct child wins over a deeper node of the same name. After that the search is
	// depth-first: the first child's whole subtree comes before the second child.
	if (engine::Node *found = parent.Child(name))
		return found;
	for (const auto &child : parent.Children())
		if (engine::Node *found = FindChild(*child, name))
			return found;
	return nullptr;
}

engine::Rect CommonTools::GetTransList_CenterForPosition(std::span<const engine::Node *const> nodes) {
	if (nodes.empty())
		return {};
	// Starts from a real node, not from zero, which would draw the origin into the box. (1, 2) and
	// (4, 0) give a corner at (1, 0) and a size of 3 by 2.
	Vec2 least = nodes.front()->WorldPosition(), most = least;
	for (const engine::Node *node : nodes) {
		least = glm::min(least, node->WorldPosition());
		most = glm::max(most, node->WorldPosition());
	}
	return {least.x, least.y, most.x - least.x, most.y - least.y};
}

Vec2 CommonTools::WorldPosToUIScreenPos(Vec2 worldPos) {
	const engine::Camera *camera = SceneCamera();
	return camera ? camera->ToScreen(worldPos) : Vec2(0, 0);
}

Vec2 CommonTools::UI2WorldPos(Vec2 rootPos) {
	const engine::Camera *camera = SceneCamera();
	return camera ? camera->ToWorld(rootPos) : Vec2(0, 0);
}

Vec2 CommonTools::UI2WorldPos(const engine::ui::Element &element) {
	// The pivot is a fraction of the size: (0.5, 0.5) on a 100 by 40 element is the local point
	// (50, 20).
	return UI2WorldPos(element.ToRoot(element.pivot * element.Size()));
}

Vec2 CommonTools::GetGObjCenterTop(const engine::ui::Element &element) {
	return element.ToRoot({element.Width() / 2, 0});
}

Vec2 SimTools::OnCheckCameraEdge(Vec2 wanted) {
	using namespace GameConfig::CityScene2;
	const engine::Camera *camera = SceneCamera();
	// 0 at MinSize and 1 at MaxSize. It isn't clamped, so a camera outside these sizes extends the
	// bounds beyond the two given sets.
	const float zoom = ((camera ? camera->halfHeight : DefaultSize) - MinSize) / (MaxSize - MinSize);
	// Blends one side of the two bounds: -10 and -4 at zoom 0.5 give -7.
	const auto edge = [zoom](float Bound::*side) { return std::lerp(MinSizeBound.*side, MaxSizeBound.*side, zoom); };
	// Where the bounds cross, left and bottom win, because max is applied last; std::clamp would
	// be undefined there.
	return {std::max(edge(&Bound::left), std::min(wanted.x, edge(&Bound::right))),
			std::max(edge(&Bound::bottom), std::min(wanted.y, edge(&Bound::top)))};
}

}
