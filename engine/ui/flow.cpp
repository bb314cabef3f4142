#include "engine/ui/flow.h"

#include <algorithm>

namespace engine::ui {

Vec2 Flow::Arrange(std::span<Item> items, Vec2 room, float start) const {
	const int along = Along(), across = 1 - along;
	float side = IsGrid() ? start : 0;
	Vec2 content{0, 0};
	for (size_t first = 0, end; first < items.size(); first = end) {
		end = LineEnd(items, first, room[along]);
		const std::span<Item> line = items.subspan(first, end - first);
		float length = -gap[along], thickness = 0;
		for (const Item &item : line) {
			length += gap[along] + item.size[along];
			thickness = std::max(thickness, item.size[across]);
		}
		const float lineRoom = IsGrid() ? thickness : std::max(thickness, room[across]);
		const float freeRoom = room[along] - length;
		float place = Before(justify, keepsStart ? std::max(0.0f, freeRoom) : freeRoom) + (IsGrid() ? 0 : start);
		for (Item &item : line) {
			item.place[along] = place;
			item.place[across] = side + Before(align, lineRoom - item.size[across]);
			place += item.size[along] + gap[along];
		}
		content[along] = std::max(content[along], length);
		content[across] += thickness + (first > 0 ? gap[across] : 0);
		side += thickness + gap[across];
	}
	return content;
}

size_t Flow::LineEnd(std::span<const Item> items, size_t first, float room) const {
	if (!IsGrid())
		return items.size();
	if (perLine > 0)
		return std::min(items.size(), first + static_cast<size_t>(perLine));
	constexpr float rounding = 0.5f;
	const int along = Along();
	float length = items[first].size[along];
	size_t end = first + 1;
	while (end < items.size() && (length += gap[along] + items[end].size[along]) <= room + rounding)
		++end;
	return end;
}

}
