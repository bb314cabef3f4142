/*
 * Turns events of the game into packs that are on sale for a limited time. Each listener wraps its
 * event in a test and hands it to OnConditionTrigger, which puts the groups' parameters to that
 * test, rolls their chance and pushes packs of a fitting size. Only the push times are saved; the
 * time left is worked out from them whenever it is asked for. A purchase or the end of its time
 * moves a pack from the saved offers to the saved ended ones and shifts the gift level, which in
 * turn decides what the next trigger picks.
 */
#include "shop/push_packs/gift_pack_push_manager.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/game_config.h"
#include "data/global_keys.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "hub/greetings/func_push_manager.h"
#include "modes/arena/season_manager.h"
#include "modes/chess/chess_manager.h"
#include "player/data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/random_tools.h"
#include "services/analytics/params/economy_params.h"
#include "services/analytics/ta_events.h"
#include "services/analytics/ta_sdk.h"
#include "shop/offers/offer_tools.h"
#include "shop/purchases/order_manager.h"
#include "shop/push_packs/gift_pack_push_window.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

// GiftRate counts in these steps: with 2500, about one roll in four gets through.
constexpr int RateSteps = 10000;
constexpr int LackOfGold = 1;					// the parameter of ResourceNotEnough; any other means a hero's chips
constexpr int ArenaSeason = 1, ChessSeason = 2; // the first parameter of ActiveEnd

template <class Row> const Table<Row> &Rows() {
	return VadoZavu::TableMgr().GetTable<Row>();
}

int PayLevel() {
	const PlayerPayLevelCfg *level = OrderManager::Ins().GetCurrentPayLevelCfg();
	return level ? level->ID : 0;
}

// The row for the present pay level. Without one the callers leave the gift level as it is.
const TimeGiftPackLevelCfg *GiftLevels() {
	for (const TimeGiftPackLevelCfg &row : Rows<TimeGiftPackLevelCfg>())
		if (row.PlayPayLevel == PayLevel())
			return &row;
	return nullptr;
}

// The range is half open: with 100 and 200 a group opens at 100 cups and is shut at 200, so that
// another can begin there. A row with fewer than two values is never open.
bool IsOpen(const TimeGiftPackGroupCfg &group) {
	const int cups = PlayerManager::Ins().PlayerData.CupNum;
	return group.ConditonPara.size() >= 2 && group.ConditonPara[0] <= cups && cups < group.ConditonPara[1];
}

// Place 0 holds the kind of condition, places 1 and 2 what its test receives. A place that the row
// leaves out reads as 0.
int Parameter(const TimeGiftPackGroupCfg &group, size_t place) {
	return place < group.Type.size() ? group.Type[place] : 0;
}

bool IsLackOf(int kind, int itemId) {
	if (kind == LackOfGold)
		return itemId == GameConfig::Gold;
	const ItemsCfg *item = Rows<ItemsCfg>().Find(itemId);
	return item && item->Type == static_cast<int>(GameConfig::ResourceType::HeroChip);
}

// The first row with this name decides, even if a later one bears the same name.
bool IsFeature(int rowId, const std::string &name) {
	for (const SystemUnlockCfg &row : Rows<SystemUnlockCfg>())
		if (row.SystemUnlock == name)
			return row.ID == rowId;
	return false;
}

// Nothing while no such season runs. A kind of season that doesn't exist is always at its end.
std::optional<int64_t> SecondsToSeasonEnd(int kind) {
	if (const SeasonManager &arena = SeasonManager::Ins(); kind == ArenaSeason)
		return arena.IsDuringSeason() ? std::optional(arena.SecondsLeft()) : std::nullopt;
	// An empty answer fails the test in OnActiveEnd, while 0 passes it for any number of days from
	// 0 up.
	if (kind != ChessSeason)
		return 0;
	const AutoChessSeasonCfg *chess = ChessManager::FindCurrentSeasonCfg();
	if (!chess)
		return std::nullopt;
	return ChessManager::GetSeasonEndTimestamp(*chess) - CommonTools::GetUtcTimeStamp();
}

// The caller fills in what only its own report has, and the shared fields are added here. Call it
// after the saved offers have changed: gift_pack_num lists them as they are now, with a pack just
// pushed and without one just ended.
template <class Report> void Track(const char *event, const TimeGiftPackCfg &pack, Report report) {
	report.gift_pack_id = pack.ID;
	report.gift_pack_Group = pack.Group;
	report.gift_pack_level = pack.GiftPackLevel;
	report.player_pay_level = PayLevel();
	report.push_time = static_cast<int>(CommonTools::GetUtcTimeStamp());
	report.gift_pack_num = GiftPackPushManager::Ins().GetNeedPushPacks();
	TASDK::Track(event, report, true);
}

}

GiftPackPushManager::GiftPackPushManager() : BaseManager(9), Data(VadoZavu::DBMgr().Load<GiftPackPushData>()) {}

