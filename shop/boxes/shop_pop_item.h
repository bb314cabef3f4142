#pragma once

#include <string>

#include "data/records/reward_show.h"

namespace Main {

// One thing that came out of a chest, as the card that flies to the player.
struct ShopPopItem {
	static constexpr int Plain = 1, Hero = 3;

	int HeroID = 0;
	int Type = Plain;
	int Num = 0;
	std::string Icon;
	int CurChipNum = 0, NeedChipNum = 0; // a hero's spare cards, and what the next level takes
	int ProgressType = 0;				 // an EHeroChipType
	int RewardId = 0;					 // whatever it is
	bool IsFruit = false;				 // of the lantern tree, whose ids are their own

	RewardShow Describe() const;
	bool IsNew() const { return Type == Hero && CurChipNum < Num; } // the first card becomes the hero, and isn't kept
};

ShopPopItem GetShopPopItem(int rewardId, int count);

}
