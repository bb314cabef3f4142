/*
 * Pays a level's rewards at once and celebrates it when its turn comes. Celebrate waits for
 * RewardsSeen, opens the window and appends the level to _levels, whose front is the level on
 * view. ShowOpen draws that front, and a click removes it and shows the next or closes the window.
 * OnClosed hands levels still queued back to Celebrate. RewardsOf serves both the payment and the
 * list on the screen.
 */
#include "ui/common/rewards/prosperity_upgrade_window.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "hub/city/city_presenter.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/rewards/reward_anim_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

std::vector<ItemsStruct> RewardsOf(int level) {
	const auto *row = VadoZavu::TableMgr().GetTableData<PlayerExpCfg>(level);
	if (!row)
		return {};
	std::vector<ItemsStruct> rewards;
	// The pair {101, 5} means 5 of item 101, and shorter entries are skipped. Config is null when
	// the item has no row.
	for (const std::vector<int> &pair : row->Reward)
		if (pair.size() >= 2)
			rewards.push_back({pair[0], pair[1], VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(pair[0])});
	return rewards;
}

}

// A level that has to wait is paid at once too: the player may leave before its turn has come.
void ProsperityUpgradePresenter::Show(int level) {
	Celebrate(level);
	for (const ItemsStruct &reward : RewardsOf(level))
		SimDataManager::Ins().ChangeResItemNum(reward.Id, reward.Num, TAEvents::NewResChangeReason::ProsperityUpgrade);
}

engine::Task<> ProsperityUpgradePresenter::Celebrate(int level) {
	co_await UIRewardUtility::RewardsSeen();
	auto &window = VadoZavu::UIMgr().ShowWindow<ProsperityUpgradePresenter>();
	window._levels.push_back(level);
	// A size of 1 means that the queue was empty and no level is on view. With more, the new one
	// waits for the player's clicks.
	if (window.GetIsLoadDone() && window._levels.size() == 1) // caught as it was closing
		window.ShowOpen();
}

void ProsperityUpgradePresenter::OnCreated() {
	OnClick("btn_mask", [this] { OnCloseClick(); });
	CommonTools::CreatEffect(Child<Graph>("glitter"), "prize-glitter", 0, true);
	CommonTools::CreatEffect(Child<Graph>("burst"), CommonTools::EffectPath("City/effect_ui_chouka"));
	CommonTools::CreatEffect(Child<Graph>("confetti"), "confetti", 0, true);
}

void ProsperityUpgradePresenter::ShowOpen() {
	// Celebrate opens the window before it adds the level, so the queue may still be empty here.
	if (_levels.empty())
		return;
	SetView(_levels.front());
	Transition("ActMain/open").Play();
	for (const char *effect : {"burst", "confetti"})
		CommonTools::ReplayEffect(Child<Graph>(effect));
	SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::CityLevelUp);
}

void ProsperityUpgradePresenter::SetView(int level) {
	SetText("text_title", Tr("PROSPERITY_LEVEL_UP_SUCCESS", level));
	SetText("text_level", std::to_string(level));
	std::vector<ItemsStruct> rewards = RewardsOf(level);
	// The cells below read Config without a check, so rewards without a row have to go first. This
	// touches only the list; Show pays from its own.
	std::erase_if(rewards, [](const ItemsStruct &reward) { return !reward.Config; });
	FillList("list_reward", rewards.size(), [rewards](int index, Pane cell) {
		const ItemsStruct &reward = rewards[static_cast<size_t>(index)];
		cell.SetIcon("icon", reward.Config->Icon);
		cell.SetText("title", std::to_string(reward.Num));
		cell.SetIcon("loader_borad", SimTools::GetFloorQualityBgIcon(reward.Config->Quality));
	});
}

void ProsperityUpgradePresenter::OnCloseClick() {
	// Clicks are ignored until the opening animation has ended, so a quick double tap can't skip
	// the next level unseen.
	if (Transition("ActMain/open").IsPlaying())
		return;
	if (!_levels.empty())
		_levels.pop_front();
	_levels.empty() ? Close() : ShowOpen();
}

void ProsperityUpgradePresenter::OnClosed() {
	// The queue is emptied before the loop because Celebrate may add to _levels of this very
	// window, and a vector or deque must not grow while it is being walked.
	for (const int level : std::exchange(_levels, {})) // the player has left as it opened, and sees it once back
		Celebrate(level);
	// The city window may not be open, and then there are no buttons to refresh.
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshAllBtn(); // the new level may have opened something
}

}
