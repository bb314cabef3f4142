/*
 * Turns marked-up text into placed characters and pictures, and draws them. Set walks the mark-up
 * into a flat list of pieces whose sizes and colours are already settled, then breaks that list
 * paragraph by paragraph into lines, which hold indexes into it. Draw works from these results
 * alone, so Set has to run first, and again when the text, style or width changes. Removing
 * mark-up uses the same reader as the layout, so both agree on what counts as a tag.
 */
#include "engine/graphics/text_block.h"

#include <algorithm>
#include <optional>
#include <span>

#include "engine/core/recycling.h"
#include "engine/core/text_tree.h"
#include "engine/graphics/line_breaks.h"

namespace engine {
namespace {

constexpr float LargestSize = 400; // that mark-up may ask for; a glyph has to fit a page of the atlas

struct Escape {
	std::string_view character, written;
};
// Used both ways: the reader turns the written form into the character, Escaped the character into
// the written form.
constexpr Escape Escapes[] = {{"<", "&lt;"}, {"[", "&#91;"}, {"&", "&amp;"}};

// The value of `name="..."`, `name='...'` or `name=...` within a tag.
std::string_view TagValue(std::string_view tag, std::string_view name) {
	const size_t start = tag.find(std::string(name) + "=");
	if (start == tag.npos)
		return {};
	std::string_view rest = tag.substr(start + name.size() + 1);
	const char quote = rest.empty() ? ' ' : rest[0];
	// Without a closing quote the value runs to the end of the tag. For "100%" the closing quote
	// is at 5, so 4 characters are taken from 1 on.
	if (quote == '"' || quote == '\'')
		return rest.substr(1, std::min(rest.find(quote, 1), rest.size()) - 1);
	// A value with a space or slash in it needs quotes, since either ends it here.
	return rest.substr(0, rest.find_first_of(" />"));
}

// Walks marked-up text and says what stands where.
class MarkupReader {
public:
	struct Look {
		Color top, bottom;
		float size;
	};

	MarkupReader(std::string_view text, const TextStyle &style) : _rest(text), _style(style) {
		// The plain style lies at the bottom and is never closed, so there is always a current
		// look, and one look more than there are kinds.
		_looks.push_back({style.color, style.color, style.size});
	}

	const Look &Current() const { return _looks.back(); }

	// The next tag at the very start of the rest, if there is one; plain text otherwise.
	template <class OnText, class OnImage> void Walk(OnText onText, OnImage onImage) {
		while (!_rest.empty()) {
			if (_style.hasMarkup && (_rest[0] == '[' || _rest[0] == '<') && ReadTag(onText, onImage))
				continue;
			if (_style.hasMarkup && _rest[0] == '&' && ReadEscape(onText))
				continue;
			// The search starts at 1, so a bracket that turned out to be no tag is taken as text
			// and the walk moves on. "a < b" comes out as "a " and "< b".
			const size_t end = _style.hasMarkup ? std::min(_rest.find_first_of("[<&", 1), _rest.size()) : _rest.size();
			onText(_rest.substr(0, end), Current());
			_rest.remove_prefix(end);
		}
	}

private:
	template <class OnText> bool ReadEscape(OnText &onText) {
		for (const auto &[character, written] : Escapes)
			if (_rest.starts_with(written)) {
				onText(character, Current());
				_rest.remove_prefix(written.size());
				return true;
			}
		return false;
	}

	template <class OnText, class OnImage> bool ReadTag(OnText &onText, OnImage &onImage) {
		const char opening = _rest[0];
		const size_t end = _rest.find_first_of(opening == '[' ? "[]" : "<>", 1);
		// Another opening bracket before the closing one makes this one plain text: in "[ [b]" the
		// tag begins at the second.
		if (end == _rest.npos || _rest[end] == opening)
			return false;
		const std::string_view tag = _rest.substr(1, end - 1);
		if (tag.starts_with("color=")) {
			Look look = Current();
			const auto colors = Split(tag.substr(6), ',');
			look.top = ParseColor(colors[0]).value_or(look.top);
			// One colour serves for top and bottom, and an unreadable second one falls back to the
			// first.
			look.bottom = colors.size() > 1 ? ParseColor(colors[1]).value_or(look.top) : look.top;
			Open('c', look);
		} else if (tag.starts_with("size=")) {
			Look look = Current();
			if (const auto size = ParseNumber(tag.substr(5)); size && *size > 0)
				look.size = std::min(*size, LargestSize);
			// Opened even if the number was unreadable, so that the closing tag ends this one and
			// not an outer size.
			Open('s', look);
		} else if (tag == "/color") {
			Close('c');
		} else if (tag == "/size") {
			Close('s');
		} else if (tag == "br" || tag == "br/" || tag == "br /") {
			onText("\n", Current());
		} else if (tag.starts_with("img ")) {
			onImage(tag, Current());
		} else if (tag != "b" && tag != "/b" && tag != "u" && tag != "/u" && tag != "i" && tag != "/i") {
			return false; // no tag at all: a bracket that somebody wrote
		}
		_rest.remove_prefix(end + 1);
		return true;
	}

