/*
 * Lays out a text when its words or style change, and draws the finished block around its pivot.
 */
#include "engine/world/label.h"

#include "engine/app/engine.h"

namespace engine {

void Label::SetText(std::string_view text) {
	if (text == _text)
		return;
	_text = text;
	Arrange();
}

void Label::SetStyle(const TextStyle &style) {
	if (style == _style)
		return;
	_style = style;
	Arrange();
}

void Label::Arrange() {
	_block.Set(_text, _style, 0, GetEngine().font, GetEngine().pictures);
}

void Label::Load(const TextLine &line) {
	pivot = line.Pair("pivot", pivot);
	LoadOrder(line);
	// Starts from the present style, so whatever the line leaves out keeps its value.
	TextStyle style = _style;
	style.size = line.Number("size", style.size);
	style.outline = line.Number("outline", style.outline);
	style.color = GetEngine().palette.Get(line, "color", style.color);
	SetStyle(style);
	SetText(line.text.value_or(""));
}

void Label::Draw(Canvas &canvas, const DrawState &state) {
	const Vec2 size = _block.Size();
	// Text runs downwards while the world's y runs up, hence the mirror.
	_block.Draw(canvas, {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y}, state.Under(Affine::Scale(1, -1)));
}

}
