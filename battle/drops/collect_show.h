#pragma once

#include <string_view>

#include "engine/world/node.h"
#include "engine/world/sprite.h"
#include "player/tools/effect_tools.h"

namespace DOvid {

// The icon of something that was earned, shown on the field. The campaign shows none: its drops fly themselves.
class CollectShow final : public engine::Component {
public:
	void OnGetPool(std::string_view icon) {
		constexpr float worldPerPixel = 0.005f;
		Main::CommonTools::SetSpriteByUI(GetNode().GetOrAdd<engine::Sprite>(), icon, 1 / worldPerPixel);
		GetNode().SetActive(true);
	}
	void OnReleasePool() { GetNode().SetActive(false); }
	void SetPos(engine::Vec2 position) { GetNode().SetWorldPosition(position); }
};

}
