#include "hub/tabs/main_tag_window.h"

#include "data/player_system_unlock.h"
#include "engine/app/engine.h"
#include "heroes/equipment/equip_window.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "heroes/technology/technology_window.h"
#include "hub/campaign/main_level_window.h"
#include "hub/city/city_presenter.h"
#include "modes/challenge/challenge_tag_window.h"
#include "modes/chess/chess_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/chests/treasure_chest_window.h"
#include "shop/store/shop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::BtnState;
using Main::SystemDefine::PlayerSystemUnlock;

namespace Main {
namespace {

using Tab = MainTagPresenter::Tab;

constexpr Tab AllTabs[] = {Tab::Shop, Tab::Equip, Tab::Combat, Tab::Chess, Tab::Temp2};
constexpr double SlideSeconds = 0.2;

std::string ButtonOf(Tab tab) {
	return fmt::format("btn{}", static_cast<int>(tab));
}

// Or a toast tells why not.
template <class Presenter> bool ShowIfUnlocked(PlayerSystemUnlock feature, const Args &args = {}) {
	if (!SystemUnlockManager::Ins().CheckOrTellWhyNot(feature))
		return false;
	VadoZavu::UIMgr().ShowWindow<Presenter>(args);
	return true;
}

// These two answer whether the player is now behind that tab.

bool OnShopBtnClick(const Args &args) {
	return ShowIfUnlocked<ShopPresenter>(PlayerSystemUnlock::Shop, args);
}

bool OnEquipBtnClick() {
	VadoZavu::UIMgr().ShowWindow<EquipPresenter>();
	return true;
}

// These lie over the hub without a tab of their own, so every tab leads out of them.
void HidePagesWithoutTab() {
	VadoZavu::UIMgr().HideWindow<HeroV2Presenter>();
	VadoZavu::UIMgr().HideWindow<TechnologyPresenter>();
	VadoZavu::UIMgr().HideWindow<ChallengeTagPresenter>();
}

}

MainTagPresenter::MainTagPresenter()
	: Window("MainTagWin", UILayer::MainTagWin, CacheTime::Max, WindowRole::PartOfHub) {
	Offer("GetShopBtnGuide", FindHook(*this, ButtonOf(Tab::Shop)));
	Offer("OnShopBtnClickGuide", ClickHook(*this, ButtonOf(Tab::Shop)));
	Offer("GetGuideChallengeBtn", FindHook(*this, ButtonOf(Tab::Combat)));
	Offer("OnGuideChallengeBtnClick", ClickHook(*this, ButtonOf(Tab::Combat)));
	Offer("GetHeroGuide", FindHook(*this, ButtonOf(Tab::Equip)));
	Offer("OnHeroClickGuide", &MainTagPresenter::OnHeroClickGuide);
}

void MainTagPresenter::OnCreated() {
	for (const Tab tab : AllTabs) {
		OnClick(ButtonOf(tab), [this, tab] { OnTap(tab); });
		TabButton(tab).SetPage("style", tab == _currentIdx);
	}
	RefreshLight(false);
	RefreshBtnStatus(Tab::Temp2, BtnState::Lock);
}

Pane MainTagPresenter::TabButton(Tab tab) const {
	return Inside(ButtonOf(tab));
}

void MainTagPresenter::OnTap(Tab tab) {
	if (_tagTimer < TapPauseSeconds)
		return;
	BottomTagChange(tab, true);
	if (tab == _currentIdx)
		HidePagesWithoutTab();
	TabButton(tab).Transition(tab == _currentIdx ? "spring" : "refuse").Play();
}

// A tab's window calls this again as it opens, and finds its tab selected already: that is no reason to pause anew.
void MainTagPresenter::BottomTagChange(Tab tab, bool isClick, const Args &args) {
	if (isClick || tab != _currentIdx)
		_tagTimer = 0;
	if (tab == _currentIdx || OpenWindowOf(tab, isClick, args))
		SetTagBtnStatus(tab);
}

bool MainTagPresenter::OpenWindowOf(Tab tab, bool isClick, const Args &args) {
	switch (tab) {
		case Tab::Shop: return !isClick || OnShopBtnClick(args);
		case Tab::Equip: return !isClick || OnEquipBtnClick();
		case Tab::Combat:
			VadoZavu::UIMgr().ShowWindow<MainLevelPresenter>(args);
			VadoZavu::UIMgr()
				.ShowWindow<CityPresenter>(args)
				.RefreshAllBtn(); // it was never closed, so no hook does it
			return true;
		case Tab::Chess: Start(OnChessBtnClick()); return !isClick;
		default: SimTools::ShowStringTipHud("Tips_unlock_error_1"); return false;
	}
}

// The server may have to be asked first, so this tab is selected afterwards.
engine::Task<> MainTagPresenter::OnChessBtnClick() {
	if (!SystemUnlockManager::Ins().CheckOrTellWhyNot(PlayerSystemUnlock::AutoChess))
		co_return;
	const bool hasEntered = co_await ChessManager::Ins().CheckAndEnterChess();
	if (hasEntered)
		SetTagBtnStatus(Tab::Chess);
}

bool MainTagPresenter::OnChallengeBtnClick() {
	return ShowIfUnlocked<ChallengeTagPresenter>(PlayerSystemUnlock::FightDay);
}

bool MainTagPresenter::OnTalentClick() {
	return ShowIfUnlocked<TechnologyPresenter>(PlayerSystemUnlock::Power);
}

void MainTagPresenter::SetTagBtnStatus(Tab tab) {
	for (const Tab each : AllTabs)
		TabButton(each).SetPage("style", each == tab);
	if (tab != Tab::Shop)
		VadoZavu::UIMgr().HideWindow<ShopPresenter>();
	if (tab != Tab::Combat) {
		VadoZavu::UIMgr().HideWindow<MainLevelPresenter>();
		VadoZavu::UIMgr().HideWindow<TreasureChestPresenter>();
	}
	if (tab != Tab::Equip)
		VadoZavu::UIMgr().HideWindow<EquipPresenter>();
	if (std::exchange(_currentIdx, tab) == tab)
		return;
	HidePagesWithoutTab();
	RefreshLight(true);
}

void MainTagPresenter::RefreshLight(bool isAnimated) {
	engine::ui::Element &light = Child("img_highlight");
	const float goal = TabButton(_currentIdx).Content().X();
	_slide.Kill();
	if (!isAnimated)
		return light.SetX(goal);
	_slide = Content().GetRoot().GetEngine().tweens.Change<float>(light, light.X(), goal, SlideSeconds,
																  [&light](float x) { light.SetX(x); },
																  {.ease = engine::EaseType::CubicOut});
}

void MainTagPresenter::RefreshBtnStatus(Tab tab, BtnState state) {
	TabButton(tab).SetPage("status", static_cast<int>(state));
}

engine::ui::Element *MainTagPresenter::GetObjectWithName(std::string_view name) const {
	return Inside("com_tag").Content().FindChild(name);
}

void MainTagPresenter::OnHeroClickGuide() {
	if (auto *campaign = VadoZavu::UIMgr().GetWindow<MainLevelPresenter>())
		campaign->OpenRefreshView();
	Content().GetRoot().FireClick(Child(ButtonOf(Tab::Equip)));
}

}
