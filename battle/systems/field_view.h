#pragma once

#include "battle/battle_config.h"
#include "engine/world/component.h"

namespace engine {
class Camera;
struct TextLine;
}

namespace DOvid {

// Keeps its node's camera on the field, in a window of any shape and while the field widens. The hero always stands
// just above the HUD; a tall window shows more of what lies beyond the top wall, a short one more of the side walls.
class FieldView final : public engine::Component {
public:
	float Width = 1; // world units that are seen from side to side, at least
	float Top = 0;	 // the height up to which the field is seen

	engine::Camera &GetCamera() const { return *_camera; }

	void Load(const engine::TextLine &line); // field-view width=15.52 top=11.64 room-below=470 room-above=70
	void OnCreated() override;
	void OnEnabled() override { Frame(); }
	void OnLateFrame() override { Frame(); }

private:
	void Frame();

	engine::Camera *_camera = nullptr;
	float _roomBelow = 0, _roomAbove = 0; // for the HUD, in the units of the windows: under the hero, and over the top
};

}