void GiftPackPushManager::Init() {
	InitGiftLevel();
	Subscribe();
}

// A pay level that changes while the game runs is seen at the next start.
void GiftPackPushManager::InitGiftLevel() {
	// With the same pay level as before, the gift level keeps what purchases and missed offers
	// have made of it. Only another pay level sends it back to StartLevel.
	const TimeGiftPackLevelCfg *levels = GiftLevels();
	if (!levels || Data.PayLevel == levels->PlayPayLevel)
		return;
	Data.PayLevel = levels->PlayPayLevel;
	Data.GiftLevel = levels->StartLevel;
}

void GiftPackPushManager::Subscribe() {
	using enum EGiftPackPushCondition;
	using namespace Struct;
	// The tests below may hold the bare pointer to the message, because OnConditionTrigger uses
	// them up before it returns. A null message fails its test.
	const auto on = [this](int event, auto handler) { VadoZavu::EventMgr().AddListener(event, *this, handler); };

	on(EventConfig::OnRankUp, [this](const OnRankUpEventMsg *told) {
		OnConditionTrigger(RankUp, [told](int rank, int) { return told && told->BigRank == rank; });
	});
	on(EventConfig::OnCombatFail, [this] {
		// Read once for all groups. A group that asks for a streak of 3 matches at 3 and again at
		// 4 or 5, with a new roll each time.
		const int lost = VadoZavu::DBMgr().Load<LevelData>().MainFailTimes;
		OnConditionTrigger(CombatFail, [lost](int streak, int) { return lost >= streak; });
	});
	on(EventConfig::OnResourceNotEnough, [this](const ResourceNotEnoughEventMessage *told) {
		OnConditionTrigger(ResourceNotEnough, [told](int kind, int) { return told && IsLackOf(kind, told->ItemsId); });
	});
	on(EventConfig::OnHeroUnlock, [this](const HeroUnLockEventMessage *told) {
		OnConditionTrigger(HeroUnlock, [told](int hero, int) { return told && told->HeroCid == hero; });
	});
	on(EventConfig::OnHeroLevelUp, [this] { OnConditionTrigger(MaterialNotEnough, [](int, int) { return false; }); });
	on(EventConfig::OnLottery, [this](const LotteryEventMessage *told) {
		// The limit itself doesn't count: with 5, the test passes at 4 openings to go but not at
		// 5.
		OnConditionTrigger(GuaranteeLow, [told](int type, int fewerThan) {
			return told && told->Type == type && told->GuaranteeTimes < fewerThan;
		});
	});
	on(EventConfig::SystemUnlockFirst, [this](const SystemFirstUnlock *told) {
		OnConditionTrigger(FuncUnlock, [told](int row, int) { return told && IsFeature(row, told->Name); });
	});
}

// Pushing

void GiftPackPushManager::OnActiveEnd() {
	OnConditionTrigger(EGiftPackPushCondition::ActiveEnd, [](int kind, int days) {
		const std::optional<int64_t> left = SecondsToSeasonEnd(kind);
		return left && *left <= int64_t{days} * SecondsPerDay;
	});
}

void GiftPackPushManager::OnConditionTrigger(EGiftPackPushCondition kind, const ConditionCheck &holds) {
	const size_t before = Data.PushPackDict->size();
	for (const TimeGiftPackGroupCfg &group : Rows<TimeGiftPackGroupCfg>()) {
		// The cheap checks stand first, so the test runs only for open groups of this kind, and
		// the chance is rolled only for those that pass it.
		const bool matches = IsOpen(group) && Parameter(group, 0) == static_cast<int>(kind) &&
							 holds(Parameter(group, 1), Parameter(group, 2));
		if (!matches || CommonTools::RandomRange(0, RateSteps) > group.GiftRate)
			continue;
		// MayPush is asked anew for each pack, since the one pushed just before may have taken the
		// last place or the same exclusive group.
		for (const TimeGiftPackCfg *pack : GetPacksByGroup(group.ID))
			if (MayPush(*pack)) {
				AddPushPack(pack->ID);
				Track(TAEvents::GiftPackPush, *pack, TAParams::GiftPackPush{});
			}
	}
	// Nothing in the loop takes a pack away, so a larger size means that something was pushed. The
	// city is refreshed once for all of them.
	if (Data.PushPackDict->size() > before)
		OfferTools::RefreshCityOffers();
}

// The largest ones that the gift level allows.
std::vector<const TimeGiftPackCfg *> GiftPackPushManager::GetPacksByGroup(int groupId) const {
	// One pass is enough in any order of rows. With gift level 3 and packs of levels 1, 2, 2 and
	// 4, the first is dropped when a 2 turns up, both 2s stay, and the 4 is passed over.
	std::vector<const TimeGiftPackCfg *> packs;
	for (const TimeGiftPackCfg &pack : Rows<TimeGiftPackCfg>()) {
		if (pack.Group != groupId || pack.GiftPackLevel > Data.GiftLevel)
			continue;
		if (!packs.empty() && pack.GiftPackLevel > packs.front()->GiftPackLevel)
			packs.clear();
		if (packs.empty() || pack.GiftPackLevel == packs.front()->GiftPackLevel)
			packs.push_back(&pack);
	}
	return packs;
}

