// How activities meet the player: the groups behind the city's buttons, their red dots, and the windows they open.
#include "tasks/activities/operation_activity_manager.h"

#include "framework/jxlite_log.h"
#include "hub/city/city_presenter.h"
#include "tasks/activities/active_sum_window.h"
#include "tasks/activities/active_tag_window.h"
#include "tasks/endless_gift/endless_gift.h"
#include "tasks/endless_gift/endless_gift_window.h"
#include "tasks/season_pass/season_pass.h"
#include "tasks/season_pass/season_pass_window.h"
#include "ui/ui_manager.h"

#include <algorithm>
#include <charconv>

using namespace JXLite;
using Main::SystemDefine::BtnState;

namespace Main {
namespace {

// Does nothing for kinds other than these two.
void HideWindowOf(EActivityType type) {
	if (type == EActivityType::SeasonPass)
		VadoZavu::UIMgr().HideWindow<ActiveSeasonPassPresenter>();
	else if (type == EActivityType::EndlessGift)
		VadoZavu::UIMgr().HideWindow<EndlessGiftPresenter>();
}

}

// The button of group 12 ends in _12; GetGroupIdWithSystemName reads the number back.
std::string OperationActivityManager::GetSystemName(int groupId) {
	return fmt::format("{}_{}", CommonConfig::ActiveDefine::ActiveBtn, groupId);
}

int OperationActivityManager::GetGroupIdWithSystemName(std::string_view name) {
	int id = 0;
	// Reads from behind the first underscore. Without one, or with no number there, id stays 0,
	// which stands for no group.
	if (const size_t mark = name.find('_'); mark != name.npos)
		std::from_chars(name.data() + mark + 1, name.data() + name.size(), id);
	return id;
}

// Points into _groups, which the next update of the calendar rebuilds; copy what has to last
// longer.
const ActivityShow *OperationActivityManager::GetActivityWithGroupId(int groupId) const {
	const auto group = std::ranges::find(_groups, groupId, &ActivityShow::GroupId);
	return group == _groups.end() ? nullptr : &*group;
}

std::vector<ActivityShow> OperationActivityManager::GetActivityGroupWithPos(ActivePosition position) const {
	std::vector<ActivityShow> groups = _groups;
	std::erase_if(groups, [&](const ActivityShow &group) { return group.Position != position; });
	// More than one group in these places is logged, but all are still returned.
	if (groups.size() > 1 && (position == ActivePosition::LeftTop || position == ActivePosition::CenterTop))
		JXLiteLog::LogError("右上角位置配了多个活动,赶紧检查activecenter Position字段");
	return groups;
}

int OperationActivityManager::FirstGroupAt(ActivePosition position) const {
	const std::vector<ActivityShow> groups = GetActivityGroupWithPos(position);
	return groups.empty() ? 0 : groups.front().GroupId;
}

int OperationActivityManager::GetGroupIdWithType(EActivityType type) const {
	for (const ActivityShow &group : _groups)
		if (std::ranges::count(group.ActivityTypes, type) > 0)
			return group.GroupId;
	return 0;
}

// A group lasts as long as its longest activity: 100 and 3600 seconds give 3600. An unknown group
// gives 0, and one whose times are all far below zero gives -1.
int OperationActivityManager::GetRemainTimeWithGroupId(int groupId) const {
	const ActivityShow *group = GetActivityWithGroupId(groupId);
	if (!group)
		return 0;
	int longest = -1;
	for (const EActivityType type : group->ActivityTypes)
		longest = std::max(longest, GetRemainTimeWithType(type));
	return longest;
}

// Red dots

BtnState OperationActivityManager::GetBtnStateWithType(EActivityType type) const {
	using enum EActivityType;
	// The check for a red dot runs only when the kind is open. A null check stands for a kind that
	// shows no dot.
	const auto whileOpen = [&](bool (*hasRedDot)()) {
		return !IsActivityOpen(type)	  ? BtnState::Lock
			   : hasRedDot && hasRedDot() ? BtnState::ShowRedPonit
										  : BtnState::HideRedPoint;
	};
	switch (type) {
		case EndlessGift: return whileOpen(Main::EndlessGift::HasFreeStep);
		case SeasonPass: return whileOpen(Main::SeasonPass::CheckReceiveReward);
		case ActiveDevil:
		case ActiveMix:
		case ActiveFindTreasure: return whileOpen(nullptr);
		// Locked even if an entry says that they are open.
		case ActiveTask:
		case ActiveFlower: return BtnState::Lock;
		default: return BtnState::HideRedPoint;
	}
}

// One kind with a red dot is enough to light the whole group; an unknown group is locked.
BtnState OperationActivityManager::GetGroupBtnState(int groupId) const {
	const ActivityShow *group = GetActivityWithGroupId(groupId);
	if (!group)
		return BtnState::Lock;
	const auto hasRedDot = [this](EActivityType type) { return GetBtnStateWithType(type) == BtnState::ShowRedPonit; };
	return std::ranges::any_of(group->ActivityTypes, hasRedDot) ? BtnState::ShowRedPonit : BtnState::HideRedPoint;
}

void OperationActivityManager::RefreshReddotWithType(EActivityType type) {
	if (!IsActivityOpen(type))
		return;
	// The city knows its buttons by system name, so the kind is turned into its group and that
	// into a name.
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->RefreshActiveShowState(GetSystemName(GetGroupIdWithType(type)));
	RefreshGroupWindows();
}

// Windows

void OperationActivityManager::RefreshGroupWindows() {
	// These only redraw what is on show; neither the chosen tab nor the set of activities changes.
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<ActiveTagPresenter>())
		tabs->RefreshView();
	if (auto *summary = VadoZavu::UIMgr().GetWindow<ActiveSumPresenter>())
		summary->RefreshView();
}

