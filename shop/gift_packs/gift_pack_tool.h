// What windows ask of the table of gift packs: which a part holds, how many are left, and in which order they stand.
#pragma once

#include <vector>

#include "player/rewards/reward_offers.h"

namespace Main::CommonDefine {
// The column Part.
enum class EGiftType {
	BigRich = 1,
	Daily = 2,
	Weekly = 3,
	Monthly = 4,
	Carnival = 5,
	ChapterGift = 6,
	SevenWelfare1 = 101,
	SevenWelfare2,
	SevenWelfare3,
	SevenWelfare4,
	SevenWelfare5,
	SevenWelfare6,
	SevenWelfare7,
	Rank = 201
};
}

namespace Main::GiftPackTool {

using Rows = std::vector<const ShopGiftPackCfg *>;

// Each with one roll of its bag, to be shown. `sortResidueNum` puts the sold-out ones last; `sortStall` orders by place
// and has the last word.
std::vector<GiftStruct> GetGiftCfg(int giftType, bool sortResidueNum, bool sortStall);
std::vector<GiftStruct> GetGiftCfg(const Rows &rows, bool sortResidueNum, bool sortStall);
std::vector<GiftStruct> GetEnableGiftsByType(); // the chapter gifts that can be bought now

// The rounds of a part that comes again
Rows GetGiftPackCfgs(int part, int loop);
void GiftTimesReset(int part, int loop);
int GetShopGiftPackMaxLoop(int part); // the highest that is open; 0: none

bool CheckGiftLock(const ShopGiftPackCfg &row); // true: the campaign has come far enough for it

}
