// The seconds that are left of the city's events and offers, for their buttons and their windows alike. They are read
// off the game's clock each time, so nothing counts down here.
#pragma once

#include <cstdint>
#include <optional>

namespace Main::CityCountdowns {

std::optional<int64_t> CountdownOfGroup(int groupId); // nothing for activities that show none
int64_t GetSevenResidueTime();						  // all seven days while the evenings are locked
int64_t GetPotatoGiftRemainTime();					  // -1 before it was offered and after it was bought
int64_t GetPiggyResidueTime();						  // 0 between its rounds
int64_t GetGiftPackPushRemainTime(int packId);		  // 0 for a pack that isn't on offer

}
