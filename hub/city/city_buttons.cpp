#include "hub/city/city_buttons.h"

#include "account/mail/mail_list_window.h"
#include "account/mail/mail_manager.h"
#include "account/settings/settings_window.h"
#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/ui_paths.h"
#include "heroes/bag/backpack_window.h"
#include "heroes/technology/technology_window.h"
#include "hub/city/city_countdowns.h"
#include "modes/arena/arena_season_pass_window.h"
#include "modes/arena/battle_log_window.h"
#include "modes/challenge/daily_challenge_manager.h"
#include "modes/pvp/pvp_manager.h"
#include "modes/pvp/pvp_window.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/settings/setting_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/daily_packs/daily_gift_pack_window.h"
#include "shop/first_offer/first_recharge_window.h"
#include "shop/fund/fund_tools.h"
#include "shop/fund/fund_window.h"
#include "shop/month_card/month_card_window.h"
#include "shop/piggy_bank/piggy_bank_manager.h"
#include "shop/piggy_bank/piggy_bank_window.h"
#include "shop/potato/potato_gift_window.h"
#include "shop/push_packs/gift_pack_push_manager.h"
#include "shop/push_packs/gift_pack_push_window.h"
#include "shop/store/shop_manager.h"
#include "tasks/activities/operation_activity_manager.h"
#include "tasks/check_in/check_in_window.h"
#include "tasks/daily/periodic_task_window.h"
#include "tasks/idle/afk_tool.h"
#include "tasks/idle/afk_window.h"
#include "tasks/rules/task_manager.h"
#include "tasks/seven_evenings/seven_day_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;
using namespace Main::CityCountdowns;
using Main::SystemDefine::BtnState;

