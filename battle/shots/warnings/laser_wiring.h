#pragma once

#include "battle/shots/support/configured.h"
#include "battle/shots/warnings/laser_parts.h"

namespace DOvid {

class BaseSkill;

// A beam that stays stretched from its node to a little above another. Its middle part carries the collider.
class LaserWiring final : public Configured {
public:
	engine::Ref<engine::Node> Target;

	void Show(std::shared_ptr<BaseSkill> skill);
	void Hide();
	const std::shared_ptr<BaseSkill> &Skill() const { return _skill; } // while it is shown

	void OnFrame() override;

private:
	void Read(Settings &read) override;

	LaserParts _parts;
	std::shared_ptr<BaseSkill> _skill;
};

}
