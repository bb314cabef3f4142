#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "battle/effects/gobject_pool_manager.h"
#include "engine/core/text_tree.h"
#include "engine/graphics/text_block.h"
#include "engine/tween/tween_group.h"
#include "engine/world/component.h"

namespace engine {
class Label;
class Sprite;
}

namespace DOvid {

// Floating labels that all move alike, and the pool they come from. A template writes
//
//	tips-docker update=scale                  # or fixed, or none
//		label size=0.8 outline=0.1 order=6,0  # with rim=COLOUR, dark letters get that outline
//		y 0:0 0.6:1 out-cubic                 # also x, scale, turn, alpha, red, green, blue; times are seconds
//
// A label lasts until the last key. What has no line stays as the label was shown; red, green and blue tint it.
class TipsDocker final : public engine::Component {
public:
	enum class EUpdateType { None, Scale, Fixed };

	TipsDocker();

	void Load(const engine::TextLine &line);
	void Prewarm(size_t count);
	void ShowTips(engine::Vec2 position, std::string_view text, engine::Color color, float fontScale = 1);
	void OnFrame() override;
	void UpdateTips(float seconds);

	void Clear(); // destroys those that aren't out

	// Asleep: the game calls none of these.

	// Blank sprites, for whoever spells a number in pictures.
	engine::Sprite &AllocateChar();
	void RecycleChar(engine::Sprite &character);

private:
	enum Channel { X, Y, Scale, Turn, Alpha, Red, Green, Blue, ChannelCount };
	struct TextMeshLabel {
		engine::Label *label;
		engine::Vec2 origin;
		float fontScale, side, timer = 0;
	};

	engine::Label &MakeLabel();
	bool UpdateLabel(TextMeshLabel &tip, float seconds) const; // whether it lives on
	void UpdateValues(const TextMeshLabel &tip) const;

	EUpdateType _updateType = EUpdateType::Scale;
	engine::TextLine _labelLine;
	engine::TextStyle _style;
	engine::Color _rim;
	std::array<engine::TweenGroup, ChannelCount> _curves;
	float _duration = 0;
	float _side = 1; // x goes left and right in turn, so that a label doesn't cover the one before it
	std::vector<TextMeshLabel> _labels;
	GObjectPoolManager<engine::Label> _pool;
	GObjectPoolManager<engine::Sprite> _charPool;
};

}
