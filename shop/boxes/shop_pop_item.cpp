#include "shop/boxes/shop_pop_item.h"

#include "heroes/display/hero_tool.h"
#include "player/rewards/reward_tools.h"

namespace Main {

ShopPopItem GetShopPopItem(int rewardId, int count) {
	const RewardShow reward = RewardTools::GetRewardShowById(rewardId, count);
	if (reward.Type != SystemDefine::RewardType::Hero)
		return {.Num = count, .Icon = reward.Icon, .RewardId = rewardId};
	const auto [cards, progressType] = HeroTool::GetHeroChipProgressType(rewardId);
	return {rewardId, ShopPopItem::Hero, count, reward.Icon, cards.owned, cards.needed, static_cast<int>(progressType),
			rewardId};
}

}
