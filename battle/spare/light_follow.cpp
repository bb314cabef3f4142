/*
 * Reads the pointer in world coordinates, or the origin without a main camera; a caller must pass
 * that to SetPosition to move the node.
 */
#include "battle/spare/light_follow.h"

#include "engine/app/engine.h"
#include "engine/world/camera.h"
#include "engine/world/node.h"

using engine::Vec2;

namespace DOvid {

Vec2 LightFollow::GetMousePosition() const {
	const engine::Camera *camera = GetEngine().MainCamera();
	return camera ? camera->ToWorld(GetEngine().input.Pointer()) : Vec2{0, 0};
}

void LightFollow::SetPosition(Vec2 position) {
	GetNode().SetWorldPosition(position);
}

}
