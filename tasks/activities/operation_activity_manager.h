#pragma once

#include <map>
#include <string>
#include <vector>

#include "data/common_config.h"
#include "data/records/hub/operation_activity_data.h"
#include "framework/base_manager.h"

namespace Main {

struct ActiveCenterCfg;

using ActivePosition = CommonConfig::ActiveDefine::ActivePosition;

// The activities behind one button of the city. Texts are keys.
struct ActivityShow {
	bool IsGroup = false; // false: a row that stands alone
	int GroupId = 0;
	std::string GroupShow, GroupOpenTitle, GroupUI, GroupSumTitle, GroupRule;
	bool IsShowCount = false;
	ActivePosition Position = ActivePosition::None;
	std::vector<EActivityType> ActivityTypes;
};

// What the windows of a running activity show of its row.
struct ActivityInfo {
	std::string Icon, Title, Des, ActiveUI;
	int RoundID = 0;
	std::string RuleDes;
};

// Keeps the calendar of timed activities. Which of them run is decided at each entry into the hub and, under it, when
// the player's level rises, one's time runs out or the clock goes back. One that ends during a battle is closed at the
// next entry.
class OperationActivityManager : public BaseManager<OperationActivityManager> {
public:
	using BtnState = SystemDefine::BtnState;

	OperationActivityManager() : BaseManager(22) {}

	int ClickGroupId = 0; // the group whose window was opened last

	void EnterScene(JXLite::BaseScene *scene) override;
	void ExitScene(JXLite::BaseScene *scene) override;
	void OnUpdate() override;
	// Before the new day's tasks are set: what they pay is for the next pass.
	void OnDailyChange() override { OnUpdate(); }
	void UpdateAllOperationActivites();

	// Kinds. One that doesn't run answers 0 or nothing.
	bool IsActivityOpen(EActivityType type) const;
	int64_t GetActivityEndTime(EActivityType type) const;
	int GetRemainTimeWithType(EActivityType type) const;
	ActivityInfo GetActivityInfo(EActivityType type) const;
	int GetSortWithType(EActivityType type) const;
	BtnState GetBtnStateWithType(EActivityType type) const;
	void EnterActivityWithType(EActivityType type);
	void RefreshReddotWithType(EActivityType type);

	// Rows
	static int GroupOf(const ActiveCenterCfg &row); // 0: it stands alone
	static int SortOf(const ActiveCenterCfg &row);
	static int64_t GetStartTimeByID(int id);

	// Groups
	static std::string GetSystemName(int groupId); // of its button
	static int GetGroupIdWithSystemName(std::string_view name);
	const ActivityShow *GetActivityWithGroupId(int groupId) const;
	std::vector<ActivityShow> GetActivityGroupWithPos(ActivePosition position) const;
	int GetGroupIdWithType(EActivityType type) const;
	int GetRemainTimeWithGroupId(int groupId) const; // of the one that lasts longest
	BtnState GetGroupBtnState(int groupId) const;
	int FirstGroupAt(ActivePosition position) const; // 0: none
	void OnClickActivityGroup(int groupId);
	void OnClickActiveLeftTop() { OnClickActivityGroup(FirstGroupAt(ActivePosition::LeftTop)); }
	void OnClickActiveCenter() { OnClickActivityGroup(FirstGroupAt(ActivePosition::CenterTop)); }
	void CloseAllWindowWithGroupId(int groupId);

	// Asleep: the game calls none of these.
	static int GetDayInActivity(int id);

private:
	const ActiveCenterCfg *RunningRow(EActivityType type) const;
	void CloseEnded();
	void Open(const ActiveCenterCfg &row, int64_t end);
	void SetActivityShow(const ActiveCenterCfg &row);
	bool OnTick(int passedSeconds); // whether the time of one ran out
	void TurnPage();
	static void CloseWindowsOf(EActivityType type);
	static void RefreshGroupWindows();
	void OnResourceChange();
	void OnTaskProgressChange() { RefreshReddotWithType(EActivityType::ActiveTask); }

	std::vector<ActivityShow> _groups;
	std::map<EActivityType, int> _activityRemainTime; // seconds; far below 0 for one without end
	int64_t _countedUntil = 0;						  // the second of the game's clock at which they were so
};

}
