#pragma once

#include <optional>
#include <string_view>

namespace engine {

// How a change runs between its start and its end. "In" begins slowly, "Out" ends slowly.
// clang-format off
enum class Ease {
	Linear,
	InSine, OutSine, InOutSine,
	InQuad, OutQuad, InOutQuad,
	InCubic, OutCubic, InOutCubic,
	InQuart, OutQuart, InOutQuart,
	InQuint, OutQuint, InOutQuint,
	InExpo, OutExpo, InOutExpo,
	InCirc, OutCirc, InOutCirc,
	InBack, OutBack, InOutBack,
	InElastic, OutElastic, InOutElastic,
	InBounce, OutBounce, InOutBounce,
};
// clang-format on

// The share of the change that is done after the share `t` of the time.
float Apply(Ease ease, float t);

// "out-back" and the like, as content files write it.
std::optional<Ease> ParseEase(std::string_view name);

}
