#include "engine/ui/placement.h"

#include <algorithm>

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

bool Placement::Axis::FollowsRoom() const {
	const auto isShare = [](const std::optional<Length> &length) { return length && length->share != 0; };
	return to || middle || isShare(from) || isShare(size);
}

float Placement::Axis::SizeIn(float room) const {
	if (IsStretched())
		return std::max(0.0f, room - from->In(room) - to->In(room));
	return size ? std::max(0.0f, size->In(room)) : 0;
}

float Placement::Axis::PositionIn(float room, float own) const {
	if (from)
		return from->In(room);
	if (to)
		return room - to->In(room) - own;
	return middle ? (room - own) / 2 + middle->In(room) : 0;
}

// What is said last wins: a middle takes the place of sides, a size that of a stretch.
bool Placement::Set(std::string_view key, std::string_view value, bool &isValid) {
	const auto parts = Split(value, ',');
	const auto length = [&](std::string_view text) {
		const auto parsed = Length::Parse(text);
		isValid = isValid && parsed;
		return parsed;
	};
	const auto from = [&](Axis &axis, std::string_view text) { axis.from = length(text), axis.middle.reset(); };
	const auto to = [&](Axis &axis, std::string_view text) { axis.to = length(text), axis.middle.reset(); };
	const auto middle = [&](Axis &axis, std::string_view text) {
		axis.middle = length(text);
		axis.from.reset(), axis.to.reset();
	};
	const auto size = [&](Axis &axis, std::string_view text) {
		axis.size = length(text);
		if (axis.IsStretched())
			axis.to.reset();
	};
	auto &[x, y] = axes;
	if (key == "left")
		from(x, value);
	else if (key == "right")
		to(x, value);
	else if (key == "top")
		from(y, value);
	else if (key == "bottom")
		to(y, value);
	else if (key == "at")
		x.to.reset(), y.to.reset(), from(x, parts[0]), from(y, parts.back());
	else if (key == "middle" && value == "yes")
		middle(x, "0"), middle(y, "0");
	else if (key == "middle")
		middle(x, parts[0]), middle(y, parts.back());
	else if (key == "middle-x")
		middle(x, value);
	else if (key == "middle-y")
		middle(y, value);
	else if (key == "w")
		size(x, value);
	else if (key == "h")
		size(y, value);
	else if (key == "size")
		size(x, parts[0]), size(y, parts.back());
	else if (key == "fill") // "fill" alone, or the distance from all sides
		for (Axis &axis : axes)
			from(axis, value == "yes" ? "0" : value), to(axis, value == "yes" ? "0" : value);
	else
		return false;
	return true;
}

void Placement::SetSize(int axis, float size) {
	Axis &own = axes[axis];
	own.size = Length{0, size};
	own.fits = false;
	if (own.IsStretched())
		own.to.reset();
}

Vec2 Placement::PositionIn(Vec2 room, Vec2 size) const {
	return {axes[0].PositionIn(room.x, size.x), axes[1].PositionIn(room.y, size.y)};
}

}
