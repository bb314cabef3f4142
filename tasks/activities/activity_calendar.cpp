// Which activities run: opening, closing and counting down.
#include "tasks/activities/operation_activity_manager.h"

#include "data/event_ids.h"
#include "data/records/local_data_manager.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/jxlite_log.h"
#include "framework/scene/base_scene.h"
#include "framework/scene/scene_manager.h"
#include "hub/city/city_presenter.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/number_tools.h"
#include "services/analytics/change_reasons.h"
#include "tasks/season_pass/season_pass.h"
#include "ui/ui_manager.h"

#include <algorithm>
#include <cstdlib>

using namespace JXLite;

namespace Main {
namespace {

// The saved entries, keyed by the number of the kind: which row is open and when it ends. Changes
// go through Edit.
auto &Entries() {
	return VadoZavu::DBMgr().Load<OperationActivityData>().ActivityDatas;
}

const Table<ActiveCenterCfg> &Calendar() {
	return VadoZavu::TableMgr().GetTable<ActiveCenterCfg>();
}

bool IsHub(const BaseScene *scene) {
	return scene && scene->Name() == CommonConfig::SceneConfig::SimSceneName;
}

// True while the row runs; callers use end only then.
bool CalActivityLoop(const ActiveCenterCfg &row, int64_t &end) {
	return CommonTools::CheckActiveOpen(row.Time, end, row.Duration, row.NeedTrophy, row.RegisterDuration);
}

// The record that begins and ends with this kind, for those that have one.
IOperationActivityLife *LifeOf(EActivityType type) {
	if (type == EActivityType::SeasonPass)
		return &VadoZavu::DBMgr().Load<ActiveSeasonPassData>();
	if (type == EActivityType::EndlessGift)
		return &VadoZavu::DBMgr().Load<EndlessGiftData>();
	return nullptr;
}

// The list may be lost alone. What the player has in an edition still tells that it is open.
void RecallEntries() {
	// The edition serves as the row's id. The end of 0 is replaced in Open if that row still runs.
	for (const EActivityType type : {EActivityType::SeasonPass, EActivityType::EndlessGift})
		if (const int edition = LifeOf(type)->OpenEdition();
			edition != 0 && !Entries()->contains(static_cast<int>(type)))
			Entries().Edit([&](auto &entries) { entries[static_cast<int>(type)] = {edition, 0}; });
}

// Takes all that is left of each listed item; those the player doesn't hold are passed over.
void ResetActivityItem(const ActiveCenterCfg &row) {
	SimDataManager &items = SimDataManager::Ins();
	for (const int item : row.EndDeleteItem)
		if (const int held = items.GetResItemNum(item); held > 0)
			items.ChangeResItemNum(item, -held, TAEvents::NewResChangeReason::ActivityItemReset);
}

// A place beyond the end reads as empty, which GroupOf and SortOf turn into 0.
std::string GroupField(const ActiveCenterCfg &row, size_t place) {
	return place < row.GroupPara.size() ? row.GroupPara[place] : "";
}

}

// Only the hub listens. Whatever is added here needs its counterpart in ExitScene, or it would
// still be registered at the next visit.
void OperationActivityManager::EnterScene(BaseScene *scene) {
	if (!IsHub(scene))
		return;
	UpdateAllOperationActivites();
	VadoZavu::EventMgr().AddListener(EventConfig::OnResourceChange, *this, &OperationActivityManager::OnResourceChange);
	VadoZavu::EventMgr().AddListener(EventConfig::OnTaskRedPointEvent, *this,
									 &OperationActivityManager::OnTaskProgressChange);
	VadoZavu::EventMgr().AddListener(EventConfig::CityLvUp, *this, &OperationActivityManager::TurnPage);
}

void OperationActivityManager::ExitScene(BaseScene *scene) {
	if (!IsHub(scene))
		return;
	VadoZavu::EventMgr().RemoveListener(EventConfig::OnResourceChange, *this,
										&OperationActivityManager::OnResourceChange);
	VadoZavu::EventMgr().RemoveListener(EventConfig::OnTaskRedPointEvent, *this,
										&OperationActivityManager::OnTaskProgressChange);
	VadoZavu::EventMgr().RemoveListener(EventConfig::CityLvUp, *this, &OperationActivityManager::TurnPage);
}

void OperationActivityManager::OnResourceChange() {
	SeasonPass::RefreshSeasonExp();
}

// Closing comes first, so that one edition ends and the next begins at the same entry.
void OperationActivityManager::UpdateAllOperationActivites() {
	// Both are rebuilt from the calendar, so pointers from GetActivityWithGroupId don't outlive
	// this call. The saved entries stay.
	_groups.clear();
	_activityRemainTime.clear();
	// The times below are reckoned from now; with the old mark OnUpdate would take the seconds
	// already passed off them a second time.
	_countedUntil = CommonTools::GetUtcTimeStamp();
	// Before closing, so that a recalled edition goes through the same check as the others.
	RecallEntries();
	CloseEnded();

	OrderedMap<int, std::vector<const ActiveCenterCfg *>> rowsByKind;
	for (const ActiveCenterCfg &row : Calendar())
		rowsByKind[row.ActiveType].push_back(&row);
	// The first running row of a kind in table order wins; a second one is only logged and never
	// opened.
	for (const auto &[kind, rows] : rowsByKind) {
		const ActiveCenterCfg *chosen = nullptr;
		for (const ActiveCenterCfg *row : rows) {
			int64_t end = 0;
			if (!CalActivityLoop(*row, end))
				continue;
			if (chosen)
				JXLiteLog::LogError(row->ID, "和", chosen->ID, "活动时间重叠，请检查活动配置");
			else
				Open(*(chosen = row), end);
		}
	}
	SeasonPass::RefreshSeasonExp(); // flames may have been gathered before it opened
}

// With their windows. An activity whose row has left the table has ended, too.
void OperationActivityManager::CloseEnded() {
	// Walks a copy, because the loop erases from the entries.
	for (const auto &[kind, entry] : OrderedMap<int, ActivityData>(*Entries())) {
		const ActiveCenterCfg *row = Calendar().Find(entry.ActivityId);
		// A row without a Time isn't asked whether it runs: its entry stays as long as the row is
		// in the table.
		if (int64_t end = 0; row && (row->Time.empty() || CalActivityLoop(*row, end)))
			continue;
		CloseWindowsOf(EActivityType{kind});
		Entries().Edit([gone = kind](auto &entries) { entries.erase(gone); });
		if (IOperationActivityLife *life = LifeOf(EActivityType{kind}))
			life->OnActivityClose(EActivityType{kind}, entry.ActivityId);
		if (row) // only now: what is put aside takes the items along
			ResetActivityItem(*row);
	}
}

// An entry that names another row, which still runs, stays as it is.
void OperationActivityManager::Open(const ActiveCenterCfg &row, int64_t end) {
	const EActivityType type{row.ActiveType};
	// Asked before the entry is written, as afterwards the kind counts as open in any case.
	const bool isNew = !IsActivityOpen(type);
	// The same row is written again to renew its end time.
	if (isNew || Entries()->at(row.ActiveType).ActivityId == row.ID)
		Entries().Edit([&](auto &entries) { entries[row.ActiveType] = {row.ID, SaturateToInt(end)}; });
	// Only a new entry starts the record. This runs at each update, so without isNew an edition in
	// progress would be begun again.
	if (IOperationActivityLife *life = LifeOf(type); life && isNew)
		life->OnActivityOpen(type, row.ID);
	if (row.RoundID == 0)
		JXLiteLog::LogError("检查ActiveCenterCfg表 id", row.ID, " 的RoundID字段");
	SetActivityShow(row);
	// Seconds left, not a point in time; OnTick counts them down.
	_activityRemainTime[type] = SaturateToInt(end - CommonTools::GetUtcTimeStamp());
}

// A group looks as the first of its rows says.
void OperationActivityManager::SetActivityShow(const ActiveCenterCfg &row) {
	// A row that shares no group stands as a group of one under its own id.
	ActivityShow group{.GroupId = row.ID,
					   .GroupShow = row.ActiveIcon,
					   .GroupOpenTitle = row.ActiveName,
					   .GroupSumTitle = row.ActiveName,
					   .GroupRule = row.ActiveRule};
	if (const int shared = GroupOf(row); shared != 0) {
		if (row.GroupPara.size() < 3)
			JXLiteLog::LogError("检查activecener id", row.ID, " GroupPara字段");
		// GroupPara holds the group at place 0 and the sort order at 1; the looks follow from 2 to
		// 6. Fewer than three is logged, and places that are absent stay empty.
		group = {.IsGroup = true,
				 .GroupId = shared,
				 .GroupShow = GroupField(row, 2),
				 .GroupOpenTitle = GroupField(row, 3),
				 .GroupUI = GroupField(row, 4),
				 .GroupSumTitle = GroupField(row, 5),
				 .GroupRule = GroupField(row, 6)};
	}
	// Set after the group may have been replaced as a whole, which would have wiped them.
	group.IsShowCount = row.CountDown == 1;
	group.Position = ActivePosition{row.Position};
	// A known group keeps its looks and only gains the kind. So each group has at least one kind,
	// on which OnClickActivityGroup relies when it takes the first.
	const auto known = std::ranges::find(_groups, group.GroupId, &ActivityShow::GroupId);
	(known != _groups.end() ? *known : _groups.emplace_back(group))
		.ActivityTypes.push_back(EActivityType{row.ActiveType});
}

// By the game's clock and not by the frames, which stand still while the game is minimised.
void OperationActivityManager::OnUpdate() {
	const int64_t now = CommonTools::GetUtcTimeStamp();
	// The exchange hands back the old mark and sets the new one: marked at 100 and now 160, 60
	// have passed.
	const int64_t passed = now - std::exchange(_countedUntil, now);
	// A step back of up to a minute is simply counted, so -10 gives each activity 10 seconds more;
	// a larger one has the whole calendar worked out anew.
	const bool isTurnedBack = passed < -SecondsPerMinute; // a machine's clock that was ahead has been set right
	const bool hasEnded = OnTick(SaturateToInt(passed));
	// Away from the hub nothing is turned, as EnterScene updates everything on the way in.
	if ((hasEnded || isTurnedBack) && IsHub(VadoZavu::SceneMgr().CurScene()))
		TurnPage();
}

// Tells whether any time ran out in this very step: 3 seconds less 5 gives -2 and true, and the
// next step gives false for it. Times can thus be negative, and callers test for less than 1.
bool OperationActivityManager::OnTick(int passedSeconds) {
	bool hasEnded = false;
	for (auto &[type, seconds] : _activityRemainTime) {
		const bool ran = seconds > 0;
		seconds = SaturatingAdd(seconds, -passedSeconds);
		hasEnded |= ran && seconds <= 0;
	}
	return hasEnded;
}

// Under the open hub. Nobody shall buy anything for another edition than the one that runs, or gather flames for it.
void OperationActivityManager::TurnPage() {
	// The data first, since the windows and the city's buttons redraw from it.
	UpdateAllOperationActivites();
	RefreshGroupWindows();
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>(); city && city->GetIsLoadDone())
		city->RefreshAllBtn();
}

