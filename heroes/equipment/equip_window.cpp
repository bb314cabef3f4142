#include "heroes/equipment/equip_window.h"

#include "data/records/heroes/hero_system_data.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "heroes/display/hero_figure.h"
#include "heroes/display/hero_tool.h"
#include "heroes/equipment/equip_info_window.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "hub/tabs/main_tag_window.h"
#include "player/attributes/attribute_component.h"
#include "player/attributes/periphery_attr_manager.h"
#include "player/equipment/equip_role_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/number_tools.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/res_bar.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using DOvid::AttrType;
using engine::ui::Graph;
using Main::GameConfig::ResourceType;

namespace Main {
namespace {

constexpr int Columns = 5;

constexpr std::pair<Part, std::string_view> Slots[] = {{Part::Weapon, "lab_weapon"},   {Part::Top, "lab_top"},
													   {Part::Trouser, "lab_trouser"}, {Part::Shoe, "lab_shoe"},
													   {Part::Belt, "lab_belt"},	   {Part::Head, "lab_head"}};
constexpr std::pair<AttrType, std::string_view> Attributes[] = {
	{AttrType::BasicAtk, "lab_attr_atk"}, {AttrType::MaxHP, "lab_attr_hp"}, {AttrType::BasicAp, "lab_attr_ap"}};

void OnClickEquip(const EquipItemShow &show) {
	VadoZavu::UIMgr().ShowWindow<EquipInfoPresenter>(Args(EEquipInfoType::Uid, show.Uid));
}

void SetPiece(Pane holder, const EquipItemShow &show) {
	EquipTool::SetEquipLabel(holder.Inside("lab_equip"), show, [show] { OnClickEquip(show); });
}

}

EquipPresenter::EquipPresenter() : Window("EquipWin", UILayer::BaseWin, CacheTime::Max) {
	Offer("GetGuideItem", &EquipPresenter::GetGuideItem);
	Offer("OnGuideItemClick", &EquipPresenter::OnGuideItemClick);
}

void EquipPresenter::OnCreated() {
	ResourcesBar::Host(*this).SetShopCallback([this] { Close(); });
	OnClick("btn_sort", [this] {
		_sort = _sort == ESortType::Quality ? ESortType::Level : ESortType::Quality;
		RefreshView();
	});
	OnClick("btn_heroes", [] { VadoZavu::UIMgr().ShowWindow<HeroV2Presenter>(); });
	OnClick("btn_hero", [this] { HeroTool::PlayOnce(Child<Graph>("graph_hero"), "cast"); });
	for (const auto &[part, slot] : Slots)
		SetIcon(slot, EquipTool::GetPartIcon(part));
}

void EquipPresenter::OnOpened(const Args &) {
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>())
		tabs->BottomTagChange(SystemDefine::EMainBtnTag::Equip, true);
	RefreshView();
}

void EquipPresenter::RefreshIfOpen() {
	if (auto *page = VadoZavu::UIMgr().GetWindow<EquipPresenter>())
		page->RefreshView();
}

void EquipPresenter::RefreshView() {
	RefreshHero();
	RefreshSlots();
	RefreshGrid();
}

void EquipPresenter::ShowOff(Part part) {
	for (const auto &[each, slot] : Slots)
		if (each == part)
			Inside(slot).Transition("land").Play();
	HeroTool::PlayOnce(Child<Graph>("graph_hero"), "win");
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::BattleEndDrag);
}

void EquipPresenter::RefreshHero() {
	const HeroData *hero = HeroTool::GetFighter();
	HeroTool::ShowHero(Child<Graph>("graph_hero"), hero ? hero->Config() : nullptr);
	if (hero)
		PeripheryAttrManager::Ins().UpdateAttr(hero->Uid, hero->Lv);
	DOvid::AttributeComponent *sums = hero ? PeripheryAttrManager::Ins().GetAttrComponent(hero->Uid) : nullptr;
	for (const auto &[attribute, label] : Attributes)
		SetTitle(label, CommonTools::FormatNum(sums ? sums->GetValue(attribute) : 0).text);
}

void EquipPresenter::RefreshSlots() {
	const auto worn = EquipRoleManager::Ins().GetAllEquipWithLocation();
	for (const auto &[part, name] : Slots) {
		const Pane slot = Inside(name);
		slot.SetPage("is_dressed", worn.contains(part));
		if (worn.contains(part))
			SetPiece(slot, EquipTool::EquipData2EquipItemShow(*worn.at(part)));
	}
}

void EquipPresenter::RefreshGrid() {
	SetTitle("btn_sort", Tr(_sort == ESortType::Level ? "Equip_Tip5" : "Equip_Tip6"));
	_allEquips.clear();
	for (const EquipData *piece : EquipSystemManager::Ins().GetAllEquips(true, _sort))
		_allEquips.push_back(EquipTool::EquipData2EquipItemShow(*piece));
	_itemDataList.clear();
	for (const ResourceType type : {ResourceType::EquipCompose, ResourceType::EquipUpgrade})
		for (const ItemsStruct &item : SimDataManager::Ins().GetSingleItemByType(type))
			if (item.Config)
				_itemDataList.push_back(EquipTool::ItemsCfg2HeroItemShow(*item.Config, item.Num));

	SetVisible("empty", _allEquips.empty() && _itemDataList.empty());
	FillList("list", HeadingStart() + Columns + _itemDataList.size(), [this](int i, Pane cell) { FillCell(i, cell); });
}

int EquipPresenter::HeadingStart() const {
	return (static_cast<int>(_allEquips.size()) + Columns - 1) / Columns * Columns;
}

void EquipPresenter::FillCell(int index, Pane cell) const {
	const int material = index - HeadingStart() - Columns;
	if (index < std::ssize(_allEquips)) {
		cell.SetPage("type", "piece");
		SetPiece(cell, _allEquips[index]);
	} else if (material >= 0) {
		const EquipItemShow &item = _itemDataList[material];
		cell.SetPage("type", "material");
		EquipTool::SetEquipLabel(cell.Inside("lab_item"), item, [item] { PopUpTools::ShowPopUp(item.Id, item.Num); });
	} else {
		cell.SetPage("type", index == HeadingStart() + Columns / 2 ? "heading" : "blank");
	}
}

engine::ui::Element *EquipPresenter::GetGuideItem() {
	auto &grid = Child<engine::ui::List>("list");
	engine::ui::Component *cell = grid.FindRow(grid.FirstInView());
	return cell ? cell->FindChild("lab_equip") : nullptr;
}

void EquipPresenter::OnGuideItemClick() {
	if (!_allEquips.empty())
		OnClickEquip(_allEquips.front());
}

}
