#include "hub/city/city_presenter.h"

#include "account/support/player_info_window.h"
#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/tables/shared_rows.h"
#include "data/tables/shop_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "hub/campaign/main_level_window.h"
#include "hub/city/city_countdowns.h"
#include "hub/tabs/main_tag_window.h"
#include "modes/arena/arena_season_pass_manager.h"
#include "modes/arena/q3_rank_tools.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/time/time_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "shop/daily_packs/daily_gift_packs.h"
#include "shop/push_packs/gift_pack_push_manager.h"
#include "tasks/activities/operation_activity_manager.h"
#include "tasks/rules/task_manager.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

constexpr ECityListType AllLists[] = {ECityListType::RightTop, ECityListType::Right, ECityListType::Left};

bool HasRunOut(const BtnItem &item) {
	return CityButtons::SecondsLeft(item).value_or(1) <= 0;
}

std::optional<CityView::Activity> SignOf(int groupId) {
	const OperationActivityManager &activities = OperationActivityManager::Ins();
	if (activities.GetRemainTimeWithGroupId(groupId) <= 0)
		return std::nullopt;
	const ActivityShow &group = *activities.GetActivityWithGroupId(groupId);
	return CityView::Activity{activities.GetGroupBtnState(groupId), group.GroupOpenTitle, group.GroupShow};
}

void ShowOnTab(SystemDefine::EMainBtnTag tab, SystemDefine::BtnState state) {
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>())
		tabs->RefreshBtnStatus(tab, state);
}

}

CityPresenter::CityPresenter() {
	Offer("GetMainTaskGuide", &CityPresenter::GetMainTaskGuide);
	Offer("OnMainTaskClickGuide", [](const Args &) { return std::any(); }); // the step only wants the tap
	Offer("OnMainTaskCompleteClickGuide", &CityPresenter::MainTaskClick);
}

void CityPresenter::OnCreated() {
	for (const CityButtons::Rule &rule : CityButtons::Rules())
		if (rule.refreshOn)
			Listen(*rule.refreshOn, [this, feature = rule.feature] { RefreshSystemShowState(feature); });
	Listen({EventConfig::DailyChange, EventConfig::SystemUnlockFirst}, [this] { RefreshAllBtn(); });

	OnClick("Com_Pvp/btn_rank", [] { CityButtons::Open(Feature::PVP); });
	OnClick("Com_Rank", MainLevelPresenter::OnRankClick);
	OnClick("Btn_ArenaSeasonPass", [] { CityButtons::Open(Feature::ArenaSeasonPass); });
	OnClick("com_avator", [] { VadoZavu::UIMgr().ShowWindow<PlayerInfoPresenter>(); });
	OnClick("Btn_Active_LeftTop", [] { OperationActivityManager::Ins().OnClickActiveLeftTop(); });
	OnClick("Btn_Active_Center", [] { OperationActivityManager::Ins().OnClickActiveCenter(); });
}

void CityPresenter::OnOpened(const Args &) {
	RefreshAllBtn();
	SetPlayerInfo();
	RefreshTrophyView();
	RefreshBoxRedShow();
}

void CityPresenter::OnSecond() {
	GiftPackPushManager::Ins().EndExpiredPacks();
	DailyGiftPacks::UpdateRefreshTime(); // at another hour than the city's own midnight
	for (const ECityListType type : AllLists)
		if (std::ranges::any_of(_lists[type], HasRunOut))
			RefreshListBtnShow(type);
		else
			ShowCountdowns(type);
	RefreshTopActivities();
}

// The buttons

void CityPresenter::RefreshAllBtn() {
	for (const ECityListType type : AllLists)
		RefreshListBtnShow(type);
	for (const CityButtons::Rule &rule : CityButtons::Rules())
		if (!rule.list)
			RefreshSystemShowState(rule.feature);
	_leftTopGroup = OperationActivityManager::Ins().FirstGroupAt(ActivePosition::LeftTop);
	_centerGroup = OperationActivityManager::Ins().FirstGroupAt(ActivePosition::CenterTop);
	RefreshTopActivities();
}

void CityPresenter::RefreshListBtnShow(ECityListType type) {
	if (std::ranges::count(AllLists, type) == 0) // activities may have no place at all
		return;
	const std::vector<BtnItem> &items = _lists[type] = CityButtons::BuildList(type);
	View().RefreshBtnList(items, type);
	for (const BtnItem &item : items)
		if (const std::optional<Feature> feature = FromName<Feature>(item.Id))
			RefreshSystemShowState(*feature);
		else if (item.Type == EBtnType::Active)
			RefreshActiveShowState(item.Id);
	ShowCountdowns(type);
}

void CityPresenter::RefreshSystemShowState(Feature feature) {
	const CityButtons::Rule *rule = CityButtons::RuleOf(feature);
	if (!rule)
		return;
	const SystemDefine::BtnState state = CityButtons::StateOf(*rule);
	switch (feature) {
		case Feature::Shop: return ShowOnTab(SystemDefine::EMainBtnTag::Shop, state);
		case Feature::AutoChess: return ShowOnTab(SystemDefine::EMainBtnTag::Chess, state);
		case Feature::PVP: return View().RefreshPvPBtn(state);
		case Feature::ArenaSeasonPass: return RefreshArenaSeasonPassState();
		default: return View().RefreshBtnState(NameOf(feature), state);
	}
}

