#pragma once

#include "modes/arena/arena_season_pass_manager.h"
#include "services/payments/pay_listener.h"
#include "ui/base_presenter.h"

namespace Main {

// The arena pass, level by level: the free rewards at the left, the bought ones at the right. It sells the pass, and to
// those who have it, levels. It closes with its season.
class ArenaSeasonPassPresenter : public JXLite::Window<>, public IPayListener {
public:
	ArenaSeasonPassPresenter() : Window("ArenaSeasonPassWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override;
	void OnClosed() override { ArenaSeasonPassManager::RefreshSeasonState(); }
	void OnPaySuccess(const OrderExtData &) override;

private:
	using Grade = ArenaSeasonPassLevel;

	bool IsOver() const;
	void RefreshView();
	void FillLevel(const ArenaSeasonPassCfg &level, JXLite::Pane row);
	void FillGrade(const ArenaSeasonPassCfg &level, Grade grade, JXLite::Pane row);
	void OnCellClick(const ArenaSeasonPassCfg &level, Grade grade);
	void OnGetAllReward();

	void RefreshBuyLv();
	void BuyLv(ArenaSeasonPassBuyLv type);
	void OnBaseBtnClick();
	void Pay(int goods);

	int _seasonId = 0; // the one that it was opened in
};

}
