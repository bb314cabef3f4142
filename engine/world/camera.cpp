#include "engine/world/camera.h"

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/node.h"

namespace engine {

void Camera::Load(const TextLine &line) { halfHeight = line.Number("half-height", halfHeight); }

Affine Camera::WorldToScreen() const {
	const Vec2 size = GetEngine().screen.RootSize();
	const float scale = size.y / 2 / halfHeight;
	const Vec2 eye = GetNode().WorldPosition();
	return Affine::Move(size / 2.0f) * Affine::Scale(scale, -scale) * Affine::Move(-eye);
}

Rect Camera::Seen() const {
	const Vec2 size = GetEngine().screen.RootSize();
	const Vec2 eye = GetNode().WorldPosition();
	const float halfWidth = halfHeight * size.x / size.y;
	return {eye.x - halfWidth, eye.y - halfHeight, 2 * halfWidth, 2 * halfHeight};
}

}
