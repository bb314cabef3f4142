#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// What the player has chosen in the settings, and how far today's two share rewards have got.
class SettingData : public DataBlock {
public:
	SettingData(); // a new one speaks the language of the machine

	Property<int> IsFirst{*this, "IsFirst", 1}; // until the hub has been seen once
	Property<int> LangueType{*this, "LangueType"};
	Property<int> Bgm{*this, "Bgm", 1};
	Property<int> Eft{*this, "Eft", 1};
	// The date of today's share, year to second; empty before it.
	Property<std::vector<int>> FirstShareFacebookData{*this, "FirstShareFacebookData"};
	Property<std::vector<int>> FirstShareDiscardData{*this, "FirstShareDiscardData"};
	Property<bool> IsGetShareFacebookReward{*this, "IsGetShareFacebookReward"};
	Property<bool> IsGetShareDiscardReward{*this, "IsGetShareDiscardReward"};
};

}
