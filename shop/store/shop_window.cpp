/*
 * Runs the shop page as a whole: it opens the page at a section, refills the sections when
 * something was bought or the day changes, and keeps the tabs in step with the scrolling. The
 * table Places ties each section to its tab and its group, and both ways, from a tab to a scroll
 * position and from a scroll position to a tab, go through it. Purchases, adverts and the change
 * of day end in Refresh, which redoes the sections together instead of tracking what changed. An
 * advert's reward waits in _advertReward from the offer until the advert reports back.
 */
#include "shop/store/shop_window.h"

#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "engine/ui/list.h"
#include "engine/ui/scroller.h"
#include "hub/city/city_presenter.h"
#include "hub/tabs/main_tag_window.h"
#include "player/language/language_manager.h"
#include "player/time/time_tools.h"
#include "services/analytics/ta_sdk.h"
#include "shop/store/shop_pop_window.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/res_bar.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::EMainBtnTag;

namespace Main {
namespace {

using Section = ShopPresenter::Section;

constexpr float Lookahead = 240; // root units: a section has its tab a little before it reaches the top

// StartOf and SetRedDot use a section's number as its index here, so a new section needs its row
// at the very place it has in the enumeration.
struct Place {
	Section section;
	const char *tab, *group;
};
// From top to bottom, which is the order of the enumeration.
constexpr Place Places[] = {{Section::ChapterGift, "btn_chapter", "com_chapter_gift"},
							{Section::Box, "btn_box", "group_box"},
							{Section::Key, "btn_key", "com_key"},
							{Section::Diamond, "btn_diamond", "group_diamond"},
							{Section::Gold, "btn_gold", "group_gold"},
							{Section::DailyShop, "btn_daily", "group_daily_gift_group"},
							{Section::Chest, "btn_chest", "com_chest"}};

}

void ShopPresenter::OpenAt(Section section) {
	ShopPresenter &shop = VadoZavu::UIMgr().ShowWindow<ShopPresenter>(Args(static_cast<int>(section)));
	// The argument serves a window that has yet to load, whose OnOpened reads it. One that is
	// loaded already is sent to the section directly.
	if (shop.GetIsLoadDone())
		shop.OnNavigationClick(section);
}

ShopPresenter::ShopPresenter() : Window("ShopWin", UILayer::BaseWin, CacheTime::Max) {
	Offer("GetTwoBoxGuide", FindHook(*this, "loader_dfs_bg"));
	Offer("TwoBoxClickGuide", [](const Args &) { return std::any(); }); // the tutorial only points there
	Offer("GetSuperBoxGuide", FindHook(*this, "btn_dfs_open"));
	Offer("SuperBoxClickGuide", ClickHook(*this, "btn_dfs_open"));
	// The comma runs the call first and then yields an empty std::any, since a hook has to return
	// one.
	Offer("Scroll", [this](const Args &args) { return Page().SetFraction(args.Get<float>(0)), std::any(); });
}

void ShopPresenter::OnCreated() {
	ResourcesBar::Host(*this);
	OnClick("btn_return", [this] { OnReturnBtnClick(); });
	for (const Place &place : Places)
		OnClick(place.tab, [this, section = place.section] { OnNavigationClick(section); });
	Page().onScroll.Set([this] { OnShopScroll(); });
	BindBoxes();

	engine::ui::Scroller &gifts = Child<engine::ui::List>("list_gift").Scrolling();
	gifts.onPageChanged.Set([this] { UpdateChapterScroll(); });
	OnClick("btn_left", [&gifts] { gifts.ScrollToPage(gifts.Page() - 1); });
	OnClick("btn_right", [&gifts] { gifts.ScrollToPage(gifts.Page() + 1); });
}

void ShopPresenter::OnOpened(const Args &args) {
	Pop();
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>())
		tabs->BottomTagChange(EMainBtnTag::Shop, false);
	Listen({EventConfig::DailyChange, EventConfig::OnBuyShopGoods}, [this] { Refresh(); });
	CheckFruitBox();
	// Comes before the jump, because StartOf reads whether a group is visible and where it lies,
	// and the refill may change both.
	Refresh();
	// The range is tested here because StartOf indexes the table without a test. With seven rows,
	// 0 to 6 pass, while -1 and 7 lead to no jump, just as a missing argument does.
	if (const int *section = args.Find<int>(0); section && *section >= 0 && *section < std::ssize(Places))
		OnNavigationClick(static_cast<Section>(*section));
}

