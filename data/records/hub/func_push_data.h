#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// Which of the pop-ups that greet the player in the city have been shown, by their ids.
class FuncPushData : public DataBlock {
public:
	using Flags = OrderedMap<std::string, bool>;
	static constexpr const char *UnlockPrefix = "SystemUnlock_"; // with a system's name, the id of its first unlock

	FuncPushData() : DataBlock(DBNameConfig::FuncPushDBName) {}

	Property<Flags> FuncPush{*this, "FuncPush"};	   // of older saves; only the migration reads it
	Property<Flags> PushFlag{*this, "PushFlag"};	   // shown once and for all
	Property<Flags> DayPushFlag{*this, "DayPushFlag"}; // shown today

	int GetCompatibleVer() const override { return 1; }
	bool OnCompatible(const JXLite::Json &json, int oldVer) override;
};

}
