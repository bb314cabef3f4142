#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"
#include "data/tables/hub_enums.h"

namespace Main {

struct EquipCfg;

// A piece of equipment that the player owns.
struct EquipData {
	static constexpr int NotDressed = 0;

	std::string Uid;
	int Cid = 0; // its row of EquipCfg
	int Lv = 0;
	int DressedIndex = NotDressed; // else a Part

	EquipData() = default;
	EquipData(int cid, int lv);

	const EquipCfg *Config() const; // none when the table has lost the row
	void Upgrade() { ++Lv; }
	bool IsDressed() const { return DressedIndex != NotDressed; }
};
BOOST_DESCRIBE_STRUCT(EquipData, (), (Uid, Cid, Lv, DressedIndex))

// The player's equipment. EquipSystemManager and EquipRoleManager have the rules.
class EquipSystemData : public DataBlock {
public:
	EquipSystemData() : DataBlock(DBNameConfig::EquipSystemName) {}

	Property<OrderedMap<std::string, EquipData>> AllEquips{*this, "AllEquips"}; // by Uid
};

}
