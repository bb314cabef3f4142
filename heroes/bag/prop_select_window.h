#pragma once

#include "heroes/bag/prop_options.h"
#include "ui/base_presenter.h"

namespace Main {

// The player spreads the parcels of one kind, the argument, over their options, and opens them all at once.
class PropSelectPresenter : public JXLite::Window<> {
public:
	PropSelectPresenter() : Window("PropSelectWin", JXLite::UILayer::RewardWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	int CalcNeedNum() const; // parcels that are spoken for
	int Held() const;
	void RefreshView();
	void Assign(int option, int change);
	void OnSubmitBtnClick();

	int _itemId = 0;
	std::vector<Prop> _props;
};

}
