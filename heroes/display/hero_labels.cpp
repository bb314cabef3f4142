#include "heroes/display/hero_labels.h"

#include <algorithm>

#include "data/records/heroes/hero_system_data.h"
#include "data/tables/hero_rows.h"
#include "engine/ui/graph.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/tools/effect_tools.h"

using JXLite::Pane;

namespace Main::HeroTool {
namespace {

bool IsPlace(const HeroItemShow &show) {
	return show.State == EHeroShowState::FieldLocked || show.State == EHeroShowState::Empty;
}

void SetPictures(Pane label, const HeroItemShow &show) {
	label.SetPage("state", static_cast<int>(show.State));
	label.SetPage("reddot", show.Reddot);
	label.SetPage("green_arrow", show.GreenArrow);
	SetCardBar(label, "pb", show.Cards);
	if (IsPlace(show))
		return;
	label.SetIcon("icon", show.Icon);
	label.SetPage("quality", show.Quality - 1);
}

void SetWords(Pane label, std::string_view progress, const HeroItemShow &show, std::function<void()> onClick) {
	label.Content().onClick.Set(std::move(onClick));
	label.SetPage("state", static_cast<int>(show.State));
	label.SetText("lock_info", show.LockInfo);
	label.SetText(progress, show.State == EHeroShowState::CanSummon ? Tr("Q3_Hero_Tip5") : ProgressText(show.Cards));
	label.SetText("level", Tr("EQUIP_LEVEL") + std::to_string(show.Level));
	label.SetVisible("level", show.Level != 0 && !IsPlace(show));
}

}

HeroItemShow HeroConfig2HeroItemShow(const HeroCfg &cfg) {
	return {.Id = cfg.ID,
			.Icon = cfg.HeroIcon,
			.Quality = cfg.Quality,
			.Rarity = cfg.Rarity,
			.Cards = GetHeroProgress(cfg.ID)};
}

HeroItemShow HeroData2HeroItemShow(const HeroData &hero) {
	const HeroCfg *cfg = hero.Config();
	if (!cfg)
		return {.State = EHeroShowState::Empty};
	HeroItemShow show = HeroConfig2HeroItemShow(*cfg);
	show.Uid = hero.Uid;
	show.Level = hero.Lv;
	show.IsDressed = hero.IsDressed();
	show.GreenArrow = show.Cards.IsFull() && hero.Lv < cfg->HeroLv;
	return show;
}

void ListSort(std::vector<HeroItemShow> &list, ESortType sortType, EOrderType orderType) {
	const auto rank = [sortType](const HeroItemShow &hero) {
		return sortType == ESortType::Level ? std::tuple(hero.Level, hero.Quality, hero.Rarity, hero.Id)
											: std::tuple(hero.Quality, hero.Level, hero.Rarity, hero.Id);
	};
	std::ranges::sort(list, [&](const HeroItemShow &a, const HeroItemShow &b) {
		if (a.Uid.empty() != b.Uid.empty())
			return b.Uid.empty();
		return orderType == EOrderType::Ascending ? rank(a) > rank(b) : rank(a) < rank(b);
	});
}

void SetHeroLabelV2(Pane label, const HeroItemShow &show, std::function<void()> onClick) {
	SetPictures(label, show);
	SetWords(label, "text_pb", show, std::move(onClick));
	label.SetPage("banner", !show.Banner.empty());
	label.SetTitle("banner", show.Banner);
}

void SetHeroLoaderLabel(Pane label, const HeroItemShow &show) {
	SetPictures(label, show);
	label.SetVisible("lv_bg", show.Level != 0 && !IsPlace(show));
	label.SetVisible("light", show.Rarity == ShiningRarity && !IsPlace(show));
	if (show.State == EHeroShowState::CanSummon)
		CommonTools::CreatEffect(label.Child<engine::ui::Graph>("n58"),
								 CommonTools::EffectPath("City/effect_ui_summon"));
}

void SetHeroTextLabel(Pane label, const HeroItemShow &show, std::function<void()> onClick) {
	SetWords(label, "pb", show, std::move(onClick));
}

void SetCardBar(Pane pane, std::string_view bar, CardProgress cards) {
	const int length = std::max(cards.needed, 1);
	pane.SetBar(bar, cards.IsFull() ? length : cards.owned, length);
	pane.Inside(bar).SetPage("full", cards.IsFull());
}

// The first levels take no cards, and "0/0" would read like a lack.
std::string ProgressText(CardProgress cards) {
	return cards.needed == 0 ? Tr("Hero_Ready") : fmt::format("{}/{}", cards.owned, cards.needed);
}

}
