#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/graphics/canvas.h"

namespace engine {

enum class Align { Start, Middle, End };

struct TextStyle {
	float size = 36;
	Color color;
	Color outlineColor = Color::FromHex(0x17112E);
	float outline = 0;
	float lineGap = 0;
	Align align = Align::Start;
	bool hasMarkup = true;
	bool fillsLines = false; // though the last word may then stand alone
	bool operator==(const TextStyle &) const = default;
};

// A text broken into lines, with marked-up colours, sizes and little pictures:
//
//	[color=#db0000]red[/color] [color=#fff,#888]from white above to grey below[/color] [size=48]large[/size]<br>
//	<img src="ui://Common/icon-gold" width="100%" height="100%"/>
//
// Percentages are of the line's height. A picture keeps its shape and takes no more room than it fills. Unclosed and
// unknown tags do no harm. "&lt;", "&#91;" and "&amp;" stand for the characters that would begin a tag.
class TextBlock {
public:
	// Lays the text out. A width of 0 breaks lines only where the text does.
	void Set(std::string_view text, const TextStyle &style, float width, Font &font, Pictures &pictures);

	Vec2 Size() const { return _size; }
	int LineCount() const { return static_cast<int>(_lines.size()); }
	bool BreaksWords() const { return _breaksWords; } // a word was longer than the width
	// Draws into `area`, whose width may be larger than the text: lines are aligned within it.
	void Draw(Canvas &canvas, const Rect &area, const DrawState &state) const;

	// The text as a reader sees it, without mark-up.
	static std::string WithoutMarkup(std::string_view text);
	// What a player wrote, made fit to stand within a marked-up text: it is shown letter by letter.
	static std::string Escaped(std::string_view text);

private:
	struct Piece {
		char32_t character;
		const Picture *picture; // an image stands in place of a character
		float x, advance, size, height;
		Color top, bottom;
	};
	struct Line {
		size_t first, end; // pieces
		float width, y, baseline;
	};

	void BreakParagraphs(float width, const std::function<void(size_t first, size_t end)> &addLine);

	std::vector<Piece> _pieces;
	std::vector<Line> _lines;
	TextStyle _style;
	Vec2 _size{};
	bool _breaksWords = false;
};

}
