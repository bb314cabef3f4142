#pragma once

#include "battle/shots/base/shot_base_colorizable.h"

namespace DOvid {

// A blast that stays where it is and hurts each hero in it once. Nothing stops it, and hurt types don't apply.
class ShotExplode final : public ShotBaseColorizable {
public:
	std::string OverrideLayer; // in place of the group's

private:
	void Read(Settings &read) override;
	std::optional<int> OwnLayer() const override;
	void InitialSet() override;
	void OnHit(engine::Node &other, float) override;

	std::vector<int> _targetList; // the instances that it has hurt
};

}
