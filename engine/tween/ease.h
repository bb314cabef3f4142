#pragma once

#include <optional>
#include <string_view>

namespace engine {

// How a change runs between its start and its end. "In" begins slowly, "Out" ends slowly.
// clang-format off
enum class EaseType {
	Linear,
	SineIn, SineOut, SineInOut,
	QuadIn, QuadOut, QuadInOut,
	CubicIn, CubicOut, CubicInOut,
	QuartIn, QuartOut, QuartInOut,
	QuintIn, QuintOut, QuintInOut,
	ExpoIn, ExpoOut, ExpoInOut,
	CircIn, CircOut, CircInOut,
	ElasticIn, ElasticOut, ElasticInOut,
	BackIn, BackOut, BackInOut,
	BounceIn, BounceOut, BounceInOut,
};
// clang-format on

// The share of the change that is done after the share `t` of the time.
float Apply(EaseType ease, float t);

// "out-back" and the like, as content files write it.
std::optional<EaseType> ParseEase(std::string_view name);

}