bool GiftPackPushManager::MayPush(const TimeGiftPackCfg &pack) const {
	std::vector<int> pushed = GetNeedPushPacks();
	std::erase_if(pushed,
				  [this](int id) { return !GetRemainTime(id); }); // without rows it would hold its place for ever
	// The row must exist here: GetRemainTime gave an answer for each id that is left, and it does
	// so only after finding the pack's row. A pack still on offer also excludes itself, as it
	// shares its own group.
	const auto excludes = [&](int id) {
		return Rows<TimeGiftPackCfg>().Find(id)->ExclusiveGroup == pack.ExclusiveGroup;
	};
	return std::ssize(pushed) < GlobalInt(GameConfig::GlobalConfig::GiftPackLimit) &&
		   !Data.CDPackDict->contains(pack.ID) && std::ranges::none_of(pushed, excludes);
}

void GiftPackPushManager::AddPushPack(int packId) {
	// The start is saved, not the end. The end follows from the group's Time, so a changed row
	// also applies to offers that are already running.
	Data.PushPackDict.Edit([packId](auto &packs) { packs[packId] = CommonTools::GetUtcTimeStamp(); });
	RegisterGreeting(packId);
}

void GiftPackPushManager::RegisterGreeting(int packId) {
	// The time is checked when the greeting is about to come, not now, so a pack that was bought
	// or ran out in between isn't shown.
	FuncPushManager::Ins()
		.Register<GiftPackPushPresenter>(GameConfig::EnterGamePopView::GiftPackPush, EPushType::OncePerLifetime)
		.SetCheckFunc([this, packId] { return GetRemainTime(packId).value_or(0) > 0; })
		.SetGetArgsFunc([packId] { return Args(packId); });
}

// On offer

std::vector<int> GiftPackPushManager::GetNeedPushPacks() const {
	// A copy of the ids, which lets EndExpiredPacks erase offers while it walks through them.
	// Packs whose time is up are included until they are ended.
	std::vector<int> ids;
	for (const auto &[id, pushTime] : *Data.PushPackDict)
		ids.push_back(id);
	return ids;
}

int64_t GiftPackPushManager::GetPushPackOpenTime(int packId) const {
	return Data.PushPackDict->contains(packId) ? Data.PushPackDict->at(packId) : 0;
}

std::optional<int64_t> GiftPackPushManager::GetRemainTime(int packId) const {
	const TimeGiftPackCfg *pack = Data.PushPackDict->contains(packId) ? Rows<TimeGiftPackCfg>().Find(packId) : nullptr;
	const TimeGiftPackGroupCfg *group = pack ? Rows<TimeGiftPackGroupCfg>().Find(pack->Group) : nullptr;
	if (!group)
		return std::nullopt;
	// Pushed at 1000 with a Time of 30 minutes, a pack runs until 2800, so 300 seconds are left at
	// 2500. The result falls to 0 and below until the pack is ended.
	return GetPushPackOpenTime(packId) + int64_t{group->Time} * SecondsPerMinute - CommonTools::GetUtcTimeStamp();
}

// Ending

void GiftPackPushManager::EndExpiredPacks() {
	for (const int id : GetNeedPushPacks())
		if (GetRemainTime(id).value_or(1) <= 0)
			OnGiftPackInvalid(id, GiftPackEnd::Expired);
}

void GiftPackPushManager::OnGiftPackInvalid(int packId, GiftPackEnd type) {
	const TimeGiftPackCfg *pack = Rows<TimeGiftPackCfg>().Find(packId);
	if (!pack)
		return;
	Data.PushPackDict.Edit([packId](auto &packs) { packs.erase(packId); });
	// A purchase may be delivered after the offer has run out. The first ending counts, otherwise
	// one pack would shift the gift level and be reported twice.
	if (Data.CDPackDict->contains(packId))
		return;
	Data.CDPackDict.Edit([packId](auto &packs) { packs[packId] = CommonTools::GetUtcTimeStamp(); });
	// The two values are the lowest and the highest gift level. With 1 and 4, a purchase at level
	// 4 stays at 4, and a missed offer at level 1 stays at 1.
	if (const TimeGiftPackLevelCfg *levels = GiftLevels(); levels && levels->BannerGiftPack.size() >= 2)
		Data.GiftLevel = type == GiftPackEnd::Bought ? std::min(Data.GiftLevel + 1, levels->BannerGiftPack[1])
													 : std::max(Data.GiftLevel - 1, levels->BannerGiftPack[0]);
	OfferTools::RefreshCityOffers();
	Track(TAEvents::GiftPackEnd, *pack, TAParams::GiftPackEnd{.end_tpye = static_cast<int>(type)});
}

}
