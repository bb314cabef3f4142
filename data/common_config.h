#pragma once

#include "data/system_define.h"

#include <boost/describe/enum.hpp>

#include <string_view>

namespace Main {

// The switches of one run of the game, next to the names and times that belong to no feature. Starting up sets the
// first three from the boot settings; battles choose the window that the city reopens.
struct CommonConfig {
	bool isGuide = true;
	int InitLanguage = -1; // none: the system's language counts
	bool GMOrderEnable = true;
	SystemDefine::OpenSimState OpenSimState = SystemDefine::OpenSimState::Default;

	struct SceneConfig {
		static constexpr std::string_view SimSceneName = "Main";
		static constexpr std::string_view CombatSceneName = "DOvid";
	};
	struct Input {
		static constexpr float LongPressTime = 0.3f; // seconds
	};
	struct ActiveDefine {
		static constexpr std::string_view ActiveBtn = "ActiveBtn";
		enum class ActivePosition { None = 0, Left = 1, Right = 2, RightTop = 3, LeftTop = 99, CenterTop = 100 };
		BOOST_DESCRIBE_NESTED_ENUM(ActivePosition, None, Left, Right, RightTop, LeftTop, CenterTop)
	};
};

}
