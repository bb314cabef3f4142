// Where lines end. What draws a text and what puts a caret into it have to agree on that.
#pragma once

#include <algorithm>
#include <array>
#include <cstddef>
#include <utility>

namespace engine {

constexpr char32_t LineBreak = '\n', Image = 0xFFFC;

bool CanBreakBetween(char32_t before, char32_t after);

// A number and its unit don't part, nor a name and its numeral: "8 s", "3 × 3", "Ember II". `next` is what follows the
// space between them.
bool SticksTo(char32_t before, const std::array<char32_t, 3> &next);

template <class Pieces> bool CanBreakAt(const Pieces &pieces, size_t i) {
	const auto character = [&](size_t at) { return at < pieces.size() ? pieces[at].character : U'\0'; };
	if (!CanBreakBetween(pieces[i - 1].character, pieces[i].character))
		return false;
	return i < 2 || pieces[i - 1].character != ' ' ||
		   !SticksTo(pieces[i - 2].character, {character(i), character(i + 1), character(i + 2)});
}

// Calls `addLine(first, end)` for each line of `pieces`, which have a `character` and an `advance`; a LineBreak belongs
// to none. A width of 0 breaks lines only where the text does. True when a word was longer than the width.
template <class Pieces, class AddLine> bool BreakIntoLines(const Pieces &pieces, float width, AddLine addLine) {
	constexpr float rounding = 0.01f;
	bool breaksWords = false;
	size_t first = 0, lastBreak = 0;
	float x = 0;
	for (size_t i = 0; i < pieces.size(); ++i) {
		const auto &piece = pieces[i];
		if (piece.character == LineBreak) {
			addLine(first, i);
			first = lastBreak = i + 1;
			x = 0;
			continue;
		}
		if (i > first && CanBreakAt(pieces, i))
			lastBreak = i;
		if (width > 0 && x + piece.advance > width + rounding && i > first && piece.character != ' ') {
			const size_t end = lastBreak > first ? lastBreak : i;
			breaksWords = breaksWords || end != lastBreak;
			addLine(first, end);
			first = lastBreak = end;
			x = 0;
			for (size_t k = first; k < i; ++k)
				x += pieces[k].advance;
		}
		x += piece.advance;
	}
	addLine(first, pieces.size());
	return breaksWords;
}

// A last line so short that its word seems forgotten.
template <class Pieces> bool LeavesAWordAlone(const Pieces &pieces, float width) {
	constexpr float shortest = 0.2f;
	float last = 0;
	int lines = 0;
	BreakIntoLines(pieces, width, [&](size_t first, size_t end) {
		++lines;
		last = 0;
		for (size_t i = first; i < end; ++i)
			last += pieces[i].advance;
	});
	return lines > 1 && last < width * shortest;
}

// The least width in which a paragraph takes no more lines than in `width`.
template <class Pieces> float BalancedWidth(const Pieces &pieces, float width) {
	const auto measure = [&](float room) {
		int lines = 0;
		const bool breaksWords = BreakIntoLines(pieces, room, [&](size_t, size_t) { ++lines; });
		return std::pair(breaksWords, lines);
	};
	const auto wanted = measure(width);
	if (wanted.second < 2)
		return width;
	constexpr int halvings = 7;
	float tooNarrow = width / 2;
	for (int i = 0; i < halvings; ++i)
		(measure((tooNarrow + width) / 2) <= wanted ? width : tooNarrow) = (tooNarrow + width) / 2;
	return width;
}

// Just narrow enough that the last line isn't a word alone, where that takes no more lines.
template <class Pieces> float WidthWithoutLoneWord(const Pieces &pieces, float width) {
	if (!LeavesAWordAlone(pieces, width))
		return width;
	const float step = width / 25, least = BalancedWidth(pieces, width);
	while (width > least && LeavesAWordAlone(pieces, width))
		width = std::max(width - step, least);
	return width;
}

}
