#include "engine/ui/placement.h"

#include "engine/core/text_tree.h"

namespace engine::ui {

std::optional<Length> Length::Parse(std::string_view text) {
	Length length;
	const size_t percent = text.find('%');
	if (percent != text.npos) {
		const auto share = ParseNumber(text.substr(0, percent));
		if (!share)
			return std::nullopt;
		length.share = *share / 100;
		text.remove_prefix(percent + 1);
		if (text.empty())
			return length;
	}
	const auto units = ParseNumber(text);
	if (!units)
		return std::nullopt;
	length.units = *units;
	return length;
}

bool Placement::Set(std::string_view key, std::string_view value, bool &isValid) {
	const auto set = [&](std::optional<Length> &length, std::string_view text) {
		length = Length::Parse(text);
		isValid = isValid && length;
	};
	const auto setPair = [&](std::optional<Length> &first, std::optional<Length> &second) {
		const auto parts = Split(value, ',');
		set(first, parts[0]);
		set(second, parts.back());
	};
	if (key == "left")
		set(left, value);
	else if (key == "right")
		set(right, value);
	else if (key == "top")
		set(top, value);
	else if (key == "bottom")
		set(bottom, value);
	else if (key == "middle")
		setPair(middleX, middleY);
	else if (key == "middle-x")
		set(middleX, value);
	else if (key == "middle-y")
		set(middleY, value);
	else if (key == "w")
		set(width, value);
	else if (key == "h")
		set(height, value);
	else if (key == "size")
		setPair(width, height);
	else if (key == "at")
		setPair(left, top);
	else if (key == "fill") { // "fill" alone, or the distance from all sides
		const Length inset = Length::Parse(value).value_or(Length{});
		left = right = top = bottom = inset;
	} else
		return false;
	return true;
}

Vec2 Placement::SizeIn(Vec2 parent, Vec2 natural) const {
	const auto along = [](const auto &from, const auto &to, const auto &own, float whole, float otherwise) {
		if (from && to)
			return whole - from->In(whole) - to->In(whole);
		return own ? own->In(whole) : otherwise;
	};
	return {along(left, right, width, parent.x, natural.x), along(top, bottom, height, parent.y, natural.y)};
}

Vec2 Placement::PositionIn(Vec2 parent, Vec2 size) const {
	const auto along = [](const auto &from, const auto &to, const auto &middle, float whole, float own) {
		if (from)
			return from->In(whole);
		if (to)
			return whole - to->In(whole) - own;
		return middle ? (whole - own) / 2 + middle->In(whole) : 0.0f;
	};
	return {along(left, right, middleX, parent.x, size.x), along(top, bottom, middleY, parent.y, size.y)};
}

}
