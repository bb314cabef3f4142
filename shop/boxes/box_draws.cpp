// The shop's treasure boxes. A box has tiers of sure rewards; each tier counts the openings since something of it, or
// of a better one, came out, and takes over the draw when its count is full.
#include "shop/store/shop_manager.h"

#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_manager.h"
#include "services/analytics/ta_sdk.h"
#include "shop/boxes/shop_pop_item.h"
#include "shop/store/shop_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int Threshold = 0, Bag = 1; // the two numbers of a tier
constexpr int UnlistedItemType = 10;

template <class Value> Value EntryOf(const OrderedMap<int, Value> &byBox, ShopManager::BoxType type) {
	const auto entry = byBox.find(static_cast<int>(type));
	return entry != byBox.end() ? entry->second : Value();
}

bool CanGive(int bag, int rewardId) {
	return std::ranges::count(RewardTools::GetAllPossibleReward(bag), rewardId, &RewardShow::Id) > 0;
}

bool IsUnlisted(const RewardShow &reward) {
	const ItemsCfg *item = VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(reward.Id);
	return item && item->Type == UnlistedItemType;
}

// Answers the first of them, which the reveal names.
ItemsStruct GrantFixedRewards(const ShopBoxCfg &box, int times, std::string_view reason) {
	std::vector<ItemsStruct> rewards;
	for (const std::vector<int> &reward : box.NormalReward)
		if (reward.size() >= 2)
			rewards.push_back({reward[0], reward[1] * times});
	SimDataManager::Ins().AddResItemList(rewards, reason);
	return rewards.empty() ? ItemsStruct() : rewards.front();
}

}

void ShopManager::RepairAdBoxTiming() {
	const auto isReadable = [](const auto &entry) { return ShopData::ReadTime(entry.second).has_value(); };
	if (std::all_of(ShopData.AdBoxTiming->begin(), ShopData.AdBoxTiming->end(), isReadable))
		return;
	OrderedMap<int, std::string> timings;
	for (const ShopBoxCfg *box : ShopData::AllBoxes())
		timings[box->BoxType] = ShopData::FirstAdTiming(*box);
	ShopData.AdBoxTiming = std::move(timings);
}

// The table may have gained boxes or tiers since the record was made.
void ShopManager::UpdateBoxMultiLeastByCfg() {
	for (const ShopBoxCfg *box : ShopData::AllBoxes()) {
		if (!ShopData.BoxMultiLeast->contains(box->BoxType))
			ShopData.AddBox(*box);
		if (const size_t tiers = ShopData::SureRewardCount(*box);
			ShopData.BoxMultiLeast->at(box->BoxType).size() < tiers)
			ShopData.BoxMultiLeast.Edit([&](auto &counters) { counters[box->BoxType].resize(tiers); });
	}
}

int ShopManager::GetBoxTimes(BoxType type) const {
	return EntryOf(*ShopData.BoxTimes, type);
}

int ShopManager::GetKeyOpenings(const ShopBoxCfg &box) const {
	return std::min(SimDataManager::Ins().GetResItemNum(box.OpenProp), GetBoxTimes(static_cast<BoxType>(box.BoxType)));
}

int64_t ShopManager::GetSecondsToAdvert(BoxType type) const {
	const std::optional<DateTime> ready = ShopData::ReadTime(EntryOf(*ShopData.AdBoxTiming, type));
	return ready ? (*ready - TimeManager::GetCurDateTime()).count() : std::numeric_limits<int>::max();
}

int ShopManager::GetOpensToSure(BoxType type, size_t tier) const {
	const ShopBoxCfg *box = GetCfgByBoxType(type);
	if (!box || tier >= ShopData::SureRewardCount(*box))
		return 0;
	return box->BoxRewardLast[tier].at(Threshold) - EntryOf(*ShopData.BoxMultiLeast, type).at(tier);
}

int ShopManager::GetPool(BoxType type, bool ignoreLeast) const {
	const ShopBoxCfg *box = GetCfgByBoxType(type);
	if (!box)
		return 0;
	for (size_t tier = ignoreLeast ? 0 : ShopData::SureRewardCount(*box); tier-- > 0;)
		if (GetOpensToSure(type, tier) <= 1)
			return box->BoxRewardLast[tier].at(Bag);
	return box->BoxReward;
}

