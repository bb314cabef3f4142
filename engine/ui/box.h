#pragma once

#include "engine/graphics/pictures.h"
#include "engine/ui/element.h"

namespace engine::ui {

// A plain shape that the layout describes in words: a panel, a pill, a line, a spot of light.
//
//	box fill=well line=outline width=6 round=40      a dark pill with an outline
//	box fill=teal,teal-shade round=24,24,0,0         from teal above to its shade below, upper corners round
//	box fill=lantern,lantern/0 radial light          a light that fades to nothing
class Box final : public Element {
public:
	explicit Box(Root &root) : Element(root) {}

	void SetFill(const Color &top, const Color &bottom); // or middle and rim

	Vec2 LeastSize() const override;
	bool SetAttribute(std::string_view key, std::string_view value) override;
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void OnResized() override { _picture = nullptr; }

	ShapeStyle _style;
	const Picture *_picture = nullptr; // kept by the engine's pictures; empty after a change
	Blend _blend = Blend::Normal;
};

}
