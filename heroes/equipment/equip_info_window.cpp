#include "heroes/equipment/equip_info_window.h"

#include "data/event_ids.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "engine/ui/graph.h"
#include "framework/jxlite_log.h"
#include "heroes/equipment/equip_window.h"
#include "heroes/upgrade_tools.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/equipment/equip_costs.h"
#include "player/equipment/equip_role_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

constexpr int FirstEffectIcon = 2;
constexpr float RibbonHeight = 72; // of the title, over the dialog's edge

bool IsAtMax(const EquipData &piece) {
	return EquipTool::IsMaxLv(*piece.Config(), piece.Lv);
}

std::vector<ItemsStruct> GetUpgradeCostForNextLevel(const EquipData &piece) {
	return IsAtMax(piece) ? std::vector<ItemsStruct>() : EquipTool::GetUpgradeCost(*piece.Config())[piece.Lv];
}

std::string PriceText(const std::vector<ItemsStruct> &cost) {
	std::string text;
	for (const ItemsStruct &item : cost)
		text += fmt::format("{}<img src='{}' height='120%'/> {}", text.empty() ? "" : "   ",
							item.Config ? item.Config->Icon : "", item.Num);
	return text;
}

}

EquipInfoPresenter::EquipInfoPresenter() {
	Use("EquipInfoWin", VadoZavu::UIMgr().GetWindow<EquipPresenter>() ? UILayer::PopWin : UILayer::RewardWin);
	Offer("GetGuideUpgradeBtn", FindHook(*this, "btn_onekey_upgrade"));
	Offer("OnGuideUpgradeBtnClick", ClickHook(*this, "btn_onekey_upgrade"));
	Offer("GetGuideSubject", FindHook(*this, "act_main"));
	Offer("GetGuideEquipBtn", FindHook(*this, "btn_equip"));
	Offer("OnGuideEquipBtnClick", ClickHook(*this, "btn_equip"));
}

void EquipInfoPresenter::OnCreated() {
	CloseOn({"shadow", "btn_close"});
	OnClick("btn_equip", [this] { Equip(); });
	OnClick("btn_upgrade", [this] {
		if (MayPressUpgrade())
			Upgrade();
	});
	OnClick("btn_onekey_upgrade", [this] {
		if (MayPressUpgrade())
			OneKeyUpgrade();
	});
	CommonTools::CreatEffect(Child<Graph>("upgradeEffect"), "level-gained");
}

void EquipInfoPresenter::OnOpened(const Args &args) {
	SetVisible("upgradeEffect", false);
	SetVisible("cost", false);
	_uid = args.Get<std::string>(1);
	const bool isPreview = args.Count() >= 2 && args.Get<EEquipInfoType>(0) == EEquipInfoType::Cid;
	if (const EquipCfg *cfg = isPreview ? VadoZavu::TableMgr().GetTableData<EquipCfg>(args.Get<int>(1)) : nullptr) {
		EquipItemShow show = EquipTool::EquipCfg2HeroItemShow(*cfg);
		show.Level = args.Get<int>(2, 1);
		SetView(*cfg, show, EEquipInfoBottomBtnState::HideTrainAndEquip);
		SetCost({});
	} else if (Piece()) {
		RefreshEquipDataView();
		Listen(EventConfig::Upgrade, [this] { RefreshUpgrades(); }); // what the player holds has changed
	} else {
		JXLiteLog::LogError("EquipInfo Error");
		Close();
	}
}

void EquipInfoPresenter::OnClosed() {
	EquipPresenter::RefreshIfOpen();
}

const EquipData *EquipInfoPresenter::Piece() const {
	const EquipData *piece = _uid.empty() ? nullptr : EquipSystemManager::Ins().GetEquip(_uid);
	return piece && piece->Config() ? piece : nullptr;
}

// What is shown

void EquipInfoPresenter::RefreshEquipDataView() {
	using enum EEquipInfoBottomBtnState;
	const EquipData &piece = *Piece();
	SetView(*piece.Config(), EquipTool::EquipData2EquipItemShow(piece),
			piece.IsDressed() ? OnlyTrain : ShowTrainAndEquip);
	RefreshUpgrades();
}

void EquipInfoPresenter::SetView(const EquipCfg &cfg, const EquipItemShow &show, EEquipInfoBottomBtnState buttons) {
	EquipTool::SetEquipLabel(Inside("lab_equip"), show);
	SetText("title_name", Tr(show.Name));
	SetText("text_desc", Tr(cfg.TipsKey));
	SetText("text_lv", fmt::format("Lv.[color=#93FFF9]{}[/color]", show.Level));
	SetPage("act_main/quality", show.Quality - 1);
	SetPage("act_main/bottom_button_state", static_cast<int>(buttons));
	SetEffects(cfg);

	const auto [id, value] = EquipTool::GetAttributeAfterCalLv(cfg, show.Level);
	if (const AttributeCfg *attribute = VadoZavu::TableMgr().GetTableData<AttributeCfg>(id)) {
		SetIcon("lab_attr", attribute->Icon);
		SetTitle("lab_attr", fmt::format("{} [color=#93FFF9]{}[/color]", Tr(attribute->Key),
										 PeripheryAttrTool::ValueText(*attribute, value)));
	}
}