void ShopPresenter::OnSecond() {
	for (const char *countdown : {"text_countdown", "text_daily_gift_countdown"})
		SetText(countdown, CommonTools::TimeToResetText());
	UpdateBoxAd();
}

void ShopPresenter::OnClosed() {
	VadoZavu::UIMgr().HideWindow<ShopPopPresenter>();
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::Shop);
}

ShopPopPresenter &ShopPresenter::Pop() {
	return VadoZavu::UIMgr().ShowWindow<ShopPopPresenter>();
}

// One purchase may change any section: a key of the day's goods is also a box that can be opened.
void ShopPresenter::Refresh() {
	SetChapterGift();
	RefreshBoxShop();
	RefreshResGoods(ShopResType::Key, "key_list");
	RefreshResGoods(ShopResType::Diamond, "list_diamond");
	RefreshResGoods(ShopResType::Gold, "list_gold");
	RefreshDailyGifts();
	RefreshDailyGoods();
	RefreshChestShop();
	// Sections may have appeared, gone or moved without any scrolling, so the lit tab is worked
	// out anew once they are all filled.
	OnShopScroll();
	CityPresenter::RefreshButton(SystemDefine::PlayerSystemUnlock::Shop);
}

void ShopPresenter::OnReturnBtnClick() {
	Close();
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>())
		tabs->BottomTagChange(EMainBtnTag::Combat, true);
}

void ShopPresenter::OfferAdvert(std::string_view questionKey, std::function<void(bool isVip)> reward) {
	// Stored before the dialog is asked for, so the reward is in place however soon the advert
	// reports back. A later offer replaces an earlier one that was never used.
	_advertReward = std::move(reward);
	ADTool::CheckOrShowAdConfirmDialog(Tr(questionKey), *this);
}

void ShopPresenter::OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool isVip) {
	// The member is emptied before the reward runs. So one offer pays once, and a reward that
	// offers another advert doesn't have its new reward wiped afterwards.
	if (const auto reward = std::exchange(_advertReward, nullptr))
		reward(isVip);
	Refresh();
}

void ShopPresenter::TrackClick(std::string button) {
	TASDK::Track(TAEvents::ButtonClick, TAParams::ButtonClick{std::move(button)}, true);
}

// Tabs

engine::ui::Scroller &ShopPresenter::Page() const {
	return Inside("com_shop").Content().MakeScroller();
}

std::optional<float> ShopPresenter::StartOf(Section section) const {
	const engine::ui::Element &group = Child(Places[static_cast<int>(section)].group);
	// A hidden group has no start, which keeps it out of both the jumps and the choice of the lit
	// tab.
	return group.IsVisible() ? std::optional(group.Y()) : std::nullopt;
}

void ShopPresenter::OnNavigationClick(Section section) {
	if (const std::optional<float> start = StartOf(section))
		Page().ScrollTo({0, *start}, true);
	else
		SimTools::ShowStringTipHud("Tips_giftpack_error_1");
}

// The last section is too short to reach the top, so the page's end stands for it.
void ShopPresenter::OnShopScroll() {
	// Stays the choice when no visible section has come near enough.
	Section reached = Section::Box;
	// A page that fits its view is not taken as being at its end, or the last tab could be lit
	// from the start.
	const bool isAtEnd = Page().CanScroll() && Page().IsAtEnd();
	// The last row that qualifies wins, which relies on the table running from top to bottom.
	// Scrolled to 1000, the page accepts starts up to 1240: of sections at 600, 1200 and 1900 the
	// second is reached. Pulled above the top, it counts as 0.
	for (const Place &place : Places)
		if (const std::optional<float> start = StartOf(place.section))
			if (isAtEnd || *start <= std::max(Page().Position().y, 0.f) + Lookahead)
				reached = place.section;
	SelectTab(reached);
}

void ShopPresenter::SelectTab(Section section) {
	for (const Place &place : Places)
		Inside(place.tab).SetPage("style", place.section == section);
}

void ShopPresenter::SetRedDot(Section section, bool isShown) {
	Inside(Places[static_cast<int>(section)].tab).SetPage("status", isShown);
}

}
