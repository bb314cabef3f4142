#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// The daily, weekly and monthly gift packs, and the month's cycle of rewards for the days on which one was bought.
// Times are server seconds.
class DailyGiftPackData : public DataBlock {
public:
	DailyGiftPackData() : DataBlock(DBNameConfig::DailyGiftPackDBName) {}

	Property<OrderedMap<int, int64_t>> RefreshTimestampDict{*this, "RefreshTimestampDict"}; // 2 day, 3 week, 4 month
	Property<int64_t> RewardProgressTimestamp{*this, "RewardProgressTimestamp"};			// the cycle's start
	Property<int> RewardCount{*this, "RewardCount"};										// claimed in this cycle
	Property<int> RechargeDay{*this, "RechargeDay"};										// its days with a purchase
	Property<int64_t> RechargeTimestamp{*this, "RechargeTimestamp"};						// the last that counted
	Property<int> RewardProgressLoop{*this, "RewardProgressLoop"};							// from 1

	int64_t GetRefreshTimestamp(int id) const {
		return RefreshTimestampDict->contains(id) ? RefreshTimestampDict->at(id) : 0;
	}
	void SetRefreshTimestamp(int id, int64_t timestamp) {
		RefreshTimestampDict.Edit([&](auto &times) { times[id] = timestamp; });
	}
	void SetRewardProgressTimestamp(int64_t timestamp) { RewardProgressTimestamp = timestamp; }
	int GetRewardProgressLoop() const { return RewardProgressLoop; }
	void SetRewardProgressLoop(int loop) { RewardProgressLoop = loop; }
	void AddRewardCount() { RewardCount += 1; }
	void ResetRewardCount() { RewardCount = 0; }
	void AddRechargeDay() { RechargeDay += 1; }
	void ResetRechargeDay() { RechargeDay = 0; }
	void SetRechargeTimestamp(int64_t timestamp) { RechargeTimestamp = timestamp; }
	void ResetRechargeTimestamp() { RechargeTimestamp = 0; }
};

// The gift packs that are offered for a while when something has happened, by their rows of TimeGiftPackCfg.
class GiftPackPushData : public DataBlock {
public:
	GiftPackPushData() : DataBlock(DBNameConfig::GifPackPushDBName) {}

	Property<OrderedMap<int, int64_t>> PushPackDict{*this, "PushPackDict"}; // on offer, and since when
	Property<OrderedMap<int, int64_t>> CDPackDict{*this, "CDPackDict"};		// cooling down, and since when
	Property<int> PayLevel{*this, "PayLevel"};								// from which GiftLevel last started
	Property<int> GiftLevel{*this, "GiftLevel"}; // chooses the packs: up after a purchase, down after an expiry
};

}