// Kinds

bool OperationActivityManager::IsActivityOpen(EActivityType type) const {
	return Entries()->contains(static_cast<int>(type));
}

int64_t OperationActivityManager::GetActivityEndTime(EActivityType type) const {
	return IsActivityOpen(type) ? Entries()->at(static_cast<int>(type)).EndTimestamp : 0;
}

// 0 for a kind that isn't running, the same as for one that has just run out.
int OperationActivityManager::GetRemainTimeWithType(EActivityType type) const {
	return _activityRemainTime.contains(type) ? _activityRemainTime.at(type) : 0;
}

// Goes by the id in the saved entry, which may differ from the row the calendar chose. Null when
// the kind is closed or its row has left the table.
const ActiveCenterCfg *OperationActivityManager::RunningRow(EActivityType type) const {
	return IsActivityOpen(type) ? Calendar().Find(Entries()->at(static_cast<int>(type)).ActivityId) : nullptr;
}

ActivityInfo OperationActivityManager::GetActivityInfo(EActivityType type) const {
	const ActiveCenterCfg *row = RunningRow(type);
	if (!row)
		return {};
	return {row->ActiveIcon, row->ActiveName, row->ActiveDis, row->ActiveUI, row->RoundID, row->ActiveRule};
}

int OperationActivityManager::GetSortWithType(EActivityType type) const {
	const ActiveCenterCfg *row = RunningRow(type);
	return row ? SortOf(*row) : 0;
}

