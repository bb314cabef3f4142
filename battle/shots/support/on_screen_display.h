#pragma once

#include "engine/world/component.h"

namespace DOvid {

// For tuning: on a node below the shot manager's, it writes that manager's numbers into the node's label.
class OnScreenDisplay final : public engine::Component {
public:
	void OnLateFrame() override;
};

}
