#pragma once

#include <string>
#include <vector>

#include "ui/base_presenter.h"

namespace Main {
struct HeroData;
struct PlayerIconCfg;
}

namespace DOvid {

// The end of a match: the result, and both players with their heroes. It has the arguments of the settlement, and hands
// them on to it.
class BattleReportPresenter : public JXLite::Window<> {
public:
	BattleReportPresenter() : Window("X_BattleReport", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	// For its opener: nothing else fills the two lists.
	void SetListView(const std::vector<Main::HeroData> &player, const std::vector<Main::HeroData> &opponent);

private:
	void SetInfo(const std::string &side, std::string_view name, const Main::PlayerIconCfg *avatar,
				 const Main::PlayerIconCfg *frame, int cups);
	void FillHeroes(std::string_view list, const std::vector<Main::HeroData> &heroes);

	JXLite::Args _settleArgs;
};

}
