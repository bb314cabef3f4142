#include "account/sent_rewards.h"

#include "data/game_config.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/show_reward.h"

#include <algorithm>
#include <limits>

using namespace JXLite;

namespace Main::SentRewards {
namespace {

template <class Row> const Row *Find(int id) {
	return VadoZavu::TableMgr().GetTable<Row>().Find(id);
}

int MostOf(int id) {
	if (const auto *item = Find<ItemsCfg>(id))
		return item->Type == static_cast<int>(GameConfig::ResourceType::RandomDrop) ? MostPieces
																					: std::numeric_limits<int>::max();
	return Find<HeroCardCfg>(id) || Find<RankBoxCfg>(id) || Find<EquipCfg>(id) ? MostPieces : 0;
}

}

RewardMap Known(const std::vector<Item> &items) {
	RewardMap rewards;
	for (const auto &[id, count] : items)
		if (const int most = MostOf(id); most > 0 && count > 0) {
			RewardTools::AddIntDic(rewards, id, count);
			rewards[id] = std::min(rewards[id], most);
		}
	return rewards;
}

std::vector<RewardShow> Grant(const std::vector<Item> &items, std::string_view reason) {
	std::vector<RewardShow> rewards = SimTools::GetRandomizedReward(Known(items), reason, true);
	RewardTools::ReceiveCommonItemDict(RewardTools::RewardShowList2CommonItemDict(rewards), reason);
	VadoZavu::DBMgr().CheckSave();
	return rewards;
}

}