void CityPresenter::RefreshButton(Feature feature) {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshSystemShowState(feature);
}

void CityPresenter::RefreshArenaSeasonPassState() {
	const ArenaSeasonPassManager &pass = ArenaSeasonPassManager::Ins();
	const auto [held, needed] = pass.GetProgress();
	View().RefreshArenaSeasonPassState(pass.CheckSeasonBtnState(), needed, held, pass.Data().SeasonCurLv);
}

void CityPresenter::RefreshSevenDayBtnShow(bool show) {
	const bool isWanted = show && SystemUnlockManager::Ins().CheckSystemUnlock(Feature::Task7Day) &&
						  CityCountdowns::GetSevenResidueTime() > 0;
	if (isWanted != (View().FindBtn(NameOf(Feature::Task7Day)) != nullptr))
		RefreshListBtnShow(ECityListType::Left);
}

void CityPresenter::RefreshActiveShowState(std::string_view name) {
	if (name.find(CommonConfig::ActiveDefine::ActiveBtn) == name.npos)
		return JXLiteLog::LogError(name, "既不是功能解锁 也不是活动");
	const OperationActivityManager &activities = OperationActivityManager::Ins();
	View().RefreshBtnState(name, activities.GetGroupBtnState(activities.GetGroupIdWithSystemName(name)));
	RefreshTopActivities();
}

void CityPresenter::RefreshTopActivities() {
	View().SetActiveLeftTopBtnShow(SignOf(_leftTopGroup));
	View().SetActiveCenterBtnShow(SignOf(_centerGroup));
	if (const std::optional<int64_t> seconds = CityCountdowns::CountdownOfGroup(_leftTopGroup))
		View().SetLeftTopActionBtnTime(CommonTools::GetRemainFormatTime(*seconds));
	if (const std::optional<int64_t> seconds = CityCountdowns::CountdownOfGroup(_centerGroup))
		View().SetCenterActionBtnTime(CommonTools::GetRemainFormatTime(*seconds));
}

void CityPresenter::ShowCountdowns(ECityListType type) {
	for (const BtnItem &item : _lists[type])
		if (const std::optional<int64_t> seconds = CityButtons::SecondsLeft(item))
			View().RefreshBtnTimer(item.Id, CommonTools::GetRemainFormatTime(*seconds));
}

// Features come first in every list, so those that are drawn before this one tell its place.
std::optional<CityPresenter::Slot> CityPresenter::SlotOf(std::string_view name) const {
	const std::optional<Feature> feature = FromName<Feature>(name);
	const CityButtons::Rule *wanted = feature ? CityButtons::RuleOf(*feature) : nullptr;
	if (!wanted || !wanted->list)
		return std::nullopt;
	const auto before = std::ranges::count_if(CityButtons::Rules(), [&](const CityButtons::Rule &rule) {
		return &rule < wanted && rule.list == wanted->list && View().FindBtn(NameOf(rule.feature));
	});
	return Slot{static_cast<int>(before), *wanted->list};
}

engine::Vec2 CityPresenter::GetBtnFlyPos(std::string_view name) const {
	if (const std::optional<Slot> slot = SlotOf(name))
		return View().GetBtnPos(slot->index, slot->list);
	Debugger::LogError(LogKey::DEV5, name, "不是列表中按钮");
	return {0, 0};
}

engine::ui::Component *CityPresenter::GetBtnByName(std::string_view name) const {
	if (SlotOf(name))
		return View().FindBtn(name);
	Debugger::LogError(LogKey::DEV5, name, "不是两侧列表中按钮");
	return nullptr;
}

void CityPresenter::MainTaskClick() {
	TaskManager::Ins().TaskBtnClick(SubTaskType::MainTask, TaskManager::Ins().Data().MainTaskID,
									&Child("Com_MainTask/com_hollow"));
}

// The player

void CityPresenter::SetPlayerInfo() {
	PlayerManager &player = PlayerManager::Ins();
	const PlayerIconCfg *avatar = player.GetPlayerAvatar(), *frame = player.GetPlayerAvatarFrame();
	const bool hasNewOne = std::ranges::any_of(VadoZavu::TableMgr().GetTable<PlayerIconCfg>(),
											   [&](const auto &icon) { return player.IsNewUnlockAvatar(icon.ID); });
	View().SetPlayerInfoView(avatar ? avatar->Icon : "", frame ? frame->Icon : "", hasNewOne);
}

void CityPresenter::RefreshTrophyView() {
	const int cups = PlayerManager::Ins().PlayerData.CupNum;
	if (const ArenaRankCfg *rank = RankTool::GetMainRank(cups))
		View().SetTrophyView(*rank, cups);
}

void CityPresenter::OnAFKClick() {
	CityButtons::Open(Feature::AFK);
}

void CityPresenter::RefreshBoxRedShow() {
	using enum SystemDefine::BtnState;
	View().RefreshArenaBtn(Q3RankTools::GetRankCabGetReward() ? ShowRedPonit : HideRedPoint);
}

}
