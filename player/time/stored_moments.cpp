#include "player/time/stored_moments.h"

#include "data/records/local_data_manager.h"
#include "data/records/progress/check_in_data.h"
#include "data/records/progress/level_data.h"
#include "data/records/purchases/gift_pack_data.h"
#include "data/records/purchases/piggy_bank_data.h"
#include "data/records/purchases/shop_data.h"
#include "data/tables/shop_rows.h"
#include "framework/device_clock.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_db.h"
#include "player/time/time_tools.h"
#include "shop/month_card/month_card_tool.h"

using namespace JXLite;

namespace Main::StoredMoments {
namespace {

using DateList = PlayerDB::DateList;

template <class Record> Record &Saved() {
	return VadoZavu::DBMgr().Load<Record>();
}

DateList Now() {
	return CommonTools::Date2TimeList(TimeManager::GetCurDateTime());
}

// These answer whether something lay ahead. Date lists, the year first, compare as their dates do.
template <class Moment> bool Limit(Moment &moment, const Moment &now) {
	if (moment <= now)
		return false;
	moment = now;
	return true;
}

bool PullBack(int64_t &seconds) {
	return Limit(seconds, TimeManager::GetCurSeconds());
}

bool PullBack(DateList &date) {
	return Limit(date, Now());
}

bool PullBack(CheckInGroupInfo &book) {
	return std::ranges::count_if(book.dates, [](int &day) { return Limit(day, TimeManager::Today()); }) > 0;
}

template <class Moment> bool PullBack(OrderedMap<int, Moment> &moments) {
	bool wasAhead = false;
	for (auto &[key, moment] : moments)
		wasAhead |= PullBack(moment);
	return wasAhead;
}

template <class Moments> void PullBack(Property<Moments> &kept) {
	if (Moments moments = kept; PullBack(moments))
		kept = std::move(moments);
}

// These are kept as the moment at which an advert opens the box again.
void PullBackBoxes(ShopData &shop) {
	for (const ShopBoxCfg *box : ShopData::AllBoxes()) {
		const DateTime latest = TimeManager::GetCurDateTime() + std::chrono::hours(box->ADCD);
		if (box->ADCD >= 0 && shop.AdBoxTiming->contains(box->BoxType) &&
			ShopData::ReadTime(shop.AdBoxTiming->at(box->BoxType)) > latest)
			shop.AdBoxTiming.Edit([&](auto &timings) { timings[box->BoxType] = ShopData::TimeText(latest); });
	}
}

// Who first came while no clock was right comes today. The evenings begin with the registration: also when they were
// pulled back to a day before it, and it has come again.
void SetEvenings(PlayerDB &profile) {
	const DateList secondDay =
		CommonTools::Date2TimeList(DateTime(std::chrono::seconds(DeviceClock::FirstDay + SecondsPerDay)));
	if (DeviceClock::IsRight() && *profile.RegistTime < secondDay && Now() >= secondDay)
		profile.RegistTime = Now();
	PullBack(profile.SevenUnlockTime);
	if (!profile.SevenUnlockTime->empty() && *profile.SevenUnlockTime < *profile.RegistTime &&
		*profile.RegistTime <= Now())
		profile.SevenUnlockTime = *profile.RegistTime;
}

}

void SetRight() {
	PlayerDB &profile = Saved<PlayerDB>();
	SetEvenings(profile);
	PullBack(profile.NewFirstRechargeBuyTime);
	MonthCardTool::SetDiamondCardRight();
	PullBack(profile.LastExtraCupReceiveTime);
	PullBack(profile.LastFailedCupProtectTime);
	PullBack(Saved<LevelData>().Timing);
	if (LevelData &campaign = Saved<LevelData>(); campaign.AFKTimeStamp > TimeManager::GetCurSeconds())
		campaign.UpdateAFKTiming(TimeManager::GetCurSeconds());
	PullBack(Saved<CheckInData>().CheckInDict);
	DailyGiftPackData &packs = Saved<DailyGiftPackData>();
	PullBack(packs.RefreshTimestampDict);
	PullBack(packs.RewardProgressTimestamp);
	PullBack(packs.RechargeTimestamp);
	PullBack(Saved<GiftPackPushData>().PushPackDict);
	PullBack(Saved<PiggyBankData>().StartTime);
	PullBack(Saved<PiggyBankData>().BuyTime);
	PullBackBoxes(Saved<ShopData>());
}

}
