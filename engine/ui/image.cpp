#include "engine/ui/image.h"

#include <algorithm>

#include "engine/app/engine.h"
#include "engine/ui/root.h"

namespace engine::ui {

Image::Image(Root &root) : Element(root) {}
Image::~Image() = default;

void Image::SetUrl(std::string_view url) {
	if (url == _url)
		return;
	_url = url;
	_picture = nullptr;
	if (_content) {
		_content->Destroy();
		_root.Bury(std::move(_content));
	}
	RoomChanged();
	if (url.empty() || url.ends_with('/')) // an address put together with no name
		return;
	constexpr std::string_view scheme = "ui://";
	const std::string_view path = url.starts_with(scheme) ? url.substr(scheme.size()) : url;
	const size_t slash = path.rfind('/');
	const std::string_view item = path.substr(slash + 1); // npos + 1 is 0
	Engine &engine = _root.GetEngine();
	if (engine.pictures.Has(item)) {
		_picture = engine.pictures.Find(item);
	} else if (slash != path.npos && _root.GetLayouts().Has(path.substr(0, slash), item)) {
		_content = _root.GetLayouts().Create(path.substr(0, slash), item);
		return;
	} else {
		Complain(fmt::format("there is no picture {}", item));
	}
	if (!_picture)
		_picture = &engine.pictures.Missing();
}

Vec2 Image::LeastSize() const {
	return _picture ? Vec2(_picture->slice.left + _picture->slice.right, _picture->slice.top + _picture->slice.bottom)
					: Vec2(0, 0);
}

Vec2 Image::NaturalSize(Vec2 given) {
	const Vec2 own = _content ? _content->Size() : _picture ? _picture->size : Vec2(0, 0);
	if (own.x <= 0 || own.y <= 0 || (_picture && !_picture->slice.IsEmpty()))
		return own;
	if (given.x >= 0)
		return {given.x, given.x * own.y / own.x};
	return given.y >= 0 ? Vec2(given.y * own.x / own.y, given.y) : own;
}

Rect Image::FittedArea(Vec2 natural) const {
	if (fit == Fit::Stretch || natural.x <= 0 || natural.y <= 0)
		return {0, 0, _size.x, _size.y};
	const Vec2 ratio = _size / natural;
	const float grow = fit == Fit::Natural ? 1
					   : fit == Fit::Cover ? std::max(ratio.x, ratio.y)
										   : std::min(ratio.x, ratio.y);
	const Vec2 size = natural * grow;
	return {(_size.x - size.x) / 2, (_size.y - size.y) / 2, size.x, size.y};
}

void Image::Draw(Canvas &canvas, const DrawState &above) {
	DrawState state = above;
	state.tint = state.tint * tint;
	if (_content) {
		_root.Arrange(*_content);
		const Rect area = FittedArea(_content->Size());
		const Vec2 grow = Vec2(area.w, area.h) / glm::max(_content->Size(), Vec2(1));
		_content->Draw(canvas, state.Under(Affine::Move({area.x, area.y}) * Affine::Scale(grow.x, grow.y)));
		return;
	}
	if (!_picture || amount <= 0)
		return;
	const Rect area = _picture->slice.IsEmpty() ? FittedArea(_picture->size) : Rect{0, 0, _size.x, _size.y};
	if (amount < 1) {
		const float part = std::clamp(amount, 0.0f, 1.0f);
		canvas.DrawPictureCut(*_picture, isFilledUpwards ? Rect{0, 1 - part, 1, part} : Rect{0, 0, part, 1}, area,
							  state);
		return;
	}
	if (fit == Fit::Cover)
		canvas.GetPainter().PushClip(Around(state.transform, {0, 0, _size.x, _size.y}));
	canvas.DrawPicture(*_picture, area, state, _blend);
	if (fit == Fit::Cover)
		canvas.GetPainter().PopClip();
}

void Image::Update(float seconds) {
	if (_content)
		_content->Update(seconds);
}

bool Image::SetAttribute(std::string_view key, std::string_view value) {
	if (key == "picture" || key == "url")
		SetUrl(value);
	else if (key == "fit")
		fit = ChoiceFrom<Fit>(key, value, {"inside", "cover", "stretch", "natural"});
	else if (key == "amount")
		amount = NumberFrom(key, value, 1);
	else if (key == "upwards")
		isFilledUpwards = value != "no";
	else if (key == "light") // added to what lies below
		_blend = value != "no" ? Blend::Add : Blend::Normal;
	else if (key == "tint")
		tint = ColorFrom(value);
	else
		return Element::SetAttribute(key, value);
	return true;
}

}
