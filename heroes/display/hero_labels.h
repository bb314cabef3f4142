// A hero as a card in a list, and the filling of the three parts of Common/heroes.ui that show one.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "heroes/display/hero_tool.h"
#include "player/equipment/equip_system_manager.h"
#include "ui/pane.h"

namespace Main {

// The last two stand for a place of the lineup, not for a hero.
enum class EHeroShowState { Normal = 0, Check = 1, HeroLocked = 2, CanSummon = 3, FieldLocked = 4, Empty = 5 };

struct HeroItemShow {
	int Id = 0;
	std::string Uid; // empty for a hero who isn't owned
	EHeroShowState State = EHeroShowState::Normal;
	std::string Icon;
	int Level = 0;
	int Quality = 0;
	bool Reddot = false;
	bool GreenArrow = false; // there are cards enough for the next level
	int Rarity = 0;
	std::string LockInfo;
	CardProgress Cards;
	std::string Banner;
	bool IsDressed = false;
};

namespace HeroTool {

HeroItemShow HeroConfig2HeroItemShow(const HeroCfg &cfg);
HeroItemShow HeroData2HeroItemShow(const HeroData &hero);

// Owned heroes come first in either order.
void ListSort(std::vector<HeroItemShow> &list, ESortType sortType, EOrderType orderType);

// "HeroLabel" is the whole card. "HeroLoaderLabel" has only its pictures and "HeroTextLabel" only its words.
void SetHeroLabelV2(JXLite::Pane label, const HeroItemShow &show, std::function<void()> onClick = nullptr);
void SetHeroLoaderLabel(JXLite::Pane label, const HeroItemShow &show);
void SetHeroTextLabel(JXLite::Pane label, const HeroItemShow &show, std::function<void()> onClick = nullptr);

void SetCardBar(JXLite::Pane pane, std::string_view bar, CardProgress cards); // a "CardBar"
std::string ProgressText(CardProgress cards);								  // "3/5"

}
}
