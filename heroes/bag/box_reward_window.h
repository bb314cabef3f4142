#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "ui/base_presenter.h"

namespace Main {

struct ShopPopItem;

// A chest opens, and what was in it flies out card by card. It grants nothing. Whoever shows it, with a TreasureChest
// as the argument, calls SetBox and then SetRewards.
class BoxRewardPresenter : public JXLite::Window<> {
public:
	BoxRewardPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

	void SetBox(std::string_view location); // a template whose figure has the clips "open" and "open_idle"
	void SetRewards(int gold, const std::vector<RewardShow> &rewards);

private:
	engine::Task<> Present(std::vector<ShopPopItem> cards);
	engine::Task<> OpenChest();
	void FlyOut(engine::ui::Element &cell);
};

}
