#pragma once

#include <string>
#include <string_view>

#include "engine/graphics/text_block.h"
#include "engine/world/drawable.h"

namespace engine {

// Text in the world, such as the damage that flies off a monster. Its style counts in world units.
class Label final : public Drawable {
public:
	Vec2 pivot{0.5f, 0.5f}; // the point that stands on the node, from the text's upper left

	void SetText(std::string_view text);
	const std::string &GetText() const { return _text; }
	void SetStyle(const TextStyle &style);
	const TextStyle &Style() const { return _style; }

	void Load(const TextLine &line); // label "Miss" size=0.5 color=paper outline=0.08 order=3,1
	void Draw(Canvas &canvas, const DrawState &state) override;

private:
	void Arrange();

	std::string _text;
	TextStyle _style{.size = 0.5f, .outline = 0.08f, .align = Align::Middle};
	TextBlock _block;
};

}
