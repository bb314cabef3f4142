/*
 * Turns reward maps into display records and fills reward cells from them. A map goes through
 * CommonItemDict2RewardShowList, may then be sorted or merged, and ends in SetRewardList, which
 * calls SetRewardLabel for each cell. The tables give bare picture names for frames and rarities,
 * and InCommon makes full paths of them at the moment of use. Cell does the lookups by name and
 * skips what a window's cell lacks, so one filling function serves cells of different make.
 */
#include "player/rewards/reward_display.h"

#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "engine/ui/list.h"
#include "framework/va_dozavu.h"
#include "player/tools/number_tools.h"
#include "ui/common/pop_up_tools.h"

#include <algorithm>
#include <array>

using namespace JXLite;
using engine::ui::Component;
using engine::ui::Image;
using Main::SystemDefine::RewardType;

namespace Main {
namespace {

// An empty name stays empty instead of becoming a bare folder path, so a missing table row ends as
// an empty picture.
std::string InCommon(std::string_view picture) {
	return picture.empty() ? "" : fmt::format("{}{}", CommonDefine::PathDF::Common, picture);
}

// A hero's record has no icon: the cell shows the hero's own picture.
std::string PictureOf(const RewardShow &show) {
	if (show.Type != RewardType::Hero || !show.Icon.empty())
		return show.Icon;
	const auto *hero = VadoZavu::TableMgr().GetTableData<HeroCardCfg>(show.Id);
	return hero ? InCommon(hero->Picture) : "";
}

// Row must have a FirstShow column, whose number is cast to the enum unchecked. An id without a
// row gives None.
template <class Row> SeniorRewardShowType FirstShowOf(int id) {
	const Row *row = VadoZavu::TableMgr().GetTableData<Row>(id);
	return row ? static_cast<SeniorRewardShowType>(row->FirstShow) : SeniorRewardShowType::None;
}

// Windows have cells of their own, so every part of one may be missing.
struct Cell {
	// Only a reference, so a Cell must not outlive the component it was made for.
	Component &content;

