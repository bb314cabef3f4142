#pragma once

#include "data/records/heroes/hero_system_data.h"

namespace Main {

// A player as other players see them.
struct Friend {
	std::optional<std::string> Id;
	std::string Nickname;
	int Avatar = 0;
	int AvatarFrame = 0;
	int Cup = 0;  // trophies
	int Rank = 0; // the row of the rank that they make
	int Cp = 0;	  // the sum of the heroes' levels
	std::vector<HeroData> DressHeros;
	std::string V; // the version of their game
};
BOOST_DESCRIBE_STRUCT(Friend, (), (Id, Nickname, Avatar, AvatarFrame, Cup, Rank, Cp, DressHeros, V))

// The player's own public profile, as of its last refresh.
class SelfData : public DataBlock {
public:
	SelfData() : DataBlock(DBNameConfig::SelfDBName) {}

	Property<Friend> Data{*this, "Data"};
	Property<std::string> Uid{*this, "Uid"}; // whose saves these are; older versions didn't say
};

}
