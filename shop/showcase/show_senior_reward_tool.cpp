/*
 * Decides whether a reward gets the showcase, then opens the window or adds to its queue. For Once
 * it asks the saved history and writes to it.
 */
#include "shop/showcase/show_senior_reward_tool.h"

#include "data/records/hub/show_senior_reward_data.h"
#include "data/records/local_data_manager.h"
#include "shop/showcase/senior_reward_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main::ShowSeniorRewardTool {
namespace {

bool RememberFirstTime(int id) {
	auto &history = VadoZavu::DBMgr().Load<ShowSeniorRewardData>();
	const int kind = static_cast<int>(RewardTools::GetRewardTypeById(id));
	if (history.CheckHistory(kind, id))
		return false;
	history.AddShowHistory(kind, id);
	return true;
}

}

engine::Task<> ShowSeniorRewardWarp(int id, bool isAlwayShow) {
	return ShowSeniorReward(id, isAlwayShow ? SeniorRewardShowType::Always : CommonTools::GetFirstShowTypeById(id));
}

engine::Task<> ShowSeniorReward(int id, SeniorRewardShowType showType) {
	// The history is touched for Once alone, so showing something with Always doesn't use up its
	// first time.
	if (showType == SeniorRewardShowType::None || (showType == SeniorRewardShowType::Once && !RememberFirstTime(id)))
		co_return;
	UIManager &windows = VadoZavu::UIMgr();
	// Must be read before ShowWindow, after which the window exists in either case. Only the call
	// that opened it waits for its end.
	const bool wasOpen = windows.GetWindow<SeniorRewardPresenter>() != nullptr;
	windows.ShowWindow<SeniorRewardPresenter>().AddItem(id);
	if (!wasOpen)
		co_await windows.ShowWindowAsync<SeniorRewardPresenter>();
}

}
