#pragma once

#include <memory>
#include <string>

#include "engine/graphics/painter.h"
#include "engine/graphics/pictures.h"
#include "engine/ui/element.h"

namespace engine::ui {

class Component;

// Shows a picture by name or address ("icon-gold", "ui://Common/icon-gold"), or a component by its address.
class Image final : public Element {
public:
	enum class Fit {
		Inside,	 // whole, as large as there is room
		Cover,	 // fills the room, its borders may be cut
		Stretch, // as the room is; always for nine slices
		Natural	 // its own size, in the middle
	};

	explicit Image(Root &root);
	~Image() override;

	void SetUrl(std::string_view url); // the empty text shows nothing
	const std::string &Url() const { return _url; }

	Color tint;
	Fit fit = Fit::Inside;
	// How much of it is shown, from its left side or, turned upwards, from its foot.
	float amount = 1;
	bool isFilledUpwards = false;

	Vec2 NaturalSize(Vec2 given) override;
	Vec2 LeastSize() const override;
	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	void Update(float seconds) override;

private:
	Rect FittedArea(Vec2 natural) const;

	std::string _url;
	const Picture *_picture = nullptr; // kept by the engine's pictures
	std::unique_ptr<Component> _content;
	Blend _blend = Blend::Normal;
};

}
