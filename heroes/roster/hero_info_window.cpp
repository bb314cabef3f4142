#include "heroes/roster/hero_info_window.h"

#include <algorithm>

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "framework/jxlite_log.h"
#include "heroes/display/hero_figure.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "heroes/upgrade_tools.h"
#include "player/equipment/equip_costs.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/self_data_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/change_reasons.h"
#include "services/analytics/ta_sdk.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

constexpr int StageCount = 5; // the way to the last level is shown in so many steps

bool IsGold(const ItemsStruct &item) {
	return item.Id == GameConfig::Gold;
}

void AnnounceLevel(const HeroData &hero) {
	Struct::OnHeroUpgrade upgrade;
	upgrade.Lv = hero.Lv;
	upgrade.Times = 1;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnPartUpgrade, upgrade);
	Struct::HeroLevelUpEventMessage levelUp;
	levelUp.HeroData = &hero;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnHeroLevelUp, levelUp);
	TASDK::Track(TAEvents::HeroLevel, TAParams::HeroLevel{.hero_id = hero.Cid, .level_num = hero.Lv}, true);
}

}

HeroInfoPresenter::HeroInfoPresenter() {
	Use("HeroInfoWin", VadoZavu::UIMgr().GetWindow<HeroV2Presenter>() ? UILayer::PopWin : UILayer::RewardWin);
	Offer("GetGuideHeroBtn", FindHook(*this, "btn_equip_hero"));
	Offer("OnGuideHeroBtnClick", ClickHook(*this, "btn_equip_hero"));
	Offer("GetOneKeyUpgrade", FindHook(*this, "btn_upgrade"));
	Offer("OnOneKeyBtnClick", ClickHook(*this, "btn_upgrade"));
	Offer("GetGuideCloseBtn", FindHook(*this, "btn_close"));
	Offer("OnGuideCloseBtnClick", ClickHook(*this, "btn_close"));
}

void HeroInfoPresenter::OnCreated() {
	CloseOnceOpen({"btn_close", "shadow"});
	OnClickOnceOpen("btn_equip_hero", [this] { OnHeroBtnClick(); });
	OnClick("btn_upgrade", [this] { OnUpgradeClick(); });
	CommonTools::CreatEffect(Child<Graph>("upgradeEffect"), "level-gained");

	engine::ui::Scroller &stages = Child<engine::ui::List>("list_main_skill").Scrolling();
	stages.onEnd.Add(*this, [this, &stages] { SetStagePageTag(stages.Page()); });
	for (int page = 0; page < StageCount; ++page)
		OnClick(fmt::format("stage{}", page + 1), [this, &stages, page] {
			stages.ScrollToPage(page);
			SetStagePageTag(page);
		});
	SetStagePageTag(0);
}

void HeroInfoPresenter::OnOpened(const Args &args) {
	SetVisible("upgradeEffect", false);
	_uid = args.Get<std::string>(1);
	if (args.Count() < 2) {
		JXLiteLog::LogError("HeroInfo Error");
		Close();
	} else if (args.Get<EHeroInfoType>(0) == EHeroInfoType::Cid) {
		const HeroCfg *cfg = VadoZavu::TableMgr().GetTableData<HeroCfg>(args.Get<int>(1));
		if (!cfg)
			return Close();
		const int level = args.Get<int>(2, 1);
		SetView(*cfg, level, {}, HeroTool::GetHpAndAtk(*cfg, level));
		SetPage("act_main/bottom_button_state", "table");
	} else if (Hero()) {
		RefreshHeroDataView();
	} else {
		JXLiteLog::LogError("uid = ", _uid, " 的英雄数据不存在！");
		Close();
	}
}

void HeroInfoPresenter::OnClosed() {
	SetVisible("upgradeEffect", false);
	HeroV2Presenter::RefreshIfOpen();
}

const HeroData *HeroInfoPresenter::Hero() const {
	const HeroData *hero = HeroSystemManager::Ins().GetHero(_uid);
	return hero && hero->Config() ? hero : nullptr;
}

// What is shown

void HeroInfoPresenter::RefreshHeroDataView() {
	const HeroData &hero = *Hero();
	const CardProgress cards = HeroTool::GetHeroProgress(hero.Cid);
	SetView(*hero.Config(), hero.Lv, cards, HeroTool::GetHpAndAtk(hero));
	SetPage("act_main/bottom_button_state", hero.IsDressed() ? "placed" : "home");
	if (const EquipLvCfg *step = HeroTool::NextStep(hero))
		return SetCost(EquipTool::ItemsOf(*step), cards);
	SetGrey("btn_upgrade", true);
	SetText("btn_upgrade/num", "-");
}

void HeroInfoPresenter::SetView(const HeroCfg &cfg, int level, CardProgress cards, HpAndAtk strength) {
	HeroTool::ShowHero(Child<Graph>("graph_hero"), &cfg);
	SetText("title_name", Tr(cfg.HeroName));
	SetText("text_desc", Tr(cfg.HeroDes));
	SetText("lv_value", fmt::format("Lv.{}/{}", level, cfg.HeroLv));
	SetText("title_pro1", std::to_string(strength.atk));
	SetText("title_pro2", std::to_string(strength.hp));
	SetVisible("material", false);

	const Pane card = Inside("hero_card");
	card.SetPage("green_arrow", 0);
	card.SetPage("quality", cfg.Quality - 1);
	card.SetText("text_tag", Tr(fmt::format("Q3_HeroQuality_Tip{}", cfg.Quality)));
	card.SetText("text_pb", HeroTool::ProgressText(cards));
	HeroTool::SetCardBar(card, "pb", cards);
	SetGift(cfg);
	SetStages(cfg);
}

