// What happens when a count changes. Listeners rely on the order of the messages.
#include "player/items/sim_data_manager.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/progress/items_data.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/time/time_manager.h"
#include "player/tools/random_tools.h"
#include "player/tools/world_tools.h"
#include "services/analytics/campaign_events.h"
#include "services/analytics/ta_sdk.h"
#include "shop/month_card/month_card_tool.h"
#include "shop/showcase/show_senior_reward_tool.h"
#include "ui/common/rewards/prosperity_upgrade_window.h"
#include "ui/common/rewards/reward_anim_window.h"

#include <functional>
#include <optional>

using namespace JXLite;

namespace Main {
namespace {

using GameConfig::ResourceType;

constexpr int BoxScatter = 50; // root units: what comes out of several boxes doesn't start in one spot

// Relies on the card ids lying together: every id from VipWeekCard to VipForeverCard, both ends
// included, counts as a month card.
bool IsMonthCard(int id) {
	return id >= GameConfig::VipWeekCard && id <= GameConfig::VipForeverCard;
}

bool CanFly(int id) {
	return id != GameConfig::SevenDayActivity && id != GameConfig::RichDice;
}

// Some items have a counter of their own, which is told when their icons land.
std::optional<int> CounterEvent(int id) {
	// No value means no counter of its own: Gain then sends OnResourceChange at once, and icons
	// that land tell nobody.
	switch (id) {
		case GameConfig::Gold: return EventConfig::OnGoldChange;
		case GameConfig::Diamond: return EventConfig::OnDiamondChange;
		case GameConfig::Ticket: return EventConfig::OnTicketChange;
		case GameConfig::Wood: return EventConfig::OnWoodChange;
		case GameConfig::Food: return EventConfig::OnFoodChange;
		case GameConfig::Stone: return EventConfig::OnStoneChange;
		default: return std::nullopt;
	}
}

void Send(int event) {
	VadoZavu::EventMgr().SendMessage(event);
}

void TellCounter(int event, int count) {
	Struct::ItemsFly message;
	message.Num = count;
	VadoZavu::EventMgr().SendMessage(event, message);
}

// Carries the size of the change, not the new count. Spending arrives here as a positive number
// too, so only the event tells the two apart.
void TellTasks(int event, const ItemsStruct &items) {
	Struct::OnTaskItemsChanged message;
	message.resList = {{items.Id, items.Num}};
	VadoZavu::EventMgr().SendMessage(event, message);
}

void Fly(const ItemsStruct &items, const ItemShow &show, std::function<void()> onLanded) {
	UIRewardUtility::ResAnimNew({.StartPos = show.uiPos,
								 .Id = items.Id,
								 .Num = items.Num,
								 .IsUpSpring = show.isUpSpring,
								 .callback = std::move(onLanded)});
}

}

int SimDataManager::ChangeResItemNum(int itemsID, int num, std::string_view reason, const ItemShow &show) {
	// Stands before the table lookup, so a month card is handed over without needing a row in the
	// item table.
	if (IsMonthCard(itemsID)) {
		MonthCardTool::Item2MonthCard(itemsID, num);
		return 0;
	}
	const ItemsCfg *item = VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(itemsID);
	if (!item) {
		JXLiteLog::LogError("There is no item ", itemsID, " (", reason, ")");
		return 0;
	}
	// With 10 held, -15 would leave -5, so 10 is answered and nobody is told; -10 leaves 0 and
	// goes on. The sum is taken in 64 bits so that it can't overflow.
	if (const int held = Items().GetNumById(itemsID); num < 0 && int64_t{held} + num < 0)
		return held;

	const auto type = static_cast<ResourceType>(item->Type);
	if (type == ResourceType::SelectDrop)
		Send(EventConfig::OnSelectPropChange);
	// Only gains are opened. A number of 0 or below falls through to ChangeCount like any other
	// item.
	if (type == ResourceType::RandomDrop && num >= 1)
		return OpenBoxes(*item, num, reason, show);
	ItemShow shown = show;
	shown.isFly = show.isFly && CanFly(itemsID);
	return ChangeCount({itemsID, num, item}, reason, shown);
}

void SimDataManager::AddResItemList(const std::vector<ItemsStruct> &resList, std::string_view reason,
									const ItemShow &show) {
	// Each entry is a change of its own: one that is refused or unknown doesn't stop those after
	// it.
	for (const ItemsStruct &item : resList)
		ChangeResItemNum(item.Id, item.Num, reason, show);
	Send(EventConfig::Upgrade);
}

bool SimDataManager::ConsumeResItemList(const std::vector<ItemsStruct> &costs, std::string_view reason) {
	// Everything is checked before anything is taken; the loop below has no way to give back what
	// it took.
	if (!CanAfford(costs))
		return false;
	for (const ItemsStruct &cost : costs) {
		// A zero would still pass through Spend and tell the tasks of a cost of nothing.
		if (cost.Num == 0)
			continue;
		// Tickets take this way because Spend sends no OnTicketChange; TicketChanged adds it.
		if (cost.Id == GameConfig::Ticket)
			TicketChanged(-cost.Num, reason);
		else
			ChangeResItemNum(cost.Id, -cost.Num, reason);
	}
	Send(EventConfig::Upgrade);
	return true;
}

bool SimDataManager::TicketChanged(int num, std::string_view reason) {
	// Checked here although ChangeResItemNum checks too: that one answers a count, from which a
	// refusal can't be told.
	if (int64_t{GetResItemNum(GameConfig::Ticket)} + num < 0) {
		JXLiteLog::Log("门票不足！");
		return false;
	}
	ChangeResItemNum(GameConfig::Ticket, num, reason);
	Send(EventConfig::OnTicketChange);
	return true;
}

void SimDataManager::ChangeTowerBoxNum(int id, int num, std::string_view reason) {
	Items().SubItem({id, -num}, reason);
}

void SimDataManager::DoDiamondChangeTA(int before, int after, std::string_view reason) {
	// The count keeps its sign: from 100 to 70 gives -30 and an added mark of -1. An unchanged
	// count is marked -1 as well.
	const TAParams::DiamondChange change{.diamond_after = after,
										 .diamond_before = before,
										 .diamond_count = after - before,
										 .diamond_is_added = after > before ? 1 : -1,
										 .diamond_item_id = GameConfig::Diamond,
										 .diamond_reason = std::string(reason)};
	TASDK::Track(TAEvents::DiamondChange, change, true);
}

// A box is never kept: it becomes what its drop bag gives.
int SimDataManager::OpenBoxes(const ItemsCfg &box, int num, std::string_view reason, const ItemShow &show) {
	// Several boxes are opened one at a time, so that each has its own roll, its own spot and its
	// own showcase, even if the caller had switched the showcase off. The inner calls have a
	// number of 1 and end the recursion.
	if (num > 1) {
		ItemShow each = show;
		each.isShowSeniorReward = true;
		for (int i = 0; i < num; ++i)
			OpenBoxes(box, 1, reason, each);
		return 0;
	}
	const int bag = box.TypePar.empty() ? 0 : box.TypePar.front();
	const std::vector<RewardShow> rolled = RewardTools::GetRewardsByBagIDNew(bag, reason, 1, false);
	// One reward is expected. With none the box gives nothing; with more, the first is given and
	// the others are dropped.
	if (rolled.size() != 1)
		Debugger::LogError(LogKey::DEV5, "DropId:", box.ID, "没有对应的掉落种类或不为1");
	if (rolled.empty())
		return 0;

	const RewardShow &content = rolled.front();
	// What isn't an item has no count here, so the reward tools hand it out and the answer is 0.
	if (content.Type != SystemDefine::RewardType::Item) {
		RewardTools::ReceiveCommonItem(content.Id, reason, 1);
		if (show.isShowSeniorReward)
			ShowSeniorRewardTool::ShowSeniorRewardWarp(content.Id, false);
		return 0;
	}
	// Works on a copy, so the caller's position stays put for the next box: a start at x = 300 is
	// moved to somewhere between 250 and 350. The content goes straight to ChangeCount, past the
	// month card, box and flight checks of ChangeResItemNum.
	ItemShow scattered = show;
	scattered.uiPos.x += static_cast<float>(CommonTools::RandomRange(-BoxScatter, BoxScatter));
	scattered.uiPos.y += static_cast<float>(CommonTools::RandomRange(-BoxScatter, BoxScatter));
	return ChangeCount({content.Id, content.Number, &box}, reason, scattered);
}

// The change's row is what the player was given: the item itself, or the box that it came out of.
int SimDataManager::ChangeCount(const ItemsStruct &change, std::string_view reason, const ItemShow &show) {
	// Experience leaves before Gain and Spend, so tasks and avatars hear nothing of it; AddExp
	// sends its own messages.
	if (change.Id == GlobalInt(GameConfig::GlobalConfig::PlayerExp))
		return AddExp(change, reason, show);

	const bool isGain = change.Num >= 1;
	// Spend expects the cost without its sign: a change of -30 arrives there as 30. A change of 0
	// goes there too.
	const int count = isGain ? Gain(change, reason, show) : Spend({change.Id, -change.Num}, reason);
	// The record has changed already; only the counter waits. If 20 gold join 100, the count reads
	// 120 at once, and the counter is told 120 when the icons land. The count is captured now, so
	// later changes don't alter that message. Spending captures no event.
	if (show.isFly)
		Fly(change, show, [event = isGain ? CounterEvent(change.Id) : std::nullopt, count] {
			if (event)
				TellCounter(*event, count);
		});
	else
		Send(EventConfig::OnResourceChange);
	Send(EventConfig::Upgrade);
	// Comes after the change, because owning an item can be what unlocks an avatar.
	PlayerManager::Ins().UpdateAvatorUnlockState();
	return count;
}

int SimDataManager::Gain(const ItemsStruct &gain, std::string_view reason, const ItemShow &show) {
	// Uses the row's id rather than the gain's, so for a box's content the showcase is asked about
	// the box.
	if (show.isShowSeniorReward && gain.Config)
		ShowSeniorRewardTool::ShowSeniorRewardWarp(gain.Config->ID, false);
	const int count = Items().AddItem(gain, reason);
	if (gain.Id == GameConfig::Ticket)
		TellCounter(EventConfig::OnTicketChange, count); // they can be spent before their icons land
	else if (!CounterEvent(gain.Id))
		Send(EventConfig::OnResourceChange);
	ArenaSeasonPassManager::Ins().TrackExpGain(gain.Id, gain.Num, reason);
	PlayerManager::Ins().UpdateGetItmesNum(gain.Id, gain.Num);
	TellTasks(EventConfig::OnTaskGetItem, gain);
	return count;
}

int SimDataManager::Spend(const ItemsStruct &cost, std::string_view reason) {
	// A change of 0 also ends up here and must not restart the period.
	if (cost.Id == GameConfig::Ticket && cost.Num > 0)
		LevelDB().UpdateTiming(TimeManager::GetCurSeconds()); // the next ticket grows from now
	const int count = Items().SubItem(cost, reason);
	if (cost.Id == GameConfig::Diamond) {
		FBSDK::LogEventOnce(FBEvent::FbMobileSpentCredits);
		// Compares what is left after spending, not what was spent.
		if (count < GameConfig::PiggyBank::ConsumeDiamonds)
			Send(EventConfig::Check);
	}
	PlayerManager::Ins().UpdateCostItmesNum(cost.Id, cost.Num);
	TellTasks(EventConfig::OnResCost, cost);
	return count;
}

// Levels are only taken in the hub, where their window can open: experience from a battle waits for the next gain.
int SimDataManager::AddExp(const ItemsStruct &gain, std::string_view reason, const ItemShow &show) {
	// Stored before the scene is looked at, so that experience from a battle is kept for
	// RaiseLevel to use later.
	const int gathered = Items().AddItem(gain, reason);
	if (CommonTools::GetCurScene() != CommonDefine::ESceneType::City)
		return gathered;
	const bool hasRisen = RaiseLevel(gain.Id, reason);
	// Read after RaiseLevel has taken its share and before OnUpgrade tells the listeners, so the
	// answer is what this gain itself left behind.
	const int left = GetResItemNum(gain.Id);
	if (hasRisen)
		OnUpgrade(true);
	if (show.isFly)
		Fly(gain, show, [] { Send(EventConfig::EXPChange); });
	else
		Send(EventConfig::EXPChange);
	return left;
}

bool SimDataManager::CheckPlayerLvUpgrade() {
	const bool hasRisen = RaiseLevel(GameConfig::Exp, TAEvents::NewResChangeReason::PlayerExpChange);
	if (hasRisen)
		OnUpgrade(false);
	return hasRisen;
}

// At the table's last level the experience only gathers.
bool SimDataManager::RaiseLevel(int expItem, std::string_view reason) {
	const Table<PlayerExpCfg> &levels = VadoZavu::TableMgr().GetTable<PlayerExpCfg>();
	Property<int> &level = PlayerManager::Ins().PlayerData.Lv;
	const int before = level;
	// One gain can pay for several levels. If level 3 costs 100 and level 4 costs 150, then 270
	// experience at level 3 leaves 170 at level 4 and 20 at level 5. The next level must have a
	// row before anything is taken.
	while (const PlayerExpCfg *row = levels.Find(level)) {
		if (Items().GetNumById(expItem) < row->Exp || !levels.Find(level + 1))
			break;
		Items().SubItem({expItem, row->Exp}, reason);
		level += 1;
	}
	return level > before;
}

// Raises nothing itself: RaiseLevel has to run first, so that listeners and the window read the
// level that was reached. Rising from 3 to 5 calls this once and opens one window, for 5.
void SimDataManager::OnUpgrade(bool isShowUpgradeView) {
	Send(EventConfig::CityLvUp);
	TASDK::Flush();
	Send(EventConfig::Upgrade);
	Send(EventConfig::OnProsperityUpgrade);
	Send(EventConfig::OnTaskRedPointEvent);
	if (isShowUpgradeView)
		ProsperityUpgradePresenter::Show(PlayerManager::Ins().GetLv());
}

}
