// The captain's skills that wait for an attack or a defence.
#include "battle/captain/skill_selection_manager.h"

#include <ranges>

#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"

using Main::BattleItemsCfg;

namespace DOvid {
namespace {

// The places in the SkillEffectType of such an item
enum { EventAt, ValueAt, RoundsAt, RewardAt };

// A row that gives 99 rounds is entered with 99999, so the one taken off at each round check
// doesn't use it up.
constexpr int ForGood = 99, EndlessRounds = 99999;

// A row without a first number counts as 0, so callers can pay or add the result without a test of
// their own.
int AmountOf(const BattleItemsCfg &item) {
	return item.AttributePara.empty() || item.AttributePara[0].empty() ? 0 : item.AttributePara[0][0];
}

}

// Takes only rows with at least three numbers, and only players whom OnPlayerCreated has entered;
// anything else is passed over.
void SkillSelectionManager::AddEventSkillList(int playerInsID, const BattleItemsCfg &item) {
	const std::vector<int> &effect = item.SkillEffectType;
	const auto events = _eventDics.find(playerInsID);
	if (effect.size() > RoundsAt && events != _eventDics.end())
		events->second.push_back(
			{EBattleEvent{effect[EventAt]}, item.ID, effect[RoundsAt] == ForGood ? EndlessRounds : effect[RoundsAt]});
}

// The last one picked comes first.
SkillSelectionManager::Items SkillSelectionManager::ItemsAnswering(EBattleEvent eventType, int playerInsID,
																   int value) const {
	Items items;
	const auto events = _eventDics.find(playerInsID);
	if (events == _eventDics.end())
		return items;
	for (const EventSkillList &entry : std::views::reverse(events->second)) {
		const auto *item = JXLite::VadoZavu::TableMgr().GetTableData<BattleItemsCfg>(entry.ID);
		// The size is tested before ValueAt and RewardAt are read, since AddEventSkillList lets in
		// rows that have no reward.
		if (entry.EventType == eventType && item && item->SkillEffectType.size() > RewardAt &&
			item->SkillEffectType[ValueAt] == value)
			items.push_back(item);
	}
	return items;
}

// The first argument is the value that a row must name to answer; without arguments nothing does.
void SkillSelectionManager::EventCheck(EBattleEvent eventType, int playerInsID, std::span<const int> args) {
	if (!args.empty())
		for (const BattleItemsCfg *item : ItemsAnswering(eventType, playerInsID, args[0]))
			EventReward(ERewardType{item->SkillEffectType[RewardAt]}, playerInsID, std::array{AmountOf(*item)});
}

// Only coins are paid out here. ExtraDamage has no effect at this point, because GetDamageAddition
// adds it up when it is asked.
void SkillSelectionManager::EventReward(ERewardType type, int, std::span<const int> args) {
	if (type == ERewardType::Coin && !args.empty())
		_battle.Entities().Player().AddSilverCoin(args[0]);
}

// An entry with 2 rounds outlives the first call and goes at the second.
void SkillSelectionManager::EventsRoundCheck() {
	for (auto &[player, entries] : _eventDics) {
		for (EventSkillList &entry : entries)
			--entry.Round;
		std::erase_if(entries, [](const EventSkillList &entry) { return entry.Round < 1; });
	}
}

// Skills add up: two that answer with 5 and 10 give 15. Nothing is used up by asking, as only
// EventsRoundCheck lowers the rounds.
int SkillSelectionManager::GetDamageAddition(int playerInsID) const {
	constexpr int gotThrough = 1;
	int sum = 0;
	for (const BattleItemsCfg *item : ItemsAnswering(EBattleEvent::Attack, playerInsID, gotThrough))
		if (ERewardType{item->SkillEffectType[RewardAt]} == ERewardType::ExtraDamage)
			sum += AmountOf(*item);
	return sum;
}

}
