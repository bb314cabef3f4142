#include "heroes/roster/hero_v2_presenter.h"

#include "data/tables/hero_rows.h"
#include "heroes/cards/card_camp_window.h"
#include "heroes/cards/cards_window.h"
#include "heroes/equipment/equip_window.h"
#include "heroes/roster/hero_info_window.h"
#include "hub/tabs/main_tag_window.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/random_tools.h"
#include "player/tools/world_tools.h"
#include "ui/common/res_bar.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Element;
using Main::SystemDefine::SoundNameDefine;

namespace Main {
namespace {

constexpr int CardMilliseconds = 5000;

void ShowDetails(const HeroItemShow &hero) {
	VadoZavu::UIMgr().ShowWindow<HeroInfoPresenter>(hero.Uid.empty() ? Args(EHeroInfoType::Cid, hero.Id)
																	 : Args(EHeroInfoType::Uid, hero.Uid));
	SoundManager::Ins().PlayEft(SoundNameDefine::ClickTheButton);
}

std::vector<HeroItemShow> OwnedHeroes(bool excludeDressed) {
	std::vector<HeroItemShow> heroes;
	for (const HeroData *hero : HeroSystemManager::Ins().GetAllUnlockedHeros(excludeDressed)) {
		heroes.push_back(HeroTool::HeroData2HeroItemShow(*hero));
		if (hero->IsDressed())
			heroes.back().Banner = Tr(hero == HeroTool::GetFighter() ? "Hero_Fights" : "Hero_15");
	}
	return heroes;
}

std::vector<HeroItemShow> HeroesToMeet() {
	std::vector<HeroItemShow> heroes;
	for (const HeroCfg *cfg : HeroSystemManager::Ins().GetAllLockedHeros()) {
		HeroItemShow &hero = heroes.emplace_back(HeroTool::HeroConfig2HeroItemShow(*cfg));
		hero.State = hero.Cards.IsFull() ? EHeroShowState::CanSummon : EHeroShowState::HeroLocked;
	}
	return heroes;
}

}

void HeroV2Presenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] {
		ShowTabBar(true); // the shop is reached through it, before this window has closed
		Close();
	});
	CloseOn({"btn_close"});
	OnClick("btn_done", [this] { OnEditDoneClick(); });
	OnClick("tag2", [this] { OnEditDoneClick(); });
	OnClick("btn_switch", [] { VadoZavu::UIMgr().ShowWindow<CardCampPresenter>(); });
	OnClick("btn_cards",
			[] { VadoZavu::UIMgr().ShowWindow<CardsPresenter>(Args(HeroSystemManager::Ins().GetCurrentCamp())); });
}

void HeroV2Presenter::OnOpened(const Args &) {
	SetEditMode(_mode);
	RefreshView();
	RefreshCardPreview();
}

void HeroV2Presenter::OnClosed() {
	_preview.reset();
	ShowTabBar(true);
	EquipPresenter::RefreshIfOpen(); // another may fight now
}

// The lists

void HeroV2Presenter::RefreshIfOpen() {
	if (auto *roster = VadoZavu::UIMgr().GetWindow<HeroV2Presenter>())
		roster->RefreshView();
}

void HeroV2Presenter::RefreshView() {
	RefreshLineup();
	RefreshCollection();
	RefreshPool();
}

void HeroV2Presenter::RefreshLineup() {
	std::vector<HeroItemShow> lineup;
	for (const auto &[location, hero] : HeroRoleManager::Ins().GetAllHeroWithLocation())
		lineup.push_back(HeroTool::HeroData2HeroItemShow(*hero));
	View().SetLineup(lineup, _mode, std::bind_front(&HeroV2Presenter::OnPlaceClick, this));
	View().SetFighter(HeroTool::GetFighter());
}

void HeroV2Presenter::RefreshCollection() {
	View().SetHeroes("lab_locked", OwnedHeroes(false),
					 [this](const HeroItemShow &hero, Element &card) { ShowHeroPop(hero, card, false); });
	View().SetHeroes("lab_unlocked", HeroesToMeet(), [](const HeroItemShow &hero, Element &) { ShowDetails(hero); });
}

