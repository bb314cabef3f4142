// The watch book's seven days as its two windows show them, and the signing.
#pragma once

#include <vector>

#include "data/records/reward_show.h"

namespace Main {

enum class CheckInState { NotCheckIn = 0, CheckIn = 1, CanCheckIn = 2 };

struct CheckInItem {
	CheckInState State = CheckInState::NotCheckIn;
	int DropId = 0;
	std::vector<RewardShow> Rewards; // one roll of the bag
};

namespace WatchBook {

constexpr int CHECKIN_TYPE = 1;
constexpr size_t Days = 7;

// The states follow the dates alone, whatever CanCheckIn says. None when the tables have no whole week.
std::vector<CheckInItem> GetDays();
bool CanCheckIn();
// Signs for today, grants the rewards with it, and shows them. False, and nothing happens, when today can't be signed.
bool CheckIn(const std::vector<RewardShow> &rewards);

}

}