void HeroInfoPresenter::SetGift(const HeroCfg &cfg) {
	const auto &items = VadoZavu::TableMgr().GetTable<BattleItemsCfg>();
	const BattleItemsCfg *gift = cfg.SkillID.empty() ? nullptr : items.Find(cfg.SkillID.front());
	const bool isTold = gift && !gift->Text.empty() && !gift->Text[0].empty();
	SetVisible("gift", isTold);
	if (!isTold)
		return;
	SetIcon("gift", gift->Icon);
	SetTitle("gift", Tr(gift->Name));
	SetText("gift/text_effect", Tr(gift->Text[0][0]));
}

// Lacking gold doesn't grey the button: a tap then leads to where gold is sold.
void HeroInfoPresenter::SetCost(const std::vector<ItemsStruct> &cost, CardProgress cards) {
	const auto material = std::ranges::find_if_not(cost, IsGold), gold = std::ranges::find_if(cost, IsGold);
	const bool isUpgradable = cards.IsFull() && (material == cost.end() || UpgradeTools::IsHeld(*material));
	SetGrey("btn_upgrade", !isUpgradable);
	SetPage("hero_card/green_arrow", isUpgradable);
	SetText("btn_upgrade/num",
			gold == cost.end() ? "0" : PopUpTools::PriceMarkup(gold->Num, UpgradeTools::IsHeld(*gold)));

	const ItemsCfg *item = material == cost.end() ? nullptr : VadoZavu::TableMgr().GetTableData<ItemsCfg>(material->Id);
	if (!item)
		return;
	const int held = SimDataManager::Ins().GetResItemNum(item->ID);
	SetVisible("material", true);
	SetIcon("material", item->Icon);
	SetTitle("material",
			 fmt::format("{}/{}", PopUpTools::PriceMarkup(held, UpgradeTools::IsHeld(*material)), material->Num));
	OnClick("material", [item, held] { PopUpTools::ShowPopUp(item->ID, held); });
}

void HeroInfoPresenter::SetStages(const HeroCfg &cfg) {
	FillList("list_main_skill", StageCount, [this, &cfg](int stage, Pane page) {
		const int level = std::max(cfg.HeroLv * (stage + 1) / StageCount, 1);
		const HpAndAtk strength = HeroTool::GetHpAndAtk(cfg, level);
		SetTitle(fmt::format("stage{}", stage + 1), Tr("EQUIP_LEVEL") + std::to_string(level));
		page.SetTitle("atk", std::to_string(strength.atk));
		page.SetTitle("hp", std::to_string(strength.hp));
	});
}

void HeroInfoPresenter::SetStagePageTag(int page) {
	for (int stage = 0; stage < StageCount; ++stage)
		SetPage(fmt::format("stage{}/selected", stage + 1), stage == page);
}

// Training

// What the player holds may have changed since the button was drawn.
void HeroInfoPresenter::OnUpgradeClick() {
	if (!Hero())
		return;
	RefreshHeroDataView();
	if (HeroTool::NextStep(*Hero()) && Child("btn_upgrade").IsGrey())
		return;
	const HpAndAtk before = HeroTool::GetHpAndAtk(*Hero());
	if (Train())
		UpgradeAnim(before);
}

bool HeroInfoPresenter::Train() {
	const HeroData *hero = Hero();
	const EquipLvCfg *step = hero ? HeroTool::NextStep(*hero) : nullptr;
	if (!step) {
		SimTools::ShowStringTipHud("PART_FULL_LEVEL");
		return false;
	}
	const std::vector<ItemsStruct> cost = EquipTool::ItemsOf(*step);
	if (hero->CardNum < step->UpUseCard ||
		!SimDataManager::Ins().ConsumeResItemList(cost, TAEvents::NewResChangeReason::HeroUpgradeConsume)) {
		UpgradeTools::TellWhatLacks(cost);
		return false;
	}
	HeroSystemManager::Ins().UpgradeHero(_uid, step->UpUseCard);
	SelfDataManager::Ins().UpdateDressHeros();
	RefreshHeroDataView();
	HeroV2Presenter::RefreshIfOpen();
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::EquipUpgrade);
	AnnounceLevel(*Hero());
	return true;
}

void HeroInfoPresenter::UpgradeAnim(HpAndAtk before) {
	const HpAndAtk now = HeroTool::GetHpAndAtk(*Hero());
	SetText("gain_atk", fmt::format("+{}", now.atk - before.atk));
	SetText("gain_hp", fmt::format("+{}", now.hp - before.hp));
	CommonTools::ReplayEffect(Child<Graph>("upgradeEffect"));
	HeroTool::PlayOnce(Child<Graph>("graph_hero"), "win");
	Transition("act_main/upgrade").Play();
}

// The lineup

void HeroInfoPresenter::OnHeroBtnClick() {
	const HeroData *hero = Hero();
	if (!hero)
		return;
	if (!hero->IsDressed()) {
		if (auto *roster = VadoZavu::UIMgr().GetWindow<HeroV2Presenter>())
			roster->DeployMode(HeroTool::HeroData2HeroItemShow(*hero));
	} else if (HeroRoleManager::Ins().UnloadHero(_uid)) {
		HeroV2Presenter::RefreshIfOpen();
	} else {
		return SimTools::ShowStringTipHud("Hero_LastOne");
	}
	Close();
}

}
