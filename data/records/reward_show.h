#pragma once

#include "data/system_define.h"

#include <boost/describe/class.hpp>

#include <string>

namespace Main {

// One reward, as features hand it to each other and as a cell shows it. The daily shop saves its goods in this form.
struct RewardShow {
	SystemDefine::RewardType Type = SystemDefine::RewardType::Item;
	int Id = 0;
	int Number = 0;

	// The state of its cell, for windows to set
	bool Selected = false;
	bool ShowMask = false;
	int RedDot = 0;
	bool ShowLight = false;

	int Rarity = 0;
	int Quality = 0;
	int QualityLv = 0; // stars
	std::string Name;  // translated, like the description
	std::string Desc;
	std::string Icon; // a "ui://" address
	int SortId = 0;
};
BOOST_DESCRIBE_STRUCT(RewardShow, (),
					  (Type, Id, Number, Selected, ShowMask, RedDot, ShowLight, Rarity, Quality, QualityLv, Name, Desc,
					   Icon, SortId))

}
