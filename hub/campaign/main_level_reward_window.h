#pragma once

#include <vector>

#include "hub/campaign/main_level_tool.h"
#include "ui/base_presenter.h"

namespace engine::ui {
class List;
}

namespace Main {

// All boxes of the campaign on a carousel; the one in the middle shows what it holds and can be claimed. It opens at
// the first that waits, or at the level that is its argument when all are claimed.
class MainLevelRewardPresenter : public JXLite::Window<> {
public:
	MainLevelRewardPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	engine::ui::List &Carousel() const;
	void SetConditionList();
	void TurnTo(int box, bool isAnimated);
	void DoSpecialEffect();
	bool IsInSight(int box) const;
	void SetRewardList();
	void GetReward();
	engine::Task<> JumpNextBoxAsync(engine::Task<> rewardsSeen);

	MainLevelTool::CampaignBoxes _campaign;
	int _curConditionIndex = -1; // the box in the middle
};

}