// The strip of tabs lies over the window that it shows, and goes with it.
void OperationActivityManager::CloseWindowsOf(EActivityType type) {
	HideWindowOf(type);
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<ActiveTagPresenter>(); tabs && tabs->Shown() == type)
		tabs->Close();
}

void OperationActivityManager::OnClickActivityGroup(int groupId) {
	const ActivityShow *group = GetActivityWithGroupId(groupId);
	// Set before a window opens, as both group windows read it to learn what to show. A lone
	// activity leaves 0, because its id is that of a row and not of a shared group.
	ClickGroupId = group && group->IsGroup ? groupId : 0;
	if (!group)
		return;
	// The layout's name decides: ActiveSum_Group opens the page of buttons. With neither word in
	// it, a single activity is entered directly, and a group of several is only logged.
	if (group->GroupUI.find("ActiveTag") != std::string::npos)
		VadoZavu::UIMgr().ShowWindow<ActiveTagPresenter>();
	else if (group->GroupUI.find("ActiveSum") != std::string::npos)
		VadoZavu::UIMgr().ShowWindow<ActiveSumPresenter>();
	else if (!group->IsGroup || group->ActivityTypes.size() == 1)
		EnterActivityWithType(group->ActivityTypes.front());
	else
		JXLiteLog::LogError("检查活动组配置");
}

void OperationActivityManager::EnterActivityWithType(EActivityType type) {
	if (!IsActivityOpen(type))
		return;
	if (type == EActivityType::SeasonPass)
		VadoZavu::UIMgr().ShowWindow<ActiveSeasonPassPresenter>();
	else if (type == EActivityType::EndlessGift)
		VadoZavu::UIMgr().ShowWindow<EndlessGiftPresenter>();
	// Whatever is entered, the other windows go, so that one activity shows at a time. An open
	// kind that has no window here hides both.
	for (const EActivityType other : {EActivityType::SeasonPass, EActivityType::EndlessGift})
		if (other != type)
			HideWindowOf(other);
}

void OperationActivityManager::CloseAllWindowWithGroupId(int groupId) {
	// A group that is gone after an update hides nothing here; CloseEnded has by then closed the
	// windows of what ended.
	if (const ActivityShow *group = GetActivityWithGroupId(groupId))
		std::ranges::for_each(group->ActivityTypes, HideWindowOf);
}

}