// Only the first group of effects is at work.
void EquipInfoPresenter::SetEffects(const EquipCfg &cfg) {
	std::vector<std::pair<std::string, bool>> effects;
	for (const std::vector<std::string> &group : cfg.SkillText)
		for (const std::string &key : group)
			if (!key.empty())
				effects.emplace_back(Tr(key), &group == &cfg.SkillText.front());
	SetVisible("effects", !effects.empty());
	FillList("list_skill", effects.size(), [effects](int i, Pane row) {
		const auto &[text, isUnlocked] = effects[i];
		row.SetText("title", text);
		row.SetIcon("icon", fmt::format("{}{}{}", CommonDefine::PathDF::EquipInfoWin, isUnlocked ? "unlock" : "lock",
										i + FirstEffectIcon));
		row.SetPage("lock", isUnlocked);
	});
}

// Its room stays once the last level is paid: the buttons below would slide under the next tap.
void EquipInfoPresenter::SetCost(const std::vector<ItemsStruct> &cost) {
	if (!cost.empty())
		SetVisible("cost", true);
	SetVisible("text_full", cost.empty());
	FillList("list_res", cost.size(), [cost](int i, Pane cell) {
		const int id = cost[i].Id;
		if (const ItemsCfg *item = VadoZavu::TableMgr().GetTableData<ItemsCfg>(id))
			cell.SetIcon("icon", item->Icon);
		cell.SetText("title", fmt::format("[color={}]{}[/color]", UpgradeTools::IsHeld(cost[i]) ? "#ffffff" : "#ff483f",
										  cost[i].Num));
		cell.Content().onClick.Set([id] { PopUpTools::ShowPopUp(id, SimDataManager::Ins().GetResItemNum(id)); });
	});
}

// The list tells the price of one level, "Max out" that of all it would take now.
void EquipInfoPresenter::RefreshUpgrades() {
	const EquipData *piece = Piece();
	if (!piece)
		return;
	SetCost(GetUpgradeCostForNextLevel(*piece));
	const std::vector<ItemsStruct> total = EquipTool::GetUpgradeCostForMaxLevel(*piece->Config(), piece->Lv).cost;
	SetPage("btn_onekey_upgrade/price", total.empty() ? "none" : "told");
	SetText("btn_onekey_upgrade/text_total", PriceText(total));
	for (const char *button : {"btn_upgrade", "btn_onekey_upgrade"})
		SetGrey(button, !EquipTool::CheckEquipCanUpgrade(*piece));
}

// Raising it

bool EquipInfoPresenter::MayPressUpgrade() const {
	return Piece() && (IsAtMax(*Piece()) || !Child("btn_upgrade").IsGrey());
}

bool EquipInfoPresenter::Upgrade() {
	if (IsAtMax(*Piece())) {
		SimTools::ShowStringTipHud("PART_FULL_LEVEL");
		return false;
	}
	const std::vector<ItemsStruct> cost = GetUpgradeCostForNextLevel(*Piece());
	if (!Raise(1, cost)) {
		UpgradeTools::TellWhatLacks(cost);
		return false;
	}
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::EquipUpgrade);
	return true;
}

void EquipInfoPresenter::OneKeyUpgrade() {
	const EquipData &piece = *Piece();
	if (IsAtMax(piece))
		return SimTools::ShowStringTipHud("PART_FULL_LEVEL");
	const auto [cost, level] = EquipTool::GetUpgradeCostForMaxLevel(*piece.Config(), piece.Lv);
	const bool isRaised = level > piece.Lv && Raise(level - piece.Lv, cost);
	SimTools::ShowStringTipHud(Tip{.Content = Tr(isRaised ? "EQUIP_UPGRADE_SUCCESS" : "PART_LACK_RES"),
								   .Above = Child("act_main").RootArea().y - RibbonHeight});
}

bool EquipInfoPresenter::Raise(int levels, const std::vector<ItemsStruct> &cost) {
	if (!SimDataManager::Ins().ConsumeResItemList(cost, TAEvents::NewResChangeReason::EquipUpgradeConsume))
		return false;
	for (int level = 0; level < levels; ++level)
		EquipSystemManager::Ins().UpgradeEquip(_uid);
	RefreshEquipDataView();
	EquipPresenter::RefreshIfOpen();
	CommonTools::ReplayEffect(Child<Graph>("upgradeEffect"));
	Transition("act_main/upgrade").Play();
	return true;
}

// Wearing it

void EquipInfoPresenter::Equip() {
	if (!Piece())
		return;
	const Part part{Piece()->Config()->Body_part};
	EquipRoleManager::Ins().Equip(_uid, part);
	Close();
	if (auto *page = VadoZavu::UIMgr().GetWindow<EquipPresenter>()) {
		page->RefreshView();
		page->ShowOff(part);
	}
}

void EquipInfoPresenter::TakeoffEquip() {
	EquipRoleManager::Ins().UnloadEquip(_uid);
	Close();
	EquipPresenter::RefreshIfOpen();
}

}