	// Null both when there is no such child and when the child is of another type.
	template <class T> T *Find(std::string_view name) const { return dynamic_cast<T *>(content.FindChild(name)); }
	void SetPicture(std::string_view name, std::string_view url) const {
		if (auto *image = Find<Image>(name))
			image->SetUrl(url);
	}
	void SetVisible(std::string_view name, bool visible) const {
		if (auto *child = content.FindChild(name))
			child->SetVisible(visible);
	}
	void SetPage(std::string_view name, int page) const {
		if (auto *controller = content.FindController(name))
			controller->SetPage(page);
	}
};

}

// Records

std::vector<RewardShow> RewardTools::CommonItemDict2RewardShowList(const RewardMap &idDic, bool isCheckRandomItems) {
	// Boxes are opened before the records are built, so their contents get records of their own.
	const RewardMap rewards = isCheckRandomItems ? CalRandomItems(idDic) : idDic;
	std::vector<RewardShow> shows;
	for (const auto &[id, count] : rewards)
		if (RewardShow show = GetRewardShowById(id, count); show.Type != RewardType::UnDefined)
			shows.push_back(std::move(show));
	return shows;
}

// Keeps only id and count; marks such as Selected or RedDot are lost on the way.
RewardMap RewardTools::RewardShowList2CommonItemDict(const std::vector<RewardShow> &rwdList) {
	RewardMap rewards;
	for (const RewardShow &show : rwdList)
		AddIntDic(rewards, show.Id, show.Number);
	return rewards;
}

CommonItemsShow RewardTools::RewardShow2CommonItemsShow(const RewardShow &rwdShow) {
	return {.ID = rwdShow.Id,
			.IconPath = rwdShow.Icon,
			.BoardPath = InCommon(SimTools::GetFloorQualityBgIcon(rwdShow.Quality)),
			.Num = rwdShow.Number,
			.Type = rwdShow.Type};
}

std::vector<CommonItemsShow>
RewardTools::RewardShowList2CommonItemsShowList(const std::vector<RewardShow> &rwdShowList) {
	std::vector<CommonItemsShow> shows;
	std::ranges::transform(rwdShowList, std::back_inserter(shows), RewardShow2CommonItemsShow);
	return shows;
}

void RewardTools::RewardShowSortBySortId(std::vector<RewardShow> &shows) {
	// Id breaks ties of SortId: (1, 205), (1, 104), (0, 300) become 300, 104, 205. Equipment and
	// chests keep the SortId of 1 from GetRewardShowById, so among themselves they stand by id.
	// Records equal in both keep their order.
	std::ranges::stable_sort(shows, {}, [](const RewardShow &show) { return std::pair(show.SortId, show.Id); });
}

// Works on its own copy, so the caller must use the returned list. If the id stands there twice
// with counts 2 and 3, merging in 5 gives 7 and 8.
std::vector<RewardShow> RewardTools::RewardShowsMerge(std::vector<RewardShow> shows, const RewardShow &rewardShow) {
	if (std::ranges::find(shows, rewardShow.Id, &RewardShow::Id) == shows.end()) {
		shows.push_back(rewardShow);
		return shows;
	}
	for (RewardShow &show : shows)
		if (show.Id == rewardShow.Id)
			show.Number = SaturatingAdd(show.Number, rewardShow.Number);
	return shows;
}

// Cells

void RewardTools::SetRewardLabel(Pane lab, const RewardShow &show, bool clickPop) {
	// The parts below are set to off as well as to on, so a cell that showed another reward before
	// keeps none of its marks.
	const Cell cell{lab.Content()};
	cell.SetPicture("n22", InCommon(SimTools::GetFloorQualityBgIcon(show.Quality)));
	cell.SetPicture("item_icon", PictureOf(show));
	// The condition serves as the page number: 1 for a hero, 0 for the rest.
	cell.SetPage("isHero", show.Type == RewardType::Hero);
	if (auto *stars = cell.Find<engine::ui::List>("list_star"))
		stars->SetCount(show.QualityLv);
	// A count of 0 hides the text, which suits rewards that are shown without an amount.
	if (auto *number = cell.Find<engine::ui::Text>("number")) {
		number->SetText("x" + CommonTools::FormatNum(show.Number).text);
		number->SetVisible(show.Number > 0);
	}

	cell.SetPage("isSelected", show.Selected);
	cell.SetPage("mask", show.ShowMask);
	cell.SetPage("red_dot", show.RedDot);
	cell.SetPage("light", show.ShowLight || show.Rarity == ShiningRarity);

	cell.SetPicture("rarity", InCommon(CommonTools::GetRarityIcon(show.Rarity)));
	cell.SetVisible("rarity", show.Rarity != 0);
	cell.SetVisible("ssr_border", show.Rarity == ShiningRarity);
	for (const char *ornament : {"part_bg", "effect_light_purple", "effect_light_gold", "effect_stars"})
		cell.SetVisible(ornament, false);

	// The id is captured by value because `show` may be gone by the time of the tap. Without
	// clickPop the cell's handler is left alone, and the caller can set its own, as SetGiftReward
	// does.
	if (clickPop)
		cell.content.onClick.Set([id = show.Id] { PopUpTools::ShowPopUp(id, 1); });
}

void RewardTools::SetRewardList(Pane pane, std::string_view list, std::vector<RewardShow> shows, bool clickPop) {
	// Taken before the call, because the order in which arguments are evaluated is not fixed and
	// the list could already have been moved into the lambda.
	const size_t count = shows.size();
	pane.FillList(list, count, [shows = std::move(shows), clickPop](int index, Pane cell) {
		SetRewardLabel(cell, shows[static_cast<size_t>(index)], clickPop);
	});
}

// Quality and rarity

std::string SimTools::GetFloorQualityBgIcon(int quality) {
	// Answers the bare name from the table; callers put it through InCommon to get a path.
	const auto *row = VadoZavu::TableMgr().GetTableData<QualityIconCfg>(quality);
	return row ? row->TypeIcon : "";
}

std::string SimTools::GetCircleQualityBgIcon(int quality) {
	const auto *row = VadoZavu::TableMgr().GetTableData<QualityIconCfg>(quality);
	return row ? row->TypeBgIcon : "";
}

std::string SimTools::GetQualityKey(int quality) {
	return fmt::format("item_quality_{}", quality);
}

// Qualities count from 1: 1 gives "f9e3c6", 2 gives "8cff65" and 6 gives "ff5353". Anything
// outside 1 to 6 gets white.
std::string_view SimTools::GetQualityTextColor(int quality) {
	constexpr std::array colors{"f9e3c6", "8cff65", "33ccff", "fb49fb", "ffba00", "ff5353"};
	return quality >= 1 && quality <= std::ssize(colors) ? colors[static_cast<size_t>(quality - 1)] : "FFFFFF";
}

std::string_view CommonTools::GetRarityIcon(int rarity) {
	return rarity == ShiningRarity ? "comm_rankicon1" : "";
}

// Only the hero and item tables are asked, so chests and equipment always give None. An id of no
// known kind gives None too, after GetRewardTypeById has logged it.
SeniorRewardShowType CommonTools::GetFirstShowTypeById(int id) {
	switch (RewardTools::GetRewardTypeById(id)) {
		case RewardType::Hero: return FirstShowOf<HeroCardCfg>(id);
		case RewardType::Item: return FirstShowOf<ItemsCfg>(id);
		default: return SeniorRewardShowType::None;
	}
}

}
