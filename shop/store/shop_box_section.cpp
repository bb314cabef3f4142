// The three treasure boxes: the crown chest opens with keys alone, the other two also for an advert now and then.
#include "data/player_system_unlock.h"
#include "shop/store/shop_window.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/shop_rows.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/analytics/change_reasons.h"
#include "services/analytics/ta_sdk.h"
#include "shop/boxes/shop_box_detail_window.h"
#include "shop/store/shop_pop_window.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

using BoxType = ShopPresenter::BoxType;

// AsKeysAllow is a marker, not a number of openings: OpeningsOf turns it into 1 or 10.
constexpr int AsKeysAllow = 0, Ten = 10;
// Gift pack groups that wait for a low guarantee compare their first parameter with this.
constexpr int KeyBoxLottery = 1;

constexpr std::pair<BoxType, const char *> Cards[] = {{BoxType::Merge_S, "loader_dfs_bg"},
													  {BoxType::Merge_Superior, "superior_com_dfs"},
													  {BoxType::Merge_Normal, "normal_com_dfs"}};

struct KeyButton {
	const char *path;
	BoxType type;
	int times;
};
constexpr KeyButton KeyButtons[] = {{"btn_dfs_open", BoxType::Merge_S, 1},
									{"btn_dfs_open10", BoxType::Merge_S, Ten},
									{"superior_com_dfs/btn_open", BoxType::Merge_Superior, AsKeysAllow},
									{"normal_com_dfs/btn_open", BoxType::Merge_Normal, AsKeysAllow}};

struct AdvertBox {
	const char *card;
	BoxType type;
	const char *click; // these two are what analytics call it
	int advertId;
};
constexpr AdvertBox AdvertBoxes[] = {{"superior_com_dfs", BoxType::Merge_Superior, "buy_highhero_button", 4},
									 {"normal_com_dfs", BoxType::Merge_Normal, "buy_normalhero_button", 3}};

int KeysHeld(const ShopBoxCfg &box) {
	return SimDataManager::Ins().GetResItemNum(box.OpenProp);
}

int OpeningsLeft(const ShopBoxCfg &box) {
	return std::max(ShopManager::Ins().GetBoxTimes(static_cast<BoxType>(box.BoxType)), 0);
}

// A fixed number stays as it is. For AsKeysAllow, 14 possible openings give 10, 9 give 1, and 0
// also gives 1, so the button then still names the price of a single opening.
int OpeningsOf(const ShopBoxCfg &box, int times) {
	return times != AsKeysAllow ? times : ShopManager::Ins().GetKeyOpenings(box) >= Ten ? Ten : 1;
}

// The text compares the keys held with those needed, such as 7/10, while the red dot goes by the
// openings that ShopManager allows.
void SetKeyButton(Pane button, const ShopBoxCfg &box, int times) {
	const int held = KeysHeld(box), needed = OpeningsOf(box, times);
	button.SetText("title", Tr(needed == Ten ? "SHOP_BOX_BUY_TEN" : "SHOP_BOX_BUYONE"));
	button.SetIcon("icon", RewardTools::IconOf(box.OpenProp));
	button.SetText("text_num", fmt::format("{}/{}", PopUpTools::PriceMarkup(held, held >= needed), needed));
	button.SetPage("reddot", ShopManager::Ins().GetKeyOpenings(box) >= needed);
}

void SetCounts(Pane card, const ShopBoxCfg &box) {
	const auto type = static_cast<BoxType>(box.BoxType);
	// At least 1, so that the text never promises the sure reward in 0 openings. It is hidden for
	// a box without sure rewards.
	const int toSure = std::max(ShopManager::Ins().GetOpensToSure(type, 0), 1);
	card.SetText("text_residues", Tr("SHOP_BOX_BUYTIME", OpeningsLeft(box), box.BuyTimes));
	card.SetVisible("text_sure", ShopData::SureRewardCount(box) > 0);
	card.SetText("text_sure",
				 Tr("SHOP_Hero_BOX_BAODI1", fmt::format("[color=#ECD000][size=35]{}[/size][/color] ", toSure)));
}

// Shows the two largest units and drops the rest: 90000 seconds become 1 day and 1 hour, 3700
// become 1 hour and 1 minute, 59 become 0 minutes and 59 seconds.
std::string WaitText(int64_t seconds) {
	if (seconds >= SecondsPerDay)
		return Tr("SHOP__BOX_FREETIME2", seconds / SecondsPerDay, seconds % SecondsPerDay / SecondsPerHour);
	if (seconds >= SecondsPerHour)
		return Tr("SHOP__BOX_FREETIME3", seconds / SecondsPerHour, seconds % SecondsPerHour / SecondsPerMinute);
	return Tr("SHOP__BOX_FREETIME4", seconds / SecondsPerMinute, seconds % SecondsPerMinute);
}

// Tells how many openings remain until the last of the box's sure rewards. The count is always
// that of Merge_S, so it fits only a call for that box.
void AnnounceLottery(const ShopBoxCfg &box) {
	Struct::LotteryEventMessage message;
	message.Type = KeyBoxLottery;
	message.GuaranteeTimes = ShopManager::Ins().GetOpensToSure(BoxType::Merge_S, box.BoxRewardLast.size() - 1);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnLottery, message);
}

}

