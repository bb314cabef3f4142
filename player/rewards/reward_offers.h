// Rewards that have a price: how much of a cost the player can meet, the cells of gift packs, and exchanges.
#pragma once

#include "data/items_struct.h"
#include "player/rewards/reward_tools.h"
#include "ui/pane.h"

#include <functional>
#include <vector>

namespace Main {

struct ShopGiftPackCfg;

// A cost in two parts: what the player holds of it, and the rest.
template <class Amount> struct Coverage {
	Amount covered{}, missing{};
};

struct GiftStruct {
	int Id = 0;
	const ShopGiftPackCfg *Config = nullptr;
	int ResidueNum = 0; // purchases left
	RewardMap RwdDic;
	bool Reddot = false;
};

enum class EExchangeActivity { Carnival = 1 };
enum class EExchangeType { Able = 0, Disable = 1, Empty = 2 }; // can be made, too dear, used up

struct ExchangeStruct {
	int ID = 0;
	int MaxTimes = 0, ResidueTimes = 0;
	int NeedHasNum = 0; // what the player holds of the cost's item
	RewardShow NeedShow, RwdShow;
	EExchangeType State = EExchangeType::Able;
};

namespace SimTools {
Coverage<int> SubResCheck(const ItemsStruct &items);

// Asleep: the game calls none of these.

// Each entry is held against the player's count on its own. Only those that fall short are among the missing.
Coverage<std::vector<ItemsStruct>> SubResListCheck(const std::vector<ItemsStruct> &resList);
}

namespace CommonTools {

bool NeedsAdvert(const ShopGiftPackCfg &pack); // false while the first daily pack is still a present

// The cell has the reward cells "reward0" to "reward2", the texts "text_num" and "text_tag", the controller "state" for
// its colour, and "btn_buy" with "text_num", "text_free", "ad" and a "state" of its own: free, paid, sold out.
void SetGift(JXLite::Pane comp, const GiftStruct &gift, int color, std::function<void(const GiftStruct &)> callback);

std::vector<ExchangeStruct> GetExchangeCfg(EExchangeActivity egType);
bool HasExchangebleByType(EExchangeActivity egType);

}
}