namespace Main::CityButtons {
namespace {

bool IsUnlocked(Feature feature) {
	return SystemUnlockManager::Ins().CheckSystemUnlock(feature);
}

bool CanShow(Feature feature) {
	return SystemUnlockManager::Ins().CheckSystemCanShow(feature);
}

// When a button is there

bool Always() {
	return true;
}

bool Never() {
	return false;
}

bool SevenEveningsRun() {
	return CanShow(Feature::Task7Day) && GetSevenResidueTime() > 0;
}

// It stays for as long as a pack that was paid for still owes a day.
bool FirstOfferStands() {
	return CanShow(Feature::FirstRecharge) &&
		   (PlayerManager::Ins().CheckShowFirstCharge() || FirstRechargePresenter::HasDaysOwed());
}

bool PigIsFed() {
	return PiggyBankManager::Ins().IsRunning();
}

// What earns it a red dot

bool AFundPays() {
	return std::ranges::any_of(FundTools::GetUnlockConfigType(),
							   [](int type) { return PlayerManager::Ins().CheckReceiveReward(type); });
}

bool ShopGivesAway() {
	return ShopManager::Ins().IsShowShopRedDot();
}

bool ALetterWaits() {
	return MailManager::Ins().CheckRedDot();
}

bool SettingsHaveNews() {
	return SettingManager::Ins().CheckSettingBtnState();
}

bool BagHoldsAChoice() {
	return std::ranges::any_of(SimDataManager::Ins().GetAllItems(), [](const ItemsStruct &item) {
		return item.Num > 0 && item.Config &&
			   item.Config->Type == static_cast<int>(GameConfig::ResourceType::SelectDrop);
	});
}

bool DuelsHaveNews() {
	return PvPManager::Ins().HasNews();
}

bool AnEveningPays() {
	return TaskManager::Ins().GetSevenDaRedDot();
}

bool ATaskPays() {
	return TaskManager::Ins().GetDailyRedDot();
}

bool ATalentWaits() {
	const TechnologyData &talents = VadoZavu::DBMgr().Load<TechnologyData>();
	return talents.HasCanUnLockNormalTech() || talents.HasCanUnlockSpecialTech();
}

// What it opens

template <class Presenter> void Show() {
	VadoZavu::UIMgr().ShowWindow<Presenter>();
}

void OpenCombatLog() {
	if (SimDataManager::Ins().LevelDB().CombatLogs->empty())
		SimTools::ShowStringTipHud("Q3BattleReport7");
	else
		Show<BattleLogPresenter>();
}

using enum Feature;
using enum ECityListType;
using namespace EventConfig;

// clang-format off
constexpr Rule Table[] = {
	{.feature = Task7Day, .list = Left, .isShown = SevenEveningsRun, .hasRedDot = AnEveningPays,
	 .secondsLeft = GetSevenResidueTime, .open = Show<SevenDayTaskPresenter>, .refreshOn = OnTaskRedPointEvent},
	{.feature = FirstRecharge, .list = Left, .isShown = FirstOfferStands, .hasRedDot = FirstRechargePresenter::HasDayDue,
	 .open = Show<FirstRechargePresenter>, .isAnimated = true},
	{.feature = MonthCard, .list = Left, .open = Show<MonthCardPresenter>},
	{.feature = AdMonthCard, .list = Left, .open = Show<AdMonthCardPresenter>},
	{.feature = DailyGiftPack, .list = Left, .hasRedDot = DailyGiftPacks::ShouldShowMainRedDot,
	 .open = Show<DailyGiftPackPresenter>},
	{.feature = Feature::PiggyBank, .list = Left, .isShown = PigIsFed, .secondsLeft = GetPiggyResidueTime,
	 .open = Show<PiggyBankPresenter>, .whileLocked = BtnState::HideRedPoint, .isAnimated = true},
	{.feature = Fund, .list = Left, .hasRedDot = AFundPays, .open = Show<FundPresenter>, .refreshOn = EXPChange},
	{.feature = PotatoGift, .list = Left, .isShown = Never, .open = Show<PotatoGiftPresenter>,
	 .whileLocked = BtnState::HideRedPoint, .isAnimated = true},

	{.feature = Feature::Mail, .list = RightTop, .isShown = Always, .hasRedDot = ALetterWaits,
	 .open = Show<MailListPresenter>, .whileLocked = BtnState::HideRedPoint},
	{.feature = Feature::CombatLog, .list = RightTop, .isShown = Always, .open = OpenCombatLog,
	 .whileLocked = BtnState::HideRedPoint},
	{.feature = Setting, .list = RightTop, .isShown = Always, .hasRedDot = SettingsHaveNews, .open = Show<SettingsPresenter>,
	 .refreshOn = CityLvUp},

	{.feature = Bag, .list = Right, .isShown = Always, .hasRedDot = BagHoldsAChoice, .open = Show<BackpackPresenter>,
	 .refreshOn = OnResourceChange, // OnSelectPropChange comes before the count has changed
	 .whileLocked = BtnState::HideRedPoint},
	{.feature = CheckIn7, .list = Right, .hasRedDot = WatchBook::CanCheckIn, .open = Show<CheckInPresenter>},
	{.feature = TaskDay, .list = Right, .hasRedDot = ATaskPays, .open = Show<PeriodicTaskPresenter>, .refreshOn = OnTaskRedPointEvent},
	{.feature = Power, .list = Right, .hasRedDot = ATalentWaits, .open = Show<TechnologyPresenter>, .refreshOn = OnResourceChange},
	{.feature = AFK, .list = Right, .hasRedDot = AFKTool::AFKReddot, .open = Show<AFKPresenter>},

	{.feature = Shop, .hasRedDot = ShopGivesAway, .refreshOn = OnResourceChange},
	{.feature = PVP, .hasRedDot = DuelsHaveNews, .open = Show<PvPPresenter>, .whileLocked = BtnState::Hide},
	{.feature = ArenaSeasonPass, .open = Show<ArenaSeasonPassPresenter>}, // its manager tells its state, and when
	{.feature = AutoChess},
};
// clang-format on

std::string IconUrl(std::string_view picture) {
	return std::string(CommonDefine::PathDF::City).append(picture);
}

BtnItem ItemOf(const Rule &rule) {
	SystemUnlockManager &unlocks = SystemUnlockManager::Ins();
	const auto &rows = unlocks.AllSystemUnlockCfgDict();
	return {.Id = std::string(NameOf(rule.feature)),
			.IconUrl = IconUrl(unlocks.GetSystemUnlockIcon(rule.feature)),
			.Title = rows.contains(rule.feature) ? Tr(rows.at(rule.feature)->SystemName) : "",
			.PlayAnim = rule.isAnimated};
}

void AddActivities(std::vector<BtnItem> &items, ECityListType list) {
	const OperationActivityManager &activities = OperationActivityManager::Ins();
	for (const ActivityShow &group : activities.GetActivityGroupWithPos(static_cast<ActivePosition>(list)))
		if (activities.GetRemainTimeWithGroupId(group.GroupId) >= 1)
			items.push_back({.Id = activities.GetSystemName(group.GroupId),
							 .Type = EBtnType::Active,
							 .IconUrl = IconUrl(group.GroupShow),
							 .Title = group.GroupOpenTitle.empty() ? "" : Tr(group.GroupOpenTitle)});
}

void AddGiftPacks(std::vector<BtnItem> &items) {
	for (const int id : GiftPackPushManager::Ins().GetNeedPushPacks())
		if (GetGiftPackPushRemainTime(id) > 0)
			items.push_back({.Id = std::to_string(id),
							 .Type = EBtnType::GiftPack,
							 .IconUrl = IconUrl(VadoZavu::TableMgr().GetTableData<TimeGiftPackCfg>(id)->Icon)});
}

const Rule *RuleOf(const BtnItem &item) {
	const std::optional<Feature> feature = FromName<Feature>(item.Id);
	return feature ? CityButtons::RuleOf(*feature) : nullptr;
}

}

std::span<const Rule> Rules() {
	return Table;
}

const Rule *RuleOf(Feature feature) {
	const Rule *rule = std::ranges::find(Table, feature, &Rule::feature);
	return rule == std::end(Table) ? nullptr : rule;
}

std::vector<BtnItem> BuildList(ECityListType list) {
	std::vector<BtnItem> items;
	for (const Rule &rule : Table)
		if (rule.list == list && (rule.isShown ? rule.isShown() : CanShow(rule.feature)))
			items.push_back(ItemOf(rule));
	AddActivities(items, list);
	if (list == Left)
		AddGiftPacks(items);
	return items;
}

// A button that never shows a lock keeps its red dot, too.
BtnState StateOf(const Rule &rule) {
	if (rule.whileLocked != BtnState::HideRedPoint && !IsUnlocked(rule.feature))
		return rule.whileLocked;
	return rule.hasRedDot && rule.hasRedDot() ? BtnState::ShowRedPonit : BtnState::HideRedPoint;
}

std::optional<int64_t> SecondsLeft(const BtnItem &item) {
	if (item.Type == EBtnType::Active)
		return CountdownOfGroup(OperationActivityManager::GetGroupIdWithSystemName(item.Id));
	if (item.Type == EBtnType::GiftPack)
		return GetGiftPackPushRemainTime(std::stoi(item.Id));
	const Rule *rule = RuleOf(item);
	return rule && rule->secondsLeft ? std::optional(rule->secondsLeft()) : std::nullopt;
}

void Open(const BtnItem &item) {
	if (item.Type == EBtnType::Active)
		return OperationActivityManager::Ins().OnClickActivityGroup(
			OperationActivityManager::GetGroupIdWithSystemName(item.Id));
	if (const Rule *rule = RuleOf(item))
		Open(rule->feature);
	else
		VadoZavu::UIMgr().ShowWindow<GiftPackPushPresenter>(Args(std::stoi(item.Id)));
}

void Open(Feature feature) {
	const Rule *rule = RuleOf(feature);
	if (rule && SystemUnlockManager::Ins().CheckOrTellWhyNot(feature) && rule->open)
		rule->open();
}

BtnState CheckTestState() {
	return DailyChallengeManager::Ins().CheckDailyChallengeState();
}

}
