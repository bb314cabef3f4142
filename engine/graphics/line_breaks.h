// Where lines end. What draws a text and what puts a caret into it have to agree on that.
#pragma once

#include <cstddef>

namespace engine {

constexpr char32_t LineBreak = '\n';

bool CanBreakBetween(char32_t before, char32_t after);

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
		if (i > first && CanBreakBetween(pieces[i - 1].character, piece.character))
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

}
