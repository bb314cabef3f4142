#pragma once

#include "engine/async/task.h"
#include "engine/world/component.h"

namespace DOvid {

// Lives as a row of pictures. They are the children of its node's "Points", each with a sprite and a child that marks
// it as lost. The child "Miss" has a label.
class HPAction final : public engine::Component {
public:
	void OnStart() override;
	void SetHp(int currHp, int maxHp, bool isShowMiss);

private:
	engine::Task<> ShowMiss();
};

}
