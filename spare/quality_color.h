/*
 * Gives the hex colour for a quality number, usable at compile time; numbers without a case of
 * their own come out white.
 */
#pragma once

#include <string_view>

// The colours in which qualities are written.
namespace Main::QualityColor {

constexpr std::string_view White = "#FFFFFF";
constexpr std::string_view Green = "#67c267";
constexpr std::string_view Blue = "#15aaff";
constexpr std::string_view Purple = "#9228ff";
constexpr std::string_view Gold = "#ffab33";
constexpr std::string_view Red = "#ff0c0c";
constexpr std::string_view Green2 = "#00ff9e";

constexpr std::string_view GetColor(int quality) {
	switch (quality) {
		case 2: return Blue;
		case 3: return Purple;
		case 4: return Gold;
		case 5: return Red;
		default: return White;
	}
}

// Battles count one quality more.
constexpr std::string_view GetColorInBattle(int quality) {
	// Battle quality 3 becomes 2, Blue, and 6 becomes 5, Red; 1 becomes 0 and so White.
	return quality == 2 ? Green2 : GetColor(quality - 1);
}

}
