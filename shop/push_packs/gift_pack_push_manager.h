#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "data/records/purchases/gift_pack_data.h"
#include "data/tables/hub_enums.h"
#include "engine/core/living.h"
#include "framework/base_manager.h"

namespace Main {

struct TimeGiftPackCfg;

enum class GiftPackEnd { Bought = 1, Expired = 2 };

// Offers a pack for a while when something has happened to the player, in battles too. Each pack comes once. Buying one
// makes the next ones larger, letting one pass makes them smaller. What the tables lack is skipped and stays saved.
class GiftPackPushManager : public BaseManager<GiftPackPushManager>, public engine::Living {
public:
	GiftPackPushManager();

	GiftPackPushData &Data;

	void Init() override;

	std::vector<int> GetNeedPushPacks() const;				// those on offer
	int64_t GetPushPackOpenTime(int packId) const;			// 0 for one that isn't
	std::optional<int64_t> GetRemainTime(int packId) const; // seconds; nothing without its offer or its rows

	void AddPushPack(int packId);
	void RegisterGreeting(int packId);
	void OnGiftPackInvalid(int packId, GiftPackEnd type); // nothing for a pack that has ended before
	void EndExpiredPacks();

	// Asleep: the game calls none of these.
	void OnActiveEnd(); // tries the groups that wait for the last days of a season

private:
	using ConditionCheck = std::function<bool(int first, int second)>; // of a group's two parameters

	void InitGiftLevel();
	void Subscribe();
	void OnConditionTrigger(EGiftPackPushCondition kind, const ConditionCheck &holds);
	std::vector<const TimeGiftPackCfg *> GetPacksByGroup(int groupId) const;
	bool MayPush(const TimeGiftPackCfg &pack) const;
};

}
