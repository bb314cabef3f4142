#include "engine/core/palette.h"

#include <fmt/format.h>

namespace engine {

void Palette::Load(const TextLine &file) {
	for (const TextLine &line : file.children) {
		if (const auto color = ParseColor(line.Word(1)))
			_colors[line.Word(0)] = *color;
		else
			line.Complain("expected a name and a colour such as #FFB638");
	}
}

std::optional<Color> Palette::Find(std::string_view text) const {
	const size_t slash = text.find('/');
	const std::string_view name = text.substr(0, slash);
	std::optional<Color> color = ParseColor(name);
	if (!color) {
		const auto found = _colors.find(std::string(name));
		if (found == _colors.end())
			return std::nullopt;
		color = found->second;
	}
	if (slash == std::string_view::npos)
		return color;
	const auto alpha = ParseNumber(text.substr(slash + 1));
	return alpha ? std::optional(color->WithAlpha(*alpha)) : std::nullopt;
}

Color Palette::Get(const TextLine &line, std::string_view key, Color otherwise) const {
	const std::string *value = line.Find(key);
	if (!value)
		return otherwise;
	if (const auto color = Find(*value))
		return *color;
	line.Complain(fmt::format("there is no colour {}", *value));
	return otherwise;
}

}
