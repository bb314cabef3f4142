#include "heroes/roster/hero_v2_view.h"

#include <algorithm>

#include "data/records/heroes/hero_system_data.h"
#include "data/tables/hero_rows.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "heroes/cards/x_card_tools.h"
#include "heroes/display/hero_figure.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"

using namespace JXLite;
using engine::ui::Element;

namespace Main {
namespace {

constexpr float FrameHeight = 10; // so far the golden frame stands out over the fighter's card

const char *LineIn(EEditMode mode) {
	return mode == EEditMode::Disable ? "lab_cards/list" : "lab_ready/list";
}

}

void HeroV2View::OnUpdate(float) {
	const Element &pop = Child("pop_hero");
	const Element *touched = Content().GetRoot().Touched();
	if (pop.IsVisible() && touched != _popSource.Get() && !(touched && touched->IsWithin(pop)))
		HideHeroPop();
}

void HeroV2View::SetEditMode(EEditMode mode) {
	SetPage("edit", mode != EEditMode::Disable);
	SetPage("com_select/step", mode == EEditMode::DeployMode ? "place" : "hero");
	if (mode != EEditMode::Disable)
		SetPage("tag", 0);
}

// Only places that are taken are shown, and the first of them fights.
void HeroV2View::SetLineup(const std::vector<HeroItemShow> &lineup, EEditMode mode, const PlaceAction &onClick) {
	const auto fill = [=](int place, Pane row) {
		const Pane card = row.Inside("hero");
		const HeroItemShow &hero = lineup[place];
		HeroTool::SetHeroLabelV2(card, hero, [=] { onClick(place, hero, card.Content()); });
		row.SetPage("fights", place == 0);
		if (mode == EEditMode::DeployMode)
			row.Transition("shake").Play(nullptr, engine::ui::Transition::ForEver);
		else
			row.Transition("shake").Stop();
	};
	FillList(LineIn(mode), lineup.size(), fill);
	for (const char *panel : {"com_ready/line", "com_select/line"})
		SetPage(panel, lineup.size() > 1 ? "several" : "one");
}

void HeroV2View::SetFighter(const HeroData *hero) {
	const HeroCfg *cfg = hero ? hero->Config() : nullptr;
	auto &graph = Child<engine::ui::Graph>("graph_hero");
	HeroTool::ShowHero(graph, cfg);
	SetVisible("fighter", cfg != nullptr);
	if (!cfg)
		return;
	const HpAndAtk strength = HeroTool::GetHpAndAtk(*hero);
	SetTitle("fighter_name", Tr(cfg->HeroName));
	SetTitle("fighter_atk", std::to_string(strength.atk));
	SetTitle("fighter_hp", std::to_string(strength.hp));
	OnClick("btn_fighter", [&graph] { HeroTool::PlayOnce(graph, "cast"); });
}

void HeroV2View::Welcome(int place, EEditMode mode) {
	if (engine::ui::Component *row = Child<engine::ui::List>(LineIn(mode)).FindRow(place))
		row->GetTransition("land").Play();
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::BattleEndDrag);
}

void HeroV2View::SetHeroes(std::string_view name, std::vector<HeroItemShow> heroes, HeroAction onClick,
						   ESortType sortType, EOrderType orderType) {
	const Pane section = Inside(name);
	HeroTool::ListSort(heroes, sortType, orderType);
	const HeroData *fighter = HeroTool::GetFighter();
	section.FillList("list", heroes.size(), [=](int i, Pane row) {
		const bool fights = fighter && fighter->Uid == heroes[i].Uid;
		row.SetPage("fights", fights);
		const Pane card = row.Inside("label");
		HeroTool::SetHeroLabelV2(card, heroes[i], [=, hero = heroes[i]] { onClick(hero, card.Content()); });
		if (fights) // says more than that he is in line
			card.SetPage("banner", "no");
	});
	section.SetPage("holds", heroes.empty() ? "nobody" : "heroes");

	const bool isByLevel = sortType == ESortType::Level, isAscending = orderType == EOrderType::Ascending;
	section.SetTitle("btn_sort", Tr(isByLevel ? "Hero_05" : "Hero_04"));
	section.SetPage("order", static_cast<int>(orderType));
	const auto sortAnew = [=, this](ESortType sort, EOrderType order) {
		return [=, this] { SetHeroes(section.Content().name, heroes, onClick, sort, order); };
	};
	section.OnClick("btn_sort", sortAnew(isByLevel ? ESortType::Quality : ESortType::Level, orderType));
	section.OnClick("btn_order", sortAnew(sortType, isAscending ? EOrderType::Descending : EOrderType::Ascending));
}

void HeroV2View::SetCampCardPreview(std::string_view campName, const CardCfg &card) {
	SetText("text_camp", campName);
	XCardTools::SetCardButton(Inside("btn_card"), card);
	Transition("com_ready/turn").Play();
}

void HeroV2View::ShowHeroPop(HeroItemShow hero, engine::Vec2 topCentre, bool detailOrUpgrade, bool editOrEquip) {
	const Pane pop = Inside("pop_hero");
	pop.SetPage("btn1", !detailOrUpgrade);
	pop.SetPage("btn2", !editOrEquip);
	hero.State = EHeroShowState::Check;
	hero.GreenArrow = false;
	HeroTool::SetHeroLabelV2(pop.Inside("hero"), hero);

	Element &body = pop.Content();
	body.SetVisible(true);
	const float left = std::clamp(topCentre.x - body.Width() / 2, 0.f, Content().Width() - body.Width());
	const float top = std::min(topCentre.y - FrameHeight, Child("com_collection").RootArea().Bottom() - body.Height());
	body.SetPosition({left, top});
	pop.Transition("show").Play();
	_popSource = Content().GetRoot().Touched();
}

}
