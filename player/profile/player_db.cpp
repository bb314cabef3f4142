/*
 * Seeds a new profile, brings older saves up to the current layout and counts things by id.
 * Containers are changed through Edit on their property, while CountOf and AddTo are shared with
 * the tally code in PlayerManager. CountOf reads without making an entry, and AddTo builds on it.
 */
#include "player/profile/player_db.h"

#include "data/game_config.h"
#include "data/records/db_name_config.h"
#include "player/data_manager.h"
#include "player/tools/number_tools.h"
#include "services/analytics/ta_sdk.h"

namespace Main {
namespace {

constexpr int SpeedCount = std::size(GameConfig::CombatSpeed);

// The index comes from the save, so it is clamped: -1 reads the first step, and a number past the
// end reads the last.
const GameConfig::SpeedStep &SpeedAt(int index) {
	return GameConfig::CombatSpeed[std::clamp(index, 0, SpeedCount - 1)];
}

}

PlayerDB::PlayerDB() : DataBlock(DBNameConfig::PlayDBName) {
	LuckyPoint = GlobalInt(GameConfig::GlobalConfig::Q3DefaultDifficultyPoint);
}

void PlayerDB::AddConditionGuideId(int id) {
	ConditionGuideIds.Edit([id](auto &ids) { ids.push_back(id); });
}

bool PlayerDB::CheckConditionGuideId(int id) const {
	return std::ranges::count(*ConditionGuideIds, id) > 0;
}

void PlayerDB::SetGiftPackLoop(int id, int loop) {
	GiftPackLoopDict.Edit([=](Counts &loops) { loops[id] = loop; });
}

float PlayerDB::GetCurTimeSpeed() const {
	return SpeedAt(SpeedIndex).timeScale;
}

float PlayerDB::GetCurShowSpeed() const {
	return SpeedAt(SpeedIndex).shown;
}

void PlayerDB::SwitchSpeed() {
	SpeedIndex = SpeedIndex < SpeedCount - 1 ? SpeedIndex + 1 : 0;
}

// Version 3 has three first-recharge packs where there was one, and a shorter ladder of trophies.
bool PlayerDB::OnCompatible(const JXLite::Json &, int oldVer) {
	constexpr int onlyPack = 1, mostTrophies = 1700;
	if (IsFirstRecharge) {
		NewFirstRechargeBuyIds.Edit([&](auto &ids) { ids.push_back(onlyPack); });
		// CheckReceiveFirstReward answers Lock for a pack without a purchase time, so the old time
		// moves along with the days already taken.
		NewFirstRechargeBuyTime.Edit([&](IdLists &times) { times[onlyPack] = *FirstRechargeTime; });
		NewFirstRechargeReceive.Edit([&](IdLists &days) { days[onlyPack] = *FirstRechargeReceive; });
	}
	// A version 2 save with 1800 trophies comes down to 1700; one with 1500 keeps them.
	if (oldVer <= 2 && CupNum > mostTrophies)
		CupNum = mostTrophies;
	return true;
}

int PlayerDB::CountOf(const Counts &counts, int id) {
	const auto found = counts.find(id);
	return found == counts.end() ? 0 : found->second;
}

int PlayerDB::AddTo(Property<Counts> &counts, int id, int amount) {
	// A missing id counts from 0, so adding 2 stores and answers 2.
	return counts.Edit([=](Counts &entries) { return entries[id] = SaturatingAdd(CountOf(entries, id), amount); });
}

void PlayerDB::ReportTrophies(const int &trophies) {
	JXLite::TASDK::UserSet(JXLite::TASDK::OneJson("player_cup", trophies));
}

}
