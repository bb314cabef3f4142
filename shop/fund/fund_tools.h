// The growth funds: each type pays for a stretch of the campaign, a row for every level that counts.
#pragma once

#include <vector>

#include "data/system_define.h"
#include "player/rewards/pass_ledger.h"

namespace Main {
struct ActivityFundCfg;
struct OrderExtData;

using FundState = PassState;
}

namespace Main::FundTools {

int GetCurPassLv(); // how many levels of the campaign have been passed
std::vector<const ActivityFundCfg *> GetFundConfig(int type);
std::vector<int> GetConfigType();
std::vector<int> GetUnlockConfigType();

bool IsFuncLock(int type, SystemDefine::FundLevel level); // the track has yet to be bought
FundState GetState(const ActivityFundCfg &row, SystemDefine::FundLevel level);

int GetFundPriceId(int type, SystemDefine::FundLevel level); // 2001: the second fund's base track
bool Delivery(const OrderExtData &good);					 // opens a track, and grants nothing

}
