#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

#include <algorithm>

namespace Main {

// The goods of the diamond shop whose bonus for a first purchase has been paid.
class FirstPayData : public DataBlock {
public:
	FirstPayData() : DataBlock(DBNameConfig::FirstPayDBName) {}

	Property<std::vector<std::string>> IdList{*this, "IdList"}; // rows of ShopResourceCfg

	bool IsFirstPay(std::string_view id) const { return std::ranges::count(*IdList, id) == 0; }
	void PutId(std::string id) {
		IdList.Edit([&](auto &ids) { ids.push_back(std::move(id)); });
	}
};

}
