// The growth funds: each type pays for a stretch of the campaign, a row for every level that counts.
#pragma once

#include <vector>

namespace Main {
struct ActivityFundCfg;
}

namespace Main::FundTools {

int GetCurPassLv(); // how many levels of the campaign have been passed
std::vector<const ActivityFundCfg *> GetFundConfig(int type);
std::vector<int> GetConfigType();
std::vector<int> GetUnlockConfigType();

}
