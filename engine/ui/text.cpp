/*
 * Keeps a text with its variables and lays it out only when its size is asked for or it is drawn.
 * Setters drop the layout and the shrink share through Changed(), which also calls RoomChanged();
 * a resize drops them through Stale() alone. Drawing finds the share of the font's size that fits,
 * lays the text for that share and scales the result.
 */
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

void Text::Stale() {
	_isFresh = false;
	_fittingShare = 0;
}

void Text::Changed() {
	Stale();
	RoomChanged();
}

std::string Text::Filled() const {
	std::string text = _text;
	for (const auto &[variable, value] : _variables) {
		const std::string mark = "{" + variable + "}";
		// The search goes on behind the inserted value, so a value that contains its own mark
		// can't loop for ever.
		for (size_t at = text.find(mark); at != text.npos; at = text.find(mark, at + value.size()))
			text.replace(at, mark.size(), value);
	}
	return text;
}

std::string Text::ShownText() const {
	return _style.hasMarkup ? TextBlock::WithoutMarkup(Filled()) : Filled();
}

// One block serves all widths, so a call with another width changes what an earlier reference
// shows. Callers pass 0 where lines are not to break.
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

// Lays the text in a box widened by 1 / share and scales the outcome back: at share 0.5, a width
// of 200 is laid as 400. A text that had to break a word counts as not fitting.
bool Text::FitsAt(float share) {
	constexpr float rounding = 1;
	const TextBlock &block = Laid(_breaksLines ? _size.x / share : 0);
	const Vec2 size = block.Size() * share;
	return !block.BreaksWords() && size.x <= _size.x + rounding && size.y <= _size.y + rounding;
}

void Text::Draw(Canvas &canvas, const DrawState &state) {
	constexpr float step = 0.95f, least = 0.4f;
	if (_fittingShare == 0) {
		_fittingShare = 1;
		// Tries 1, 0.95, 0.9025 and so on. The first share not above the least is taken without a
		// test, even if the text is still too large.
		while (_shrinks && _fittingShare > least && !FitsAt(_fittingShare))
			_fittingShare *= step;
	}
	const float share = _fittingShare;
	const TextBlock &block = Laid(_breaksLines ? _size.x / share : 0);
	const float height = block.Size().y, room = _size.y - height * share;
	const float top = _alignDown == Align::Start ? 0 : _alignDown == Align::Middle ? room / 2 : room;
	block.Draw(canvas, {0, 0, _size.x / share, height},
			   state.Under(Affine::Move({0, top}) * Affine::Scale(share, share)));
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
	else if (key == "shrink")
		_shrinks = value != "no";
	else
		return Element::SetAttribute(key, value);
	Changed();
	return true;
}

}
