#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// What the player has done for the community's one-time rewards: 1 for done.
class CommunityData : public DataBlock {
public:
	CommunityData() : DataBlock(DBNameConfig::CommunityDBName) {}

	Property<int> HasSkipFacebook{*this, "HasSkipFacebook"}; // followed the link
	Property<int> HasSubmitFeedback{*this, "HasSubmitFeedback"};
};

}