// Rows

int OperationActivityManager::GroupOf(const ActiveCenterCfg &row) {
	// atoi gives 0 for empty or other text that is no number, and 0 means that the row shares no
	// group.
	return std::atoi(GroupField(row, 0).c_str());
}

int OperationActivityManager::SortOf(const ActiveCenterCfg &row) {
	return std::atoi(GroupField(row, 1).c_str());
}

// A fixed Time goes before one counted from registration: with RegisterDuration 3 and no Time, the
// start is three days after the player registered. A negative duration puts the start out of
// reach, and a row with neither is logged and gives 0.
int64_t OperationActivityManager::GetStartTimeByID(int id) {
	const ActiveCenterCfg *row = Calendar().Find(id);
	if (row && !row->Time.empty())
		return CommonTools::FormatUtc8Time(row->Time);
	if (row && row->RegisterDuration > 0)
		return PlayerManager::Ins().GetRegistTimestamp() + int64_t{row->RegisterDuration} * SecondsPerDay;
	if (row && row->RegisterDuration < 0)
		return std::numeric_limits<int64_t>::max();
	JXLiteLog::LogError("活动id", id, "注册时间和开始时间都没配 检查");
	return 0;
}

int OperationActivityManager::GetDayInActivity(int id) {
	// Whole days, counted from 0: 90000 seconds after the start it is day 1. The division cuts
	// towards zero, so the last day before the start gives 0 as well.
	return SaturateToInt((CommonTools::GetUtcTimeStamp() - GetStartTimeByID(id)) / SecondsPerDay);
}

}
