#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "data/system_define.h"
#include "player/rewards/reward_tools.h"
#include "services/adverts/is_sdk.h"
#include "ui/base_presenter.h"

namespace Main {

// Closes every battle: it grants the waves' reward, shows how it went, and is the way back to the hub. The arguments
// are the battle's last EBattleState and its CombatType. It opens a frame after the campaign has recorded the result.
class SettlementPresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo {
public:
	SettlementPresenter() : Window("X_SettlementWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override;

	// Asleep: the game calls none of these.

	// Puts a battle's experience for the season's pass among the rewards, up to the day's limit. The campaign gives
	// none.
	static void AddArenaSeasonPass(bool isWin, RewardMap &rewards);
	static void RankRewards(std::vector<RewardShow> &rewards); // items in the bag's order, after all else

private:
	void MainSettlement(int waveNum);
	void RefreshMainReward();
	void RefreshMainView(int percent);
	engine::Task<> PlayResult(int percent);
	void PayOut(int percent);
	void ResultTA() const;

	int AdvertBonus() const; // 0 without gold, and once it is taken
	void OnAdClick();
	void ExitDOvid(SystemDefine::OpenSimState next = SystemDefine::OpenSimState::Default);

	std::vector<RewardShow> _rewardShowData;
	bool _isWin = false, _hasTakenBonus = false;
};

}
