#include "ui/common/advertisement_window.h"

#include "services/adverts/is_sdk.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/month_card/month_card_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

bool HasAdCard() {
	return MonthCardTool::IsMonthCardValid(SystemDefine::MonthCardType::AD);
}

void StartAdvert(const AdvertReceiver &listener) {
	if (!ISSDK::ShowRewardedVideo(ISSDK::DefaultPlacement, listener))
		SimTools::ShowStringTipHud("TIPS_NO_ADS_TO_LOOK");
}

}

void AdvertisementPresenter::OnCreated() {
	OnClick("btn_close", [this] { Choose(EAdConfirmType::Cancel); });
	OnClick("btn_cancel", [this] { Choose(EAdConfirmType::Cancel); });
	OnClick("btn_submit", [this] { Choose(EAdConfirmType::WatchAd); });
	OnClick("btn_ad", [this] { StartWhileOpen(OnAdCardBtnClick()); });
}

void AdvertisementPresenter::OnOpened(const Args &args) {
	_callback = args.Get<AdChoiceCallback>(1);
	SetText("ActMain/text_info", args.Get<std::string>(0));
	SetTitle("btn_ad", MonthCardTool::GetPriceText(MonthCardTool::AD_WEEKLY_CARD_ID));
}

void AdvertisementPresenter::Choose(EAdConfirmType choice) {
	_choice = choice;
	Close();
}

// The question stands aside meanwhile: the card's window lies on a lower layer.
engine::Task<> AdvertisementPresenter::OnAdCardBtnClick() {
	Content().SetVisible(false);
	co_await VadoZavu::UIMgr().ShowWindowAsync<AdMonthCardPresenter>();
	Choose(HasAdCard() ? EAdConfirmType::BuyCard : EAdConfirmType::Cancel);
}

// The choice is told only now, so that whoever hears it can ask the next question at once.
void AdvertisementPresenter::OnClosed() {
	const AdChoiceCallback callback = std::exchange(_callback, nullptr);
	const std::optional<EAdConfirmType> choice = std::exchange(_choice, std::nullopt);
	if (callback && choice)
		callback(*choice);
}

void ADTool::CheckOrShowAdConfirmDialog(std::string info, AdvertReceiver listener, AdChoiceCallback callback) {
	if (ISSDK::IsRewardFree())
		return StartAdvert(listener);
	AdChoiceCallback onChoice = [listener, callback = std::move(callback)](EAdConfirmType choice) {
		if (listener.Get() && choice != EAdConfirmType::Cancel)
			StartAdvert(listener);
		if (listener.Get() && callback)
			callback(choice);
	};
	VadoZavu::UIMgr().ShowWindow<AdvertisementPresenter>(Args(std::move(info), std::move(onChoice)));
}

}
