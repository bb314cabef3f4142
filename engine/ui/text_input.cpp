/*
 * Keeps the text as code points with a caret and an anchor; typing, pasting and SetText all change
 * it through Insert and Erase. Changes mark the layout stale, and Lay() rebuilds the block, glyphs
 * and lines with the composition put in at the caret, then scrolls the caret into view. Drawing
 * and finding the character at a point call Lay() first, because the places are computed from
 * those glyphs and lines. While focused, Update passes the field's area on to the screen whenever
 * it changes.
 */
#include "engine/ui/text_input.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/app/engine.h"
#include "engine/graphics/line_breaks.h"
#include "engine/input/input.h"
#include "engine/ui/root.h"

namespace engine::ui {
namespace {

constexpr float CaretWidth = 4, BlinkSeconds = 1;
constexpr float FarAway = std::numeric_limits<float>::infinity();

// Characters above 0xFFFF take a surrogate pair in UTF-16.
int Units(char32_t character) {
	return character > 0xFFFF ? 2 : 1;
}

std::string ToUtf8(std::u32string_view text) {
	std::string result;
	for (const char32_t character : text)
		AppendUtf8(result, character);
	return result;
}

}

// The text

std::string TextInput::GetText() const {
	return ToUtf8(_text);
}

void TextInput::SetText(std::string_view text) {
	_text.clear();
	_composition.clear();
	// Insert erases what lies between caret and anchor, so both must leave their old places, which
	// the emptied text no longer has.
	_caret = _anchor = 0;
	Insert(text);
	Refresh();
}

void TextInput::SetPrompt(std::string_view prompt) {
	_prompt = prompt;
	Refresh();
}

void TextInput::SetMostLength(int units) {
	_mostLength = units;
	// Sends the present text through Insert again to cut it to the new limit. This also puts the
	// caret at the end.
	SetText(GetText());
}

int TextInput::Length() const {
	int units = 0;
	for (const char32_t character : _text)
		units += Units(character);
	return units;
}

std::u32string TextInput::Selected() const {
	const auto [from, to] = std::minmax(_caret, _anchor);
	return _text.substr(from, to - from);
}

void TextInput::Erase(size_t from, size_t to) {
	_text.erase(from, to - from);
	_isFresh = false;
	_caret = _anchor = from;
}

void TextInput::Insert(std::string_view text) {
	// The selection goes before the length is counted, so its units are free for the new text. An
	// empty text just deletes the selection.
	Erase(std::min(_caret, _anchor), std::max(_caret, _anchor));
	int length = Length();
	for (char32_t character : DecodeUtf8(text)) {
		if ((character == LineBreak && !_hasLines) || character == '\t')
			character = ' ';
		if ((character < ' ' && character != LineBreak) || character == 0x7F)
			continue;
		length += Units(character);
		// The first character too many ends the insertion: with a limit of 3 and "ab" written, an
		// emoji would make 4 units, and nothing after it is tried either.
		if (_mostLength > 0 && length > _mostLength)
			break;
		_text.insert(_caret++, 1, character);
	}
	_anchor = _caret;
}

// Typing

bool TextInput::HasFocus() const {
	return _root.Focus() == this;
}

void TextInput::OnFocusChanged(bool hasFocus) {
	_composition.clear();
	// With the area cleared, Update sees a difference once the field has the focus and calls
	// StartTyping.
	_typingArea = {};
	if (!hasFocus)
		_root.GetEngine().screen.StopTyping();
	Refresh();
}

void TextInput::TakeInput(const InputEvent &event) {
	// Compared at the end, so that moving the caret or composing doesn't send onChanged.
	const std::u32string before = _text;
	if (event.kind == InputEvent::Kind::Composition)
		_composition = DecodeUtf8(event.text);
	else if (event.kind == InputEvent::Kind::Text) {
		_composition.clear();
		Insert(event.text);
	} else if (!_composition.empty())
		return; // the key is the input method's
	else if (event.isControl)
		TakeShortcut(event);
	else
		TakeKey(event);
	Refresh();
	if (_text != before)
		onChanged.Send();
}

void TextInput::TakeKey(const InputEvent &event) {
	const auto [from, to] = std::minmax(_caret, _anchor);
	switch (event.key) {
		// The comparison counts as 0 or 1: at the beginning of the text the range is empty and
		// nothing is erased.
		case SDLK_BACKSPACE: return HasSelection() ? Erase(from, to) : Erase(_caret - (_caret > 0), _caret);
		case SDLK_DELETE: return HasSelection() ? Erase(from, to) : Erase(_caret, _caret + (_caret < _text.size()));
		case SDLK_LEFT:
			// Without shift, the arrow only drops the selection and puts the caret at its near
			// side; it doesn't go a step further.
			return MoveCaret(HasSelection() && !event.isShift ? from : _caret - (_caret > 0), event.isShift);
		case SDLK_RIGHT:
			return MoveCaret(HasSelection() && !event.isShift ? to : _caret + (_caret < _text.size()), event.isShift);
		case SDLK_UP: return MoveCaret(CharacterFromCaret({0, -1}), event.isShift);
		case SDLK_DOWN: return MoveCaret(CharacterFromCaret({0, 1}), event.isShift);
		// An infinite way to the side makes CharacterAt stop at the first or last place of the
		// caret's line.
		case SDLK_HOME: return MoveCaret(CharacterFromCaret({-FarAway, 0}), event.isShift);
		case SDLK_END: return MoveCaret(CharacterFromCaret({FarAway, 0}), event.isShift);
		case SDLK_RETURN:
		case SDLK_KP_ENTER: return _hasLines ? Insert("\n") : onSubmitted.Send();
		case SDLK_ESCAPE: return _root.SetFocus(nullptr);
		default: return;
	}
}

void TextInput::TakeShortcut(const InputEvent &event) {
	if (event.key == SDLK_a) {
		_anchor = 0;
		_caret = _text.size();
	} else if (event.key == SDLK_v) {
		char *pasted = SDL_GetClipboardText();
		Insert(pasted ? pasted : "");
		// SDL hands out a copy that the caller has to free.
		SDL_free(pasted);
	} else if ((event.key == SDLK_c || event.key == SDLK_x) && HasSelection() && !_isPassword) {
		SDL_SetClipboardText(ToUtf8(Selected()).c_str());
		if (event.key == SDLK_x)
			Insert("");
	}
}

void TextInput::MoveCaret(size_t to, bool keepAnchor) {
	_caret = to;
	if (!keepAnchor)
		_anchor = to;
}

void TextInput::TakeTouch(TouchStep step) {
	const auto pointedAt = [&] { return CharacterAt(FromRoot(_root.Pointer())); };
	if (step == TouchStep::Press && HasFocus()) {
		_root.KeepTouch(); // a drag selects
		MoveCaret(pointedAt(), false);
	} else if (step == TouchStep::Drag && HasFocus()) {
		MoveCaret(pointedAt(), true);
	} else if (step == TouchStep::Click && !HasFocus()) {
		_root.SetFocus(this);
		MoveCaret(pointedAt(), false);
	}
	Refresh();
	Element::TakeTouch(step);
}

// The look

std::u32string TextInput::Shown(const std::u32string &text) const {
	// One dot for each code point, so that an index into the dots is also one into the text.
	return _isPassword ? std::u32string(text.size(), U'•') : text;
}

std::string TextInput::ShownText() const {
	return _text.empty() ? _prompt : ToUtf8(Shown(_text));
}

size_t TextInput::LineOf(size_t glyph) const {
	return static_cast<size_t>(std::ranges::upper_bound(_lines, glyph, {}, &Line::first) - _lines.begin()) - 1;
}

Vec2 TextInput::PlaceIn(size_t line, size_t glyph) const {
	Vec2 place(0, LineHeight() * static_cast<float>(line));
	for (size_t i = _lines[line].first; i < glyph; ++i)
		place.x += _glyphs[i].advance;
	return place - _scroll;
}

size_t TextInput::CharacterAt(Vec2 point) {
	Lay();
	const float lastLine = static_cast<float>(_lines.size() - 1);
	const auto line = static_cast<size_t>(std::clamp((point.y + _scroll.y) / LineHeight(), 0.0f, lastLine));
	// These are copies; moving them leaves the stored line as it is.
	auto [at, end] = _lines[line];
	if (LineOf(end) != line) // the end of a line that wraps is the beginning of the next
		--end;
	// The middle of a glyph decides: with advances of 10 and no scroll, 14 gives place 1 and 16
	// gives place 2.
	for (float x = -_scroll.x; at < end && point.x >= x + _glyphs[at].advance / 2; ++at)
		x += _glyphs[at].advance;
	// The glyphs include the composition, so the index can lie beyond the text.
	return std::min(at, _text.size());
}

size_t TextInput::CharacterFromCaret(Vec2 step) {
	Lay();
	// Half a line is added to aim at the middle of a line rather than its edge. Above the first
	// line or below the last, CharacterAt keeps to that line.
	return CharacterAt(PlaceOf(_caret) + Vec2(step.x, (step.y + 0.5f) * LineHeight()));
}

void TextInput::Refresh() {
	_isFresh = false;
	// Starts the blinking anew, so that the caret is visible right after a change.
	_blinkTime = 0;
}

void TextInput::Update(float seconds) {
	if (!HasFocus())
		return;
	_blinkTime = std::fmod(_blinkTime + seconds, BlinkSeconds);
	if (const Rect area = RootArea(); area != _typingArea) {
		_typingArea = area;
		_root.GetEngine().screen.StartTyping(area);
	}
}

// Lays the text out with what is being composed, and moves it so that the caret is in view.
void TextInput::Lay() {
	if (std::exchange(_isFresh, true))
		return;
	Engine &engine = _root.GetEngine();
	const std::u32string shown = Shown(_text).insert(_caret, _composition);
	// Leaves room for the caret behind a full line.
	const float width = _hasLines ? _size.x - CaretWidth : 0;
	_block.Set(shown.empty() ? _prompt : ToUtf8(shown), _style, width, engine.font, engine.pictures);
	_glyphs.clear();
	for (const char32_t character : shown)
		_glyphs.push_back({character, engine.font.Advance(character) * _style.size});
	_lines.clear();
	// Takes the same width as the block, since places come from these lines while the block draws
	// the letters.
	BreakIntoLines(_glyphs, width, [this](size_t first, size_t end) { _lines.push_back({first, end}); });

	// PlaceOf has the old scroll taken off; adding it again gives the caret's place in the whole
	// text.
	const Vec2 caret = PlaceOf(_caret + _composition.size()) + _scroll, spare = _size - _block.Size();
	// Scrolls no further than the caret needs: in a height of 100, with lines of 30, a text of 180
	// and the caret at 120, the scroll goes from 0 to 50. The last limit leaves no gap below when
	// the text gets shorter. A single line that fits isn't moved sideways, and is centred in
	// height either way.
	if (_hasLines)
		_scroll = {
			0, std::min({std::max(_scroll.y, caret.y + LineHeight() - _size.y), caret.y, std::max(0.0f, -spare.y)})};
	else if (spare.x > CaretWidth)
		_scroll = {0, -spare.y / 2};
	else
		_scroll = {std::min(std::max(_scroll.x, caret.x + CaretWidth - _size.x), caret.x), -spare.y / 2};
}

void TextInput::DrawSelection(Canvas &canvas, const DrawState &state) const {
	const auto [from, to] = std::minmax(_caret, _anchor);
	for (size_t line = LineOf(from); line <= LineOf(to); ++line) {
		// On lines after the first, the selection's start lies before the line, so PlaceIn adds no
		// advance and the bar begins at the line's left edge.
		const Vec2 left = PlaceIn(line, from), right = PlaceIn(line, std::min(to, _lines[line].end));
		canvas.FillRect({left.x, left.y, right.x - left.x, LineHeight()}, _style.color.WithAlpha(0.3f), state);
	}
}

void TextInput::Draw(Canvas &canvas, const DrawState &state) {
	Lay();
	// Needs the PopClip at the end, so nothing between may return early.
	canvas.GetPainter().PushClip(Around(state.transform, {0, 0, _size.x, _size.y}));
	if (HasSelection() && _composition.empty())
		DrawSelection(canvas, state);
	DrawState written = state;
	// Without glyphs the block holds the prompt, which is drawn fainter.
	written.tint.a *= _glyphs.empty() ? 0.5f : 1;
	_block.Draw(canvas, {-_scroll.x, -_scroll.y, _block.Size().x, _block.Size().y}, written);
	if (HasFocus() && _blinkTime < BlinkSeconds / 2) {
		const Vec2 caret = PlaceOf(_caret + _composition.size());
		canvas.FillRect({std::min(caret.x, _size.x - CaretWidth), caret.y, CaretWidth, LineHeight()}, _style.color,
						state);
	}
	canvas.GetPainter().PopClip();
}

// Attributes work in the order they come: "lines" has to precede "text", or Insert has already
// turned the line breaks into spaces.
bool TextInput::SetAttribute(std::string_view key, std::string_view value) {
	if (key == "text")
		SetText(_root.Translated(value));
	else if (key == "prompt")
		SetPrompt(_root.Translated(value));
	else if (key == "most")
		SetMostLength(static_cast<int>(NumberFrom(key, value)));
	else if (key == "password")
		_isPassword = value != "no";
	else if (key == "lines")
		_hasLines = value != "no";
	else if (key == "font")
		_style.size = NumberFrom(key, value, _style.size);
	else if (key == "color")
		_style.color = ColorFrom(value);
	else
		return Element::SetAttribute(key, value);
	Refresh();
	return true;
}

}
