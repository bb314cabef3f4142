#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "ui/base_presenter.h"

namespace DOvid {

// The arguments of the offer and of the boost before it, in this order. Only the first is needed.
struct LevelUp {
	int picks = 0;
	std::function<void()> then; // when the offer has closed
	int startLevel = 0;			// the player may be further by now

	static LevelUp From(const JXLite::Args &args);
};

// One of three for every level gained: a ball, a prop, one more level of either, or silver when nothing is left. There
// is no other way out. The window lasts as long as the battle, and with it the price of a new offer.
class XUpgradeSelectPresenter : public JXLite::Window<> {
public:
	XUpgradeSelectPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

	void FollowGuide(); // the next offers are the tutorial's, and none can be refreshed
	const std::vector<int> &Offered() const { return _offer; }
	int GetRefreshNeedPrice() const;

private:
	void ShowPick();
	void RefreshSelectItemView();
	void ShowOffer();
	static void FillCard(JXLite::Pane cell, int id);
	void RefreshResView() const;
	void OnRefreshBtnClick();
	void Pick(JXLite::Pane cell, int id);
	void Report(int chosen) const;

	LevelUp _left; // of this opening
	std::vector<int> _offer;
	std::deque<std::vector<int>> _scriptedOffers;
	size_t _refreshPriceTimes = 0;
};

}
