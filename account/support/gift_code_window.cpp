#include "account/support/gift_code_window.h"

#include "account/sent_rewards.h"
#include "account/settings/settings_window.h"
#include "account/support/community_window.h"
#include "engine/ui/text_input.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/settings/setting_manager.h"
#include "services/analytics/change_reasons.h"
#include "services/analytics/ta_sdk.h"
#include "services/server/gift_code_service.h"
#include "services/server/service_constant.h"
#include "services/server/service_manager.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

// The server's error codes
constexpr int UsedUp = 70001;
constexpr int NotValid[] = {4005, 70002, 70003, 70004, 70005, 70006};

std::string TextOfRefusal(int errorCode) {
	if (errorCode == UsedUp)
		return Tr("settingname_08_04");
	if (std::ranges::count(NotValid, errorCode) > 0)
		return fmt::format("[{}]{}", errorCode, Tr("settingname_08_05"));
	return fmt::format("Error{}", errorCode);
}

// Not bound to the window: the server uses the code up whether or not anybody still waits for it.
engine::Task<> Redeem(std::string code) {
	UIManager &windows = VadoZavu::UIMgr();
	windows.ShowWindow<WaittingPresenter>();
	try {
		const std::vector<Item> items = co_await VadoZavu::ServiceMgr().GetService<GiftCodeService>()->Verify(code);
		RewardPopPresenter::Show(SentRewards::Grant(items, TAEvents::NewResChangeReason::GiftCodeReceive));
		SimTools::ShowStringTipHud("settingname_08_03");
		TASDK::Track(TAEvents::GiftCode, TAParams::GiftCode{code}, true);
		windows.HideWindow<GiftCodePresenter>();
	} catch (const ServerException &refusal) {
		SimTools::ShowStringTipHud(Tip{.Content = TextOfRefusal(refusal.ErrorCode)});
	} catch (const std::exception &) {
		SimTools::ShowStringTipHud("NETWORK_PROMPT_NET_ERROR");
	}
	windows.HideWindow<WaittingPresenter>();
}

}

void GiftCodePresenter::OnCreated() {
	auto &input = Child<engine::ui::TextInput>("text_input");
	const auto submit = [this, &input] { OnSubmitClick(input.GetText()); };
	input.onSubmitted.Set(submit);
	OnClick("btn_submit", submit);
	OnClick("btn_discard", [this] { OnDiscardClick(); });
	SetPage("community", ServiceConstant::IsOffline() ? "no" : "yes"); // without a server there is no such page either
	CloseOn({"btn_close"});
}

void GiftCodePresenter::OnSubmitClick(const std::string &code) {
	if (code.empty())
		SimTools::ShowStringTipHud("settingname_08_05");
	else if (!VadoZavu::UIMgr().GetWindow<WaittingPresenter>())
		Redeem(code);
}

void GiftCodePresenter::OnDiscardClick() {
	OpenCommunityPage();
	PlayerManager::Ins().PlayerData.IsCodeDiscardClick = true;
	if (auto *settings = VadoZavu::UIMgr().GetWindow<SettingsPresenter>())
		settings->RefreshCodeState();
	PlayerManager::Ins().RefreshSettingBtn();
	RefreshDiscardBtn();
}

void GiftCodePresenter::RefreshDiscardBtn() {
	SetPage("btn_discard/reddot", SettingManager::Ins().GetCodeBtnReddotState());
}

}
