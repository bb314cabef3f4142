#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Shows how the trophies were set back for the next season: the new count climbs from the threshold as some of the old
// ones fly over. Args(trophies at the end, the threshold, trophies now).
class SeasonRankResetPresenter : public JXLite::Window<> {
public:
	SeasonRankResetPresenter() : Window("SeasonRankResetWin", JXLite::UILayer::PopWin) {}

	void OnOpened(const JXLite::Args &args) override;

private:
	engine::Task<> ShowResetAnim(int baseCups, int resetCups);
	engine::Task<> CarryOver(int baseCups, int resetCups);
};

}