void ShopPresenter::BindBoxes() {
	for (const auto &[type, card] : Cards)
		Inside(card).OnClick("btn_info",
							 [box = type] { VadoZavu::UIMgr().ShowWindow<ShopBoxDetailPresenter>(Args(box)); });
	// The handlers may keep references to these rows, because both tables live as long as the
	// program.
	for (const KeyButton &button : KeyButtons)
		OnClick(button.path, [this, &button] { OpenTreasureBox(button.type, button.times); });
	for (const AdvertBox &box : AdvertBoxes)
		Inside(box.card).OnClick("btn_ad", [this, &box] { OpenBoxByAd(box.type); });
}

// It comes with the lantern tree, and is only to be looked at.
void ShopPresenter::CheckFruitBox() {
	SetVisible("group_fruit_box",
			   SystemUnlockManager::Ins().CheckSystemUnlock(SystemUnlockManager::Feature::DivineTree));
}

void ShopPresenter::RefreshBoxShop() {
	// A box without its row is skipped here and below, and its card keeps what it showed before.
	for (const auto &[type, card] : Cards)
		if (const ShopBoxCfg *box = ShopManager::GetCfgByBoxType(type))
			SetCounts(Inside(card), *box);
	for (const KeyButton &button : KeyButtons)
		if (const ShopBoxCfg *box = ShopManager::GetCfgByBoxType(button.type))
			SetKeyButton(Inside(button.path), *box, button.times);
	UpdateBoxAd();
}

void ShopPresenter::UpdateBoxAd() {
	bool isOneReady = false;
	for (const AdvertBox &box : AdvertBoxes) {
		// Above 0 the card shows the waiting time instead of the advert. One box that is ready is
		// enough for the red dot of the section.
		const int64_t wait = ShopManager::Ins().GetSecondsToAdvert(box.type);
		Inside(box.card).SetPage("state", wait > 0);
		if (wait > 0)
			Inside(box.card).SetText("text_box_time", Tr("SHOP__BOX_FREETIME1") + WaitText(wait));
		isOneReady |= wait <= 0;
	}
	SetRedDot(Section::Box, isOneReady);
}

void ShopPresenter::OpenTreasureBox(BoxType type, int times) {
	ShopManager &shop = ShopManager::Ins();
	const ShopBoxCfg *box = ShopManager::GetCfgByBoxType(type);
	// Worked out again at the tap, by the same function that labelled the button, since the keys
	// may have changed since the last refresh.
	const int openings = box ? OpeningsOf(*box, times) : 0;
	// Checked before any key is spent, so a tap beyond the openings left costs nothing.
	if (!box || OpeningsLeft(*box) < openings)
		return;
	// The keys are taken first. If that fails, the player gets the hint and the box stays shut.
	if (!SimDataManager::Ins().ConsumeResItemList({{box->OpenProp, openings}},
												  TAEvents::NewResChangeReason::ShopBoxConsume))
		return SimTools::ShowStringTipHud("SHOP_Hero_BOX_TIP");
	// The table and OpeningsOf yield nothing but 1 and 10, so the other branch means ten.
	if (openings == 1)
		shop.OpenTreasureBoxOnceNew(type, BoxPayment::Key);
	else
		shop.OpenTreasureBoxTenthNew(type, BoxPayment::Key);
	// Sent after the opening, so that the listeners for a low guarantee see the count that this
	// opening has left.
	if (type == BoxType::Merge_S)
		AnnounceLottery(*box);
}

void ShopPresenter::OpenBoxByAd(BoxType type) {
	if (ShopManager::Ins().GetSecondsToAdvert(type) > 0)
		return;
	// The type has to be one of AdvertBoxes, as the result of the search is used unchecked.
	// BindBoxes passes only types from that table.
	const AdvertBox &box = *std::ranges::find(AdvertBoxes, type, &AdvertBox::type);
	TrackClick(box.click);
	// The box opens once the callback comes, whatever isVip says. A played advert is reported only
	// when it is false.
	OfferAdvert("Q3_AD_Tip2", [&box](bool isVip) {
		ShopManager::Ins().OpenTreasureBoxOnceNew(box.type, BoxPayment::Advert);
		if (!isVip)
			TASDK::Track(TAEvents::AdPlaySuccess, TAParams::AdPlaySuccess{box.advertId}, true);
	});
}

// The four methods from here on show what a box has yielded and then refresh the shop, so that its
// counts, waiting times and red dots follow the opening.
void ShopPresenter::OpenOnceSuccessNew(const ShopPopItem &card, BoxType type) {
	Pop().ShowOpenOnceNew(card, type);
	Refresh();
}

void ShopPresenter::OpenTenthSuccessNew(const ItemsStruct &fixed, const std::vector<ShopPopItem> &cards, BoxType type) {
	Pop().ShowOpenTenthNew(fixed, cards, type);
	Refresh();
}

void ShopPresenter::OpenOnceSuccess(const RewardShow &reward, BoxType type) {
	Pop().ShowOpenOnce(reward, type);
	Refresh();
}

void ShopPresenter::OpenTenthSuccess(const ItemsStruct &fixed, const std::vector<RewardShow> &rewards, BoxType type) {
	Pop().ShowOpenTenth(fixed, rewards, type);
	Refresh();
}

}