	void Open(char kind, const Look &look) {
		_kinds.push_back(kind);
		_looks.push_back(look);
	}

	// Closes the last tag of its kind; what was opened since keeps its own change.
	void Close(char kind) {
		// The kind at an index belongs to the look one further up, so the look at this index is
		// the one from before the tag. In [color=red][size=48][/color] the large look gets the
		// first colour back but stays at 48. No later tag is of this kind, so no other change is
		// lost.
		const size_t at = _kinds.rfind(kind);
		if (at == _kinds.npos)
			return;
		const Look &before = _looks[at];
		for (size_t i = at + 2; i < _looks.size(); ++i) {
			if (kind == 'c') {
				_looks[i].top = before.top;
				_looks[i].bottom = before.bottom;
			} else {
				_looks[i].size = before.size;
			}
		}
		_kinds.erase(at, 1);
		_looks.erase(_looks.begin() + static_cast<long>(at) + 1);
	}

	std::string_view _rest;
	const TextStyle &_style;
	RecycledVector<Look> _looks;
	std::string _kinds;
};

float ImageSize(std::string_view value, float natural, float lineHeight) {
	// With a line height of 40, "50%" gives 20. An unreadable percentage counts as 100, an
	// unreadable or absent number as the natural size.
	if (value.ends_with('%'))
		return ParseNumber(value.substr(0, value.size() - 1)).value_or(100) / 100 * lineHeight;
	return ParseNumber(value).value_or(natural);
}

}

void TextBlock::Set(std::string_view text, const TextStyle &style, float width, Font &font, Pictures &pictures) {
	_style = style;
	_pieces.clear();
	_lines.clear();
	_breaksWords = false;
	const float lineHeight = font.Ascent() + font.Descent();

	const auto advance = [&](char32_t c, float size) {
		const float gap = c == ' ' ? _style.outline / 2 : 0; // their outlines close most of it between words
		return c == LineBreak ? 0 : font.Advance(c) * size + gap;
	};

	MarkupReader reader(text, _style);
	reader.Walk(
		[&](std::string_view plain, const MarkupReader::Look &look) {
			// Carriage returns are dropped, so they take no place in a line.
			while (!plain.empty())
				if (const char32_t c = TakeCharacter(plain); c != '\r')
					_pieces.push_back({c, nullptr, 0, advance(c, look.size), look.size, look.size * lineHeight,
									   look.top, look.bottom});
		},
		[&](std::string_view tag, const MarkupReader::Look &look) {
			const std::string_view source = TagValue(tag, "src");
			// Without a slash rfind gives npos, and adding 1 wraps to 0: the whole source is the
			// name.
			const Picture *picture = pictures.Find(source.substr(source.rfind('/') + 1));
			if (!picture)
				picture = &pictures.Missing();
			const float shape = picture->size.x / picture->size.y;
			const float h = ImageSize(TagValue(tag, "height"), look.size, look.size * lineHeight);
			const float w = ImageSize(TagValue(tag, "width"), h * shape, look.size * lineHeight);
			// The picture is fitted into the asked box. One twice as wide as high, in a box of 100
			// by 100, becomes 100 by 50.
			_pieces.push_back(
				{Image, picture, 0, std::min(w, h * shape), look.size, std::min(h, w / shape), look.top, look.bottom});
		});

	const auto addLine = [&](size_t first, size_t end) {
		Line line{first, end, 0, _size.y, 0};
		// Starting from the style's own size gives a line without pieces, or with small text
		// alone, its full height.
		float ascent = _style.size * font.Ascent(), descent = _style.size * font.Descent(), x = 0;
		for (size_t i = first; i < end; ++i) {
			Piece &piece = _pieces[i];
			piece.x = x;
			x += piece.advance;
			if (piece.picture) {
				// A picture too high for the line pushes it apart equally above and below: with 30
				// above the baseline and 10 below, one of 60 makes them 40 and 20.
				const float over = (piece.height - ascent - descent) / 2;
				ascent += std::max(0.0f, over);
				descent += std::max(0.0f, over);
			} else {
				ascent = std::max(ascent, piece.size * font.Ascent());
				descent = std::max(descent, piece.size * font.Descent());
			}
			// Spaces at the end don't count, or they would shift centred and right-aligned lines.
			if (piece.character != ' ')
				line.width = x;
		}
		line.baseline = line.y + ascent;
		// The height so far is where the next line begins, so the gap is part of it.
		_size = {std::max(_size.x, line.width), line.y + ascent + descent + _style.lineGap};
		_lines.push_back(line);
	};

	// Has to come before the breaking, as addLine reads and grows it.
	_size = {};
	if (!_pieces.empty() || text.empty())
		BreakParagraphs(width, addLine);
	_size.y -= _style.lineGap;
}

// Each paragraph for itself: the lines of a centred one are balanced.
void TextBlock::BreakParagraphs(float width, const std::function<void(size_t, size_t)> &addLine) {
	// The step forward skips the line break that ended the last paragraph. A text that ends in one
	// thus has an empty last paragraph.
	for (auto begin = _pieces.begin();; ++begin) {
		const auto end = std::ranges::find(begin, _pieces.end(), LineBreak, &Piece::character);
		const std::span<const Piece> paragraph(begin, end);
		float room = width;
		if (width > 0 && !_style.fillsLines)
			room = _style.align == Align::Middle ? BalancedWidth(paragraph, width)
												 : WidthWithoutLoneWord(paragraph, width);
		// Lines are counted from the paragraph's start, but kept as indexes into all pieces: 0 to
		// 5 in a paragraph that begins at 12 becomes 12 to 17.
		const auto before = static_cast<size_t>(begin - _pieces.begin());
		_breaksWords |=
			BreakIntoLines(paragraph, room, [&](size_t first, size_t last) { addLine(before + first, before + last); });
		begin = end;
		if (end == _pieces.end())
			return;
	}
}

void TextBlock::Draw(Canvas &canvas, const Rect &area, const DrawState &state) const {
	const auto lineStart = [&](const Line &line) {
		const float room = area.w - line.width;
		return area.x + (_style.align == Align::Middle ? room / 2 : _style.align == Align::End ? room : 0);
	};
	const auto eachGlyph = [&](auto draw) {
		for (const Line &line : _lines) {
			const float x = lineStart(line);
			// Spaces take room but draw nothing. Image has to be greater than a space, or pictures
			// would be skipped too.
			for (size_t i = line.first; i < line.end; ++i)
				if (_pieces[i].character > ' ')
					draw(_pieces[i], Vec2(x + _pieces[i].x, area.y + line.baseline));
		}
	};
	// All outlines first: no letter's rim covers its neighbour.
	if (_style.outline > 0)
		eachGlyph([&](const Piece &piece, Vec2 pen) {
			if (!piece.picture)
				canvas.DrawGlyph(piece.character, piece.size, _style.outline, pen, _style.outlineColor,
								 _style.outlineColor, state);
		});
	eachGlyph([&](const Piece &piece, Vec2 pen) {
		if (!piece.picture) {
			canvas.DrawGlyph(piece.character, piece.size, 0, pen, piece.top, piece.bottom, state);
			return;
		}
		// With size 50 the middle is 18 above the baseline, so a picture of height 60 reaches from
		// 48 above it to 12 below.
		const float middle = pen.y - piece.size * 0.36f; // half the height of a capital
		canvas.DrawPicture(*piece.picture, {pen.x, middle - piece.height / 2, piece.advance, piece.height}, state);
	});
}

std::string TextBlock::WithoutMarkup(std::string_view text) {
	std::string plain;
	const TextStyle style;
	// Pictures vanish, while breaks and escapes become characters: "a<br>&lt;b" gives a, a new
	// line and "<b". The reader keeps a reference to the style, which therefore needs a name here.
	MarkupReader(text, style)
		.Walk([&](std::string_view part, const auto &) { plain += part; }, [](auto, const auto &) {});
	return plain;
}

std::string TextBlock::Escaped(std::string_view text) {
	std::string escaped;
	for (const char c : text) {
		// Closing brackets stay as they are, since they begin nothing: "[b]" becomes "&#91;b]".
		// Going byte by byte doesn't harm UTF-8, whose longer characters contain no ASCII bytes.
		const auto escape = std::ranges::find(Escapes, std::string_view(&c, 1), &Escape::character);
		escaped += escape != std::end(Escapes) ? escape->written : std::string_view(&c, 1);
	}
	return escaped;
}

}
