#include "account/support/feedback_window.h"

#include "account/developer/gm_tools.h"
#include "account/settings/settings_window.h"
#include "data/ui_paths.h"
#include "engine/app/engine.h"
#include "engine/ui/text_input.h"
#include "framework/game.h"
#include "framework/jxlite_log.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "services/analytics/change_reasons.h"
#include "services/analytics/ta_sdk.h"
#include "services/server/feedback_service.h"
#include "services/server/service_manager.h"
#include "ui/common/tip_hud_window.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int MostStars = 5;
constexpr int ShortestMessage = 15; // 16-bit units

std::string StarName(int star) {
	return fmt::format("loader_star{}", star);
}

bool IsDeveloperCode(const std::string &message) {
	return VadoZavu::Settings().IsOpenGM && !message.empty() &&
		   message == Game::Current().engine.preferences.GetText(FeedbackPresenter::DeveloperCodeKey);
}

void GrantReward(engine::Vec2 from) {
	SimDataManager::Ins().ChangeResItemNum(GameConfig::Diamond, GameConfig::Community::FeedbackAward,
										   TAEvents::NewResChangeReason::FeedbackReward,
										   {.isFly = true, .uiPos = from});
	SimDataManager::Ins().SetSendFeedback();
	PlayerManager::Ins().RefreshSettingBtn();
	if (auto *settings = VadoZavu::UIMgr().GetWindow<SettingsPresenter>()) {
		settings->RefreshShareView();
		settings->RefreshFeedbackState();
	}
}

}

bool FeedbackPresenter::IsRewardOffered() {
	return !ServiceConstant::IsOffline() && !SimDataManager::Ins().HasSendFeedback();
}

void FeedbackPresenter::OnCreated() {
	CloseOn({"btn_close"}); // not the mask: a stray tap would throw a long message away
	OnClick("btn_submit", [this] { Submit(); });
	for (int star = 1; star <= MostStars; ++star)
		OnClick(StarName(star), [this, star] { StarClick(star); });
}

void FeedbackPresenter::OnOpened(const Args &) {
	SetTitle("lab_award", std::to_string(GameConfig::Community::FeedbackAward));
	SetVisible("lab_award", IsRewardOffered());
}

engine::ui::TextInput &FeedbackPresenter::MessageInput() const {
	return Child<engine::ui::TextInput>("title_feedback");
}

void FeedbackPresenter::StarClick(int stars) {
	_star = stars;
	for (int star = 1; star <= MostStars; ++star)
		SetIcon(StarName(star),
				std::string(CommonDefine::PathDF::FeedbackWin) + (star <= stars ? "icon_star2" : "icon_star1"));
	Transition(StarName(stars) + "/bump").Play();
}

void FeedbackPresenter::Submit() {
	const std::string message = MessageInput().GetText();
	if (IsDeveloperCode(message)) {
		GMTools::Ins().IsDebug = true;
		return JXLiteLog::Log("Start Debug...");
	}
	if (_star == 0)
		return SimTools::ShowStringTipHud("MailBoxscoretips");
	if (MessageInput().Length() < ShortestMessage)
		return SimTools::ShowStringTipHud("connect_us_6");
	if (!VadoZavu::UIMgr().GetWindow<WaittingPresenter>())
		CheckFeedback({message, Child<engine::ui::TextInput>("title_mailbox").GetText(), _star,
					   Child("lab_award").RootArea().Center()});
}

// Not bound to the window: the waiting window has to go, whatever becomes of this one.
engine::Task<> FeedbackPresenter::CheckFeedback(Feedback feedback) {
	UIManager &windows = VadoZavu::UIMgr();
	windows.ShowWindow<WaittingPresenter>();
	try {
		co_await VadoZavu::ServiceMgr().GetService<FeedbackService>()->Report(feedback.message, feedback.address);
		if (IsRewardOffered())
			GrantReward(feedback.awardPlace);
		TASDK::Track(TAEvents::ConnectUs, TAParams::ConnetUs{feedback.message, feedback.address}, true);
		TASDK::Track(TAEvents::ScoreType, TAParams::ScoreType{feedback.stars}, true);
		if (auto *window = windows.GetWindow<FeedbackPresenter>())
			window->OnSent();
		SimTools::ShowStringTipHud("connect_us_7");
	} catch (const std::exception &) {
		SimTools::ShowStringTipHud("Tips_network_error_1");
	}
	windows.HideWindow<WaittingPresenter>();
}

void FeedbackPresenter::OnSent() {
	SetVisible("lab_award", false);
	MessageInput().SetText("");
}

}