void ShopManager::UpdateLeast(BoxType type, int rewardId) {
	const ShopBoxCfg *box = GetCfgByBoxType(type);
	if (!box)
		return;
	ShopData.BoxMultiLeast.Edit([&](auto &counters) {
		bool isReached = false; // this tier or a better one
		for (size_t tier = ShopData::SureRewardCount(*box); tier-- > 0;) {
			isReached = isReached || CanGive(box->BoxRewardLast[tier].at(Bag), rewardId);
			int &count = counters[box->BoxType].at(tier);
			count = isReached ? 0 : count + 1;
		}
	});
}

std::optional<RewardShow> ShopManager::OpenTreasureBox(BoxType type) {
	const std::vector<RewardShow> rolled = RewardTools::RollOnce(GetPool(type, false));
	if (rolled.empty()) {
		Debugger::LogError(LogKey::DEV5, "获取宝箱信息失败！boxType:", static_cast<int>(type));
		return std::nullopt;
	}
	UpdateLeast(type, rolled.front().Id);
	return rolled.front();
}

void ShopManager::OpenBoxes(BoxType type, int times, BoxPayment payment, Draws draws) {
	const ShopBoxCfg *box = GetCfgByBoxType(type);
	if (!box)
		return;
	SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::ShopBuy);
	const std::string reason = fmt::format("ShopBox_{}", NameOf(type));
	const ItemsStruct fixed = GrantFixedRewards(*box, times, reason);

	std::vector<RewardShow> drawn;
	std::vector<ShopPopItem> cards; // each with the hero's progress as it was after that draw
	for (int i = 0; i < times; ++i)
		if (const std::optional<RewardShow> reward = OpenTreasureBox(type)) {
			if (draws == Draws::Granted)
				RewardTools::ReceiveCommonItem(reward->Id, reason, reward->Number);
			cards.push_back(GetShopPopItem(reward->Id, reward->Number));
			drawn.push_back(*reward);
		}

	auto *shop = VadoZavu::UIMgr().GetWindow<ShopPresenter>();
	if (shop || times > 1)
		PlayerManager::Ins().UpdateOpenTreasureBox(box->BoxType, times);
	if (!shop)
		return;
	CountOpening(*box, times, payment, drawn);
	const RewardShow first = drawn.empty() ? RewardTools::GetRewardShowById(fixed.Id, fixed.Num) : drawn.front();
	if (draws == Draws::OnlyShown)
		times > 1 ? shop->OpenTenthSuccess(fixed, drawn, type) : shop->OpenOnceSuccess(first, type);
	else if (times > 1)
		shop->OpenTenthSuccessNew(fixed, cards, type);
	else
		shop->OpenOnceSuccessNew(GetShopPopItem(first.Id, first.Number), type);
}

void ShopManager::CountOpening(const ShopBoxCfg &box, int times, BoxPayment payment,
							   const std::vector<RewardShow> &drawn) {
	ShopData.BoxTimes.Edit([&](auto &left) { left[box.BoxType] -= times; });
	if (payment == BoxPayment::Advert) {
		const DateTime next = TimeManager::GetCurDateTime() + std::chrono::hours(box.ADCD);
		ShopData.AdBoxTiming.Edit([&](auto &timings) { timings[box.BoxType] = ShopData::TimeText(next); });
	}
	TAParams::ShopBox report{box.BoxType, static_cast<int>(payment), {}};
	std::ranges::transform(drawn, std::back_inserter(report.box_props_id), &RewardShow::Id);
	TASDK::Track(TAEvents::ShopBox, report, true);
	Struct::OnOpenTreasureBox message;
	message.BoxType = box.BoxType;
	message.OpenTimes = times;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnOpenTreasureBox, message);
}

std::map<int, BoxPoolShow> ShopManager::GetBoxPools(BoxType type) const {
	std::map<int, BoxPoolShow> groups;
	for (const RewardShow &reward : RewardTools::GetAllPossibleReward(GetPool(type, true))) {
		if (IsUnlisted(reward))
			continue;
		const bool shines = reward.Rarity == ShiningRarity;
		const BoxPoolShow first{reward.Quality, shines, Tr(fmt::format("Q3_HeroQuality_Tip{}", reward.Quality)),
								Tr("SHOP_BOX_SIGN_DISC")};
		BoxPoolShow &group = groups.try_emplace(shines ? ShiningRarity : reward.Quality, first).first->second;
		const HeroCfg *hero = VadoZavu::TableMgr().GetTable<HeroCfg>().Find(reward.Id);
		if (hero && std::ranges::count(group.ShowList, hero) == 0)
			group.ShowList.push_back(hero);
	}
	return groups;
}

}
