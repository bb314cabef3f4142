#pragma once

#include "data/records/purchases/piggy_bank_data.h"
#include "framework/base_manager.h"

namespace Main {

struct PiggyBankCfg;

enum class PiggyBankState { Never = 0, Expired = 1, Ing = 2 };

// The rounds of the candle pig: it fills for some hours, and can be bought once it is full. Each round that passes
// unbought brings a larger pig. Nothing starts or feeds a round, so players don't meet it.
class PiggyBankManager : public BaseManager<PiggyBankManager> {
public:
	static constexpr int Full = 100; // percent

	struct Round {
		PiggyBankState state = PiggyBankState::Never;
		bool todayExist = false; // it ran, ended or was bought on this date
		int64_t remainSeconds = 0;
	};

	PiggyBankManager();

	PiggyBankData &Data;

	void Init() override;

	Round CheckCurActivityState() const;
	bool IsRunning() const { return CheckCurActivityState().state == PiggyBankState::Ing; }
	const PiggyBankCfg *CurrentCfg() const;
	int CheckNextActivityCId() const;

	void BuyActivity();

	// Asleep: the game calls none of these.
	bool CheckActivityCanStart() const { return Data.CanStart; }
	void StartActivity();
	void AddActivitySchedul(int layer);

private:
	void OnCheck();
};

}
