#include "engine/ui/text_input.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"
#include "engine/input/input.h"
#include "engine/ui/root.h"

namespace engine::ui {
namespace {

constexpr float CaretWidth = 4, BlinkSeconds = 1;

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
	_caret = _anchor = from;
}

void TextInput::Insert(std::string_view text) {
	Erase(std::min(_caret, _anchor), std::max(_caret, _anchor));
	int length = Length();
	for (char32_t character : DecodeUtf8(text)) {
		if (character == '\n' || character == '\t')
			character = ' ';
		if (character < ' ' || character == 0x7F)
			continue;
		length += Units(character);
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
	_typingArea = {};
	if (!hasFocus)
		_root.GetEngine().screen.StopTyping();
	Refresh();
}

void TextInput::TakeInput(const InputEvent &event) {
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
		case SDLK_BACKSPACE:
			return HasSelection() ? Erase(from, to) : Erase(_caret - (_caret > 0), _caret);
		case SDLK_DELETE:
			return HasSelection() ? Erase(from, to) : Erase(_caret, _caret + (_caret < _text.size()));
		case SDLK_LEFT:
			return MoveCaret(HasSelection() && !event.isShift ? from : _caret - (_caret > 0), event.isShift);
		case SDLK_RIGHT:
			return MoveCaret(HasSelection() && !event.isShift ? to : _caret + (_caret < _text.size()), event.isShift);
		case SDLK_HOME:
			return MoveCaret(0, event.isShift);
		case SDLK_END:
			return MoveCaret(_text.size(), event.isShift);
		case SDLK_RETURN:
		case SDLK_KP_ENTER:
			return onSubmitted.Send();
		case SDLK_ESCAPE:
			return _root.SetFocus(nullptr);
		default:
			return;
	}
}

void TextInput::TakeShortcut(const InputEvent &event) {
	if (event.key == SDLK_a) {
		_anchor = 0;
		_caret = _text.size();
	} else if (event.key == SDLK_v) {
		char *pasted = SDL_GetClipboardText();
		Insert(pasted ? pasted : "");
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
	const auto pointedAt = [&] { return CharacterAt(FromRoot(_root.Pointer()).x); };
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
	return _isPassword ? std::u32string(text.size(), U'•') : text;
}

std::string TextInput::ShownText() const {
	return _text.empty() ? _prompt : ToUtf8(Shown(_text));
}

float TextInput::WidthOf(std::u32string_view text) const {
	float width = 0;
	for (const char32_t character : text)
		width += _root.GetEngine().font.Advance(character) * _style.size;
	return width;
}

size_t TextInput::CharacterAt(float x) const {
	const std::u32string shown = Shown(_text);
	float end = -_scroll;
	for (size_t i = 0; i < shown.size(); ++i) {
		const float width = WidthOf({&shown[i], 1});
		if (x < end + width / 2)
			return i;
		end += width;
	}
	return shown.size();
}

void TextInput::Refresh() {
	_isFresh = false;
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
	Engine &engine = _root.GetEngine();
	std::u32string shown = Shown(_text);
	const auto widthUpTo = [&](size_t end) { return WidthOf(std::u32string_view(shown).substr(0, end)); };
	_anchorX = widthUpTo(_anchor);
	_caretX = widthUpTo(_caret) + WidthOf(_composition);
	shown.insert(_caret, _composition);
	_block.Set(shown.empty() ? _prompt : ToUtf8(shown), _style, 0, engine.font, engine.pictures);
	_scroll = std::clamp(_scroll, std::max(0.0f, _caretX + CaretWidth - _size.x), _caretX);
	if (_block.Size().x + CaretWidth < _size.x)
		_scroll = 0;
	_isFresh = true;
}

void TextInput::Draw(Canvas &canvas, const DrawState &state) {
	if (!_isFresh)
		Lay();
	const float height = _block.Size().y, top = (_size.y - height) / 2;
	canvas.GetPainter().PushClip(Around(state.transform, {0, 0, _size.x, _size.y}));
	if (HasSelection())
		canvas.FillRect({std::min(_caretX, _anchorX) - _scroll, top, std::abs(_caretX - _anchorX), height},
						_style.color.WithAlpha(0.3f), state);
	DrawState written = state;
	written.tint.a *= _text.empty() && _composition.empty() ? 0.5f : 1;
	_block.Draw(canvas, {-_scroll, top, _block.Size().x, height}, written);
	if (HasFocus() && _blinkTime < BlinkSeconds / 2)
		canvas.FillRect({_caretX - _scroll, top, CaretWidth, height}, _style.color, state);
	canvas.GetPainter().PopClip();
}

bool TextInput::SetAttribute(std::string_view key, std::string_view value) {
	if (key == "text")
		SetText(_root.Translated(value));
	else if (key == "prompt")
		SetPrompt(_root.Translated(value));
	else if (key == "most")
		SetMostLength(static_cast<int>(NumberFrom(key, value)));
	else if (key == "password")
		_isPassword = value != "no";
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
