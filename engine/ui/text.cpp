#include "engine/ui/text.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/ui/root.h"

namespace engine::ui {

void Text::SetText(std::string_view text) {
	if (text == _text)
		return;
	_text = text;
	Changed();
}

void Text::SetVariable(const std::string &variable, std::string_view value) {
	_variables[variable] = value;
	Changed();
}

void Text::SetMarkup(bool markup) {
	_style.hasMarkup = markup;
	Changed();
}

void Text::SetStyle(const TextStyle &style) {
	_style = style;
	Changed();
}

void Text::SetColor(const Color &color) {
	if (color == _style.color)
		return;
	_style.color = color;
	_isFresh = false;
}

void Text::Changed() {
	_isFresh = false;
	RoomChanged();
}

std::string Text::Filled() const {
	std::string text = _text;
	for (const auto &[variable, value] : _variables) {
		const std::string mark = "{" + variable + "}";
		for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + value.size()))
			text.replace(at, mark.size(), value);
	}
	return text;
}

std::string Text::ShownText() const {
	return _style.hasMarkup ? TextBlock::WithoutMarkup(Filled()) : Filled();
}

const TextBlock &Text::Laid(float width) {
	if (_isFresh && width == _laidWidth)
		return _block;
	Engine &engine = _root.GetEngine();
	_block.Set(Filled(), _style, width, engine.font, engine.pictures);
	_laidWidth = width;
	_isFresh = true;
	return _block;
}

Vec2 Text::NaturalSize(Vec2 given) {
	return Laid(_breaksLines ? std::max(0.0f, given.x) : 0).Size();
}

void Text::Draw(Canvas &canvas, const DrawState &state) {
	const TextBlock &block = Laid(_breaksLines ? _size.x : 0);
	const Vec2 size = block.Size();
	const float shrink =
		!_shrinks ? 1 : std::min({1.0f, _size.x / std::max(1.0f, size.x), _size.y / std::max(1.0f, size.y)});
	const float room = _size.y - size.y * shrink;
	const float top = _alignDown == Align::Start ? 0 : _alignDown == Align::Middle ? room / 2 : room;
	if (shrink == 1) {
		block.Draw(canvas, {0, top, _size.x, size.y}, state);
		return;
	}
	const DrawState smaller = state.Under(Affine::Move({0, top}) * Affine::Scale(shrink, shrink));
	block.Draw(canvas, {0, 0, _size.x / shrink, size.y}, smaller);
}

bool Text::SetAttribute(std::string_view key, std::string_view value) {
	if (key == "text")
		SetText(_root.Translated(value));
	else if (key == "font")
		_style.size = NumberFrom(key, value, _style.size);
	else if (key == "color")
		_style.color = ColorFrom(value);
	else if (key == "outline")
		_style.outline = NumberFrom(key, value);
	else if (key == "outline-color")
		_style.outlineColor = ColorFrom(value);
	else if (key == "align")
		_style.align = ChoiceFrom<Align>(key, value, {"start", "middle", "end"});
	else if (key == "align-down")
		_alignDown = ChoiceFrom<Align>(key, value, {"start", "middle", "end"});
	else if (key == "line-gap")
		_style.lineGap = NumberFrom(key, value);
	else if (key == "markup")
		_style.hasMarkup = value != "no";
	else if (key == "wrap")
		_breaksLines = value != "no";
	else if (key == "shrink") {
		_shrinks = value != "no";
		_breaksLines = _breaksLines && !_shrinks;
	} else
		return Element::SetAttribute(key, value);
	Changed();
	return true;
}

}
