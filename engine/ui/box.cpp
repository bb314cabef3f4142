#include "engine/ui/box.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"
#include "engine/core/text_tree.h"
#include "engine/ui/root.h"

namespace engine::ui {

void Box::SetFill(const Color &top, const Color &bottom) {
	_style.fill = top;
	_style.fill2 = bottom;
	_picture = nullptr;
}

Vec2 Box::LeastSize() const {
	const float corner = std::max(*std::max_element(_style.round.begin(), _style.round.end()), _style.lineWidth);
	return glm::min(Vec2(2 * corner), Vec2(_size.y)); // a pill is never shorter than it is high
}

void Box::Draw(Canvas &canvas, const DrawState &state) {
	if (!_picture) {
		ShapeStyle shape = _style;
		const float mostRound = std::floor(std::min(_size.x, _size.y) / 2); // "round=999" is a pill
		for (float &corner : shape.round)
			corner = std::min(corner, mostRound);
		if (shape.IsGradient() && shape.HasEdge())
			shape.size = _size;
		_picture = &canvas.GetPictures().Shape(shape);
	}
	canvas.DrawPicture(*_picture, {0, 0, _size.x, _size.y}, state, _blend);
}

bool Box::SetAttribute(std::string_view key, std::string_view value) {
	const auto parts = Split(value, ',');
	const bool isPlace = value == "yes" || Length::Parse(value); // "fill" alone or with an inset is about the place
	if (key == "fill" && !isPlace)
		SetFill(ColorFrom(parts[0]), ColorFrom(parts.back()));
	else if (key == "line")
		_style.line = ColorFrom(value);
	else if (key == "width")
		_style.lineWidth = NumberFrom(key, value);
	else if (key == "round") // all corners, or upper left, upper right, lower right, lower left
		for (size_t i = 0; i < 4; ++i)
			_style.round[i] = NumberFrom(key, parts[parts.size() == 4 ? i : 0]);
	else if (key == "radial")
		_style.isRadial = value != "no";
	else if (key == "light") // added to what lies below
		_blend = value != "no" ? Blend::Add : Blend::Normal;
	else
		return Element::SetAttribute(key, value);
	_picture = nullptr;
	return true;
}

}
