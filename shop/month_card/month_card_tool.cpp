#include "shop/month_card/month_card_tool.h"

#include "data/game_config.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"
#include "services/payments/order_ext_data.h"
#include "shop/purchases/pay_tool.h"
#include "ui/common/rewards/reward_pop_window.h"

using namespace JXLite;

namespace Main::MonthCardTool {
namespace {

using CommonTools::GetUtcTimeStamp;

constexpr int PerkUsesADay = 5;

Property<int64_t> &Deadline(MonthCardType kind) {
	return kind == MonthCardType::Diamond ? Profile().DiamondMonthCardDeadline : Profile().AdMonthCardDeadline;
}

int64_t DateOf(int64_t time) {
	return (time + std::chrono::seconds(CommonTools::TableTimeZone).count()) / SecondsPerDay;
}

const MonthlyCardCfg *FindOffer(int id) {
	return VadoZavu::TableMgr().GetTableData<MonthlyCardCfg>(id);
}

bool DoMonthCardDelivery(MonthCardType kind, const OrderExtData &good) {
	const auto duration = static_cast<MonthCardDurationType>(good.Number().value_or(0));
	const MonthlyCardCfg *offer = GetOffer(kind, duration);
	if (!offer || offer->PriceId.size() < 2 || !good.Pays(offer->PriceId[1]))
		return false;
	RewardPopPresenter::Show(AddMonthCard(kind, duration));
	return true;
}

MonthCardDurationType DurationOfItem(int itemId) {
	using enum MonthCardDurationType;
	constexpr MonthCardDurationType inOrder[] = {Week, Month, Season, Forever};
	const int place = itemId - GameConfig::VipWeekCard;
	return place >= 0 && place < std::ssize(inOrder) ? inOrder[place] : Week;
}

// A date later than today's, after the clock went back, allows none.
bool HasPerkLeft(int64_t lastUse, Property<int> &uses) {
	if (!IsMonthCardValid(MonthCardType::Diamond))
		return false;
	const int64_t today = DateOf(GetUtcTimeStamp());
	if (DateOf(lastUse) < today)
		uses = 0;
	return DateOf(lastUse) <= today && uses < PerkUsesADay;
}

}

int64_t GetDeadline(MonthCardType kind) {
	return Deadline(kind);
}

bool IsMonthCardValid(MonthCardType kind) {
	if (!SingletonStore::Current().Find(typeid(PlayerManager))) // nobody has logged in yet
		return false;
	return GetDeadline(kind) != 0 && GetDeadline(kind) >= GetUtcTimeStamp();
}

const MonthlyCardCfg *GetOffer(MonthCardType kind, MonthCardDurationType duration) {
	const bool isDiamond = kind == MonthCardType::Diamond;
	switch (duration) {
		case MonthCardDurationType::Week: return FindOffer(isDiamond ? WEEKLY_CARD_ID : AD_WEEKLY_CARD_ID);
		case MonthCardDurationType::Month: return FindOffer(isDiamond ? MONTH_CARD_ID : AD_MONTH_CARD_ID);
		case MonthCardDurationType::Season: return FindOffer(isDiamond ? SEASON_CARD_ID : AD_SEASON_CARD_ID);
		default: return nullptr;
	}
}

std::string GetPriceText(int offerId) {
	const MonthlyCardCfg *offer = FindOffer(offerId);
	if (!offer || offer->PriceId.size() < 2)
		return {};
	return PayTool::PriceText(offer->PriceId[1]);
}

bool DeliverDiamondCard(const OrderExtData &good) {
	return DoMonthCardDelivery(MonthCardType::Diamond, good);
}

bool DeliverAdCard(const OrderExtData &good) {
	return DoMonthCardDelivery(MonthCardType::AD, good);
}

void Item2MonthCard(int itemId, int count) {
	std::vector<RewardShow> granted;
	for (int i = 0; i < count; ++i)
		for (const MonthCardType kind : {MonthCardType::Diamond, MonthCardType::AD})
			std::ranges::move(AddMonthCard(kind, DurationOfItem(itemId)), std::back_inserter(granted));
	if (!granted.empty())
		RewardPopPresenter::Show(std::move(granted));
}

std::vector<RewardShow> AddMonthCard(MonthCardType kind, MonthCardDurationType duration) {
	const MonthlyCardCfg *offer = GetOffer(kind, duration);
	const bool isForever = duration == MonthCardDurationType::Forever;
	if (!offer && !isForever)
		return {};
	std::vector<RewardShow> rewards = GetDayRewards(kind == MonthCardType::Diamond ? SettleDays() : 0);
	UpdateMonthCardDeadline(kind, offer ? int64_t{offer->Day} * SecondsPerDay : 0, isForever);
	if (offer && offer->BuyReward.size() >= 2)
		rewards = RewardTools::RewardShowsMerge(
			std::move(rewards), RewardTools::GetRewardShowById(offer->BuyReward[0], offer->BuyReward[1]));
	RewardTools::ReceiveCommonItemDict(rewards, TAEvents::NewResChangeReason::MonthCardBuyReceive);
	return rewards;
}

void UpdateMonthCardDeadline(MonthCardType kind, int64_t seconds, bool isForever) {
	const int64_t from = std::max(GetDeadline(kind), GetUtcTimeStamp());
	Deadline(kind) = isForever || seconds > WithoutEnd - from ? WithoutEnd : from + seconds;
}

// The date on which a card ran out isn't paid.
int CheckMonthCardCanReceive() {
	const int64_t deadline = GetDeadline(MonthCardType::Diamond);
	if (deadline == 0)
		return 0;
	const int64_t last = IsMonthCardValid(MonthCardType::Diamond) ? DateOf(GetUtcTimeStamp()) : DateOf(deadline) - 1;
	return std::max(0, SaturateToInt(last - DateOf(Profile().LastDiamondMonthCardReceiveTime)));
}

std::vector<RewardShow> GetDayRewards(int days) {
	RewardMap rewards;
	if (const MonthlyCardCfg *card = days > 0 ? FindOffer(WEEKLY_CARD_ID) : nullptr)
		for (const std::vector<int> &reward : card->DayReward)
			if (reward.size() >= 2)
				RewardTools::AddIntDic(rewards, reward[0], SaturateToInt(int64_t{reward[1]} * days));
	return RewardTools::CommonItemDict2RewardShowList(rewards);
}

int SettleDays() {
	PlayerDB &profile = Profile();
	const bool beginsAnew = !IsMonthCardValid(MonthCardType::Diamond);
	const int days = CheckMonthCardCanReceive() + beginsAnew;
	if (beginsAnew)
		profile.DiamondMonthCardHistory = MonthCardHistory{.Start = GetUtcTimeStamp(),
														   .PastStart = profile.DiamondMonthCardHistory->Start,
														   .PastDeadline = profile.DiamondMonthCardDeadline};
	// Under a clock that was ahead, later days may have been paid already.
	profile.LastDiamondMonthCardReceiveTime =
		std::max<int64_t>(profile.LastDiamondMonthCardReceiveTime, GetUtcTimeStamp());
	return days;
}

void SetDiamondCardRight() {
	PlayerDB &profile = Profile();
	MonthCardHistory card = profile.DiamondMonthCardHistory;
	const int64_t now = GetUtcTimeStamp(), paidUntil = profile.LastDiamondMonthCardReceiveTime;
	const auto move = [&](int64_t seconds) {
		if (profile.DiamondMonthCardDeadline != WithoutEnd)
			profile.DiamondMonthCardDeadline += seconds;
		profile.LastDiamondMonthCardReceiveTime += seconds;
		card.PulledBack -= seconds;
	};
	if (card.Start == 0 && paidUntil < profile.DiamondMonthCardDeadline) // older versions didn't note it
		card.Start = paidUntil;
	if (card.Start > now && paidUntil > now) {
		move(std::max(now, card.PastStart <= now ? card.PastDeadline : 0) - paidUntil);
	} else if (card.Start <= now && card.PulledBack > 0) {
		if (IsMonthCardValid(MonthCardType::Diamond) || CheckMonthCardCanReceive() > 0)
			move(std::clamp<int64_t>(now - paidUntil, 0, card.PulledBack));
		card.PulledBack = 0;
	}
	profile.DiamondMonthCardHistory = card;
}

bool CheckExtraCupCanReceive() {
	return HasPerkLeft(Profile().LastExtraCupReceiveTime, Profile().ExtraCupReceiveCount);
}

void UpdateExtraCupReceiveTime() {
	Profile().LastExtraCupReceiveTime = GetUtcTimeStamp();
	Profile().ExtraCupReceiveCount += 1;
}

bool CheckFailedCupProtect() {
	return HasPerkLeft(Profile().LastFailedCupProtectTime, Profile().FailedCupProtectCount);
}

void UpdateFailedCupProtectTime() {
	Profile().LastFailedCupProtectTime = GetUtcTimeStamp();
	Profile().FailedCupProtectCount += 1;
}

}
