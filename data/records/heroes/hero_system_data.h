#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

struct HeroCfg;

// A hero that the player owns. Further copies of it are counted as spare cards.
struct HeroData {
	static constexpr int NotDressed = -1;

	std::string Uid;
	int Cid = 0; // its row of HeroCfg
	int Lv = 0;
	int CardNum = 0;
	OrderedMap<int, int> CardDressedIndex; // its location in the lineup, by card group

	HeroData() = default;
	HeroData(int cid, int lv);

	const HeroCfg *Config() const; // none when the table has lost the row
	int Quality() const;
	void Upgrade() { ++Lv; }

	// In the current card group
	int GetDressedIndex() const;
	void SetDressedIndex(int index);
	bool IsDressed() const { return GetDressedIndex() != NotDressed; }
};
BOOST_DESCRIBE_STRUCT(HeroData, (), (Uid, Cid, Lv, CardNum, CardDressedIndex))

// The player's heroes. HeroSystemManager and HeroRoleManager have the rules.
class HeroSystemData : public DataBlock {
public:
	HeroSystemData() : DataBlock(DBNameConfig::HeroSystemName) {}

	Property<OrderedMap<std::string, HeroData>> AllHeros{*this, "AllHeros"}; // by Uid
	Property<int> CardGroupId{*this, "CardGroupId"};
	Property<int> CampId{*this, "CampId"}; // a row of CardTribeCfg; 0 until one is chosen
};

}