void HeroV2Presenter::RefreshPool() {
	if (_mode == EEditMode::DeployMode)
		View().SetHeroes("lab_pool", {*_selectHero}, [](const HeroItemShow &, Element &) {});
	else if (_mode == EEditMode::SelectMode)
		View().SetHeroes("lab_pool", OwnedHeroes(true),
						 [this](const HeroItemShow &hero, Element &card) { ShowHeroPop(hero, card, false); });
}

// Taps on cards

void HeroV2Presenter::OnPlaceClick(int place, const HeroItemShow &hero, Element &card) {
	if (_mode == EEditMode::DeployMode)
		OnReadyPositionClick(place);
	else
		ShowHeroPop(hero, card, true);
}

void HeroV2Presenter::ShowHeroPop(const HeroItemShow &hero, Element &card, bool editOrEquip) {
	const auto offer = [this](std::string_view button, std::function<void()> action) {
		Inside("pop_hero").OnClick(button, [this, action] {
			View().HideHeroPop();
			action();
		});
	};
	offer("btn_detail", [hero] { ShowDetails(hero); });
	offer("btn_upgrade", [hero] { ShowDetails(hero); });
	offer("btn_edit", [this, hero] { _mode == EEditMode::Disable ? SelectMode() : TellInLine(hero); });
	offer("btn_equip", [this, hero] { hero.IsDressed ? TellInLine(hero) : DeployMode(hero); });
	View().ShowHeroPop(hero, CommonTools::GetGObjCenterTop(card), true, editOrEquip);
}

void HeroV2Presenter::TellInLine(const HeroItemShow &hero) {
	const HeroData *fighter = HeroTool::GetFighter();
	SimTools::ShowStringTipHud(fighter && fighter->Uid == hero.Uid ? "Hero_FightsAlready" : "Hero_InLineAlready");
}

// Editing the lineup

void HeroV2Presenter::SelectMode() {
	SetEditMode(EEditMode::SelectMode);
}

void HeroV2Presenter::DeployMode(const HeroItemShow &hero) {
	_selectHero = hero;
	if (HeroRoleManager::Ins().GetAllHeroWithLocation().size() > 1)
		SetEditMode(EEditMode::DeployMode);
	else
		OnReadyPositionClick(0); // there is no place to choose
}

void HeroV2Presenter::OnReadyPositionClick(int place) {
	if (!_selectHero)
		return;
	const auto lineup = HeroRoleManager::Ins().GetAllHeroWithLocation();
	const int location = lineup.empty() ? 0 : std::next(lineup.begin(), place)->first;
	const bool isPlaced = HeroRoleManager::Ins().EquipHero(_selectHero->Uid, location);
	_selectHero.reset();
	SetEditMode(_mode == EEditMode::DeployMode ? EEditMode::SelectMode : EEditMode::Disable);
	RefreshCollection();
	if (isPlaced)
		View().Welcome(place, _mode);
}

void HeroV2Presenter::OnReadyExchange(const HeroItemShow &first, const HeroItemShow &second) {
	HeroRoleManager::Ins().ExchangeHeroIndex(first.Uid, second.Uid);
	RefreshView();
}

void HeroV2Presenter::OnEditDoneClick() {
	SetEditMode(EEditMode::Disable);
}

void HeroV2Presenter::SetEditMode(EEditMode mode) {
	_mode = mode;
	View().SetEditMode(mode);
	ShowTabBar(mode == EEditMode::Disable);
	RefreshLineup();
	RefreshPool();
}

void HeroV2Presenter::ShowTabBar(bool isShown) {
	UIManager &windows = VadoZavu::UIMgr();
	if (!isShown)
		windows.HideWindow<MainTagPresenter>();
	else if (std::exchange(_hidesTabBar, false))
		windows.ShowWindow<MainTagPresenter>();
	_hidesTabBar = !isShown;
}

// The guild's cards

void HeroV2Presenter::RefreshCardPreview() {
	CardPreviewLoop().BoundTo(_preview.emplace());
}

engine::Task<> HeroV2Presenter::CardPreviewLoop() {
	const CardTribeCfg *camp = HeroSystemManager::Ins().GetCurrentCamp();
	if (!camp)
		co_return;
	const auto cards = CommonTools::UpSetList(HeroSystemManager::Ins().GetCampCards(camp->ID));
	for (size_t shown = 0; !cards.empty(); shown = (shown + 1) % cards.size()) {
		View().SetCampCardPreview(Tr(camp->TribeName), *cards[shown]);
		co_await engine::Milliseconds(CardMilliseconds);
	}
}

}
