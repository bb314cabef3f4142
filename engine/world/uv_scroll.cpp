/*
 * Works out the sprite's offset from the clock in each frame instead of adding to it, so the drift
 * doesn't depend on the frame rate.
 */
#include "engine/world/uv_scroll.h"

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/world/sprite.h"

namespace engine {

void UVscroll::Load(const TextLine &line) {
	const Vec2 speed = line.Pair("speed", {scrollSpeedX, scrollSpeedY});
	scrollSpeedX = speed.x;
	scrollSpeedY = speed.y;
}

void UVscroll::OnFrame() {
	const auto time = static_cast<float>(GetEngine().clock.Now(TimeKind::Scaled));
	if (auto *sprite = GetNode().Get<Sprite>())
		sprite->offset = Vec2(scrollSpeedX, scrollSpeedY) * time;
}

}
