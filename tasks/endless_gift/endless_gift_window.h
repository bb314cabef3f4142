#pragma once

#include "player/rewards/reward_offers.h"
#include "ui/base_presenter.h"

namespace Main {

// The lamp chain, winding down two columns. The running activity names the layout.
class EndlessGiftPresenter : public JXLite::Window<> {
public:
	EndlessGiftPresenter();

	void OnCreated() override { CloseOn({"btn_close"}); }
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override;

	void RefreshView();

private:
	void RenderListItem(size_t index, Pane item) const;
	std::string_view ArrowAt(size_t index) const;

	std::vector<GiftStruct> _data;
};

}
