#pragma once

#include "ui/base_presenter.h"

namespace Main {

struct PvPRankCfg;
struct PvPSeasonCfg;

// The duels' screen: the season, the player's rank, its boxes and the day's tries. Opening it is what ends an old
// season and joins a new one, so it closes itself when its season runs out.
class PvPPresenter : public JXLite::Window<> {
public:
	PvPPresenter() : Window("PvPWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float) override;
	void OnSecond() override;
	void OnClosed() override;

private:
	void RefreshView();
	void RefreshBoxList();
	void BoxClick(const PvPRankCfg &rank, const engine::ui::Element &box);
	void OnBattleBtnClick();
	void EnterChallenge();
	void OpenBuyTimeCom();
	bool CloseBuyTimeCom(); // false while it is still opening
	void OnClickBuyTimes();

	const PvPSeasonCfg *_season = nullptr; // the running one, else the coming one, as the window opened
	bool _currentSeasonEnd = false;		   // none was running then
};

}
