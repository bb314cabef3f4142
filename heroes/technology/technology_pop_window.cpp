#include "heroes/technology/technology_pop_window.h"

#include <algorithm>

#include "data/records/heroes/technology_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "heroes/technology/tech_tree.h"
#include "heroes/upgrade_tools.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/pop_up_tools.h"
#include "ui/guide_hooks.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr float AboveNormal = 50, AboveSpecial = 70; // units between the talent's middle and the pop-up

ItemsStruct CostOf(const TechnologyCfg &tech) {
	return tech.Resource.size() < 2 ? ItemsStruct() : ItemsStruct{tech.Resource[0], tech.Resource[1]};
}

// Only talents that raise attributes have numbers in their text.
std::string DescriptionOf(const TechnologyCfg &tech) {
	std::string text = LanguageManager::Ins().GetString(tech.Description);
	if (TechnologyDefine::ValueType{tech.ValueType} == TechnologyDefine::ValueType::Skill)
		return text;
	for (size_t i = 0; i < tech.DescriptionParam.size(); ++i) {
		const std::string place = fmt::format("{{{}}}", i);
		for (size_t at = text.find(place); at != text.npos; at = text.find(place))
			text.replace(at, place.size(), std::to_string(tech.DescriptionParam[i]));
	}
	return text;
}

}

TechnologyPopPresenter::TechnologyPopPresenter() : Window("TechnologyPopWin", UILayer::PopWin) {
	Offer("GetGuideUnlockBtn", FindHook(*this, "btn_update"));
	Offer("OnGuideUnlockBtnClick", ClickHook(*this, "btn_update"));
}

void TechnologyPopPresenter::OnCreated() {
	CloseOn({"btn_mask"});
	OnClick("btn_update", [this] { OnUnlockBtnClick(); });
}

void TechnologyPopPresenter::OnOpened(const Args &args) {
	_offer = args.Get<TechOffer>(0);
	if (!_offer.tech)
		return Close();
	SetTexts();
	SetPurchaseStatus();
	SetPopPos();
}

const char *TechnologyPopPresenter::Barrier() const {
	if (PlayerManager::Ins().GetLv() < _offer.tech->UnlockLevel)
		return "Talent_03";
	if (_offer.prevTech && !TechTree::IsUnlocked(*_offer.prevTech))
		return "Talent_02";
	return nullptr;
}

const char *TechnologyPopPresenter::Refusal() const {
	if (const char *barrier = Barrier())
		return barrier;
	return UpgradeTools::IsHeld(CostOf(*_offer.tech)) ? nullptr : "Tips_item_error_1";
}

void TechnologyPopPresenter::SetTexts() {
	const TechnologyCfg &tech = *_offer.tech;
	SetText("title_name", Tr(tech.Name));
	SetText("title_desc", DescriptionOf(tech));
	SetText("res/num", std::to_string(CostOf(tech).Num));
	if (const ItemsCfg *item = VadoZavu::TableMgr().GetTableData<ItemsCfg>(CostOf(tech).Id))
		SetIcon("res/icon", item->Icon);
}

void TechnologyPopPresenter::SetPurchaseStatus() {
	const bool isUnlocked = TechTree::IsUnlocked(*_offer.tech);
	const char *refusal = isUnlocked ? nullptr : Refusal();
	SetPage("status", isUnlocked);
	SetPage("showNotice", refusal != nullptr);
	SetPage("btn_update/status", refusal == nullptr);
	SetText("title_disable", refusal ? Tr(refusal) : "");
}

void TechnologyPopPresenter::SetPopPos() {
	engine::ui::Element &pop = Child("pop");
	const float above = _offer.tech->Type == TechnologyData::Normal ? AboveNormal : AboveSpecial;
	const float left = std::clamp(_offer.position.x - pop.Width() / 2, 0.f, Content().Width() - pop.Width());
	pop.SetPosition({left, std::max(_offer.position.y - pop.Height() - above, 0.f)});
	Child("tail").SetX(_offer.position.x - left - Child("tail").Width() / 2);
}

void TechnologyPopPresenter::OnUnlockBtnClick() {
	if (!_offer.tech || TechTree::IsUnlocked(*_offer.tech))
		return;
	const ItemsStruct cost = CostOf(*_offer.tech);
	SetPurchaseStatus();
	if (!Barrier() && !UpgradeTools::IsHeld(cost)) {
		PopUpTools::CheckResLackPop(cost.Id, cost.Num);
		return;
	}
	Close();
	if (!Refusal() && SimDataManager::Ins().ConsumeResItemList({cost}, TAEvents::NewResChangeReason::TechnologyUnlock))
		_offer.unlock();
}

}
