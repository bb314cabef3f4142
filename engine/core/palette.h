#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/geometry.h"
#include "engine/core/text_tree.h"

namespace engine {

// The game's colours by name, so that layouts and effects say "amber" and the look can be changed in one place.
class Palette {
public:
	// Lines such as "amber #FFB638".
	void Load(const TextLine &file);

	// "amber", "#FFB638" or either with an opacity behind a slash: "amber/0.5".
	std::optional<Color> Find(std::string_view text) const;

	// The colour that a line gives for `key`. Complains about one that doesn't exist.
	Color Get(const TextLine &line, std::string_view key, Color otherwise = {}) const;

private:
	std::unordered_map<std::string, Color> _colors;
};

}
