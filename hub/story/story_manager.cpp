#include "hub/story/story_manager.h"

#include "data/event_ids.h"
#include "data/records/hub/story_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hub_enums.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/events/event_controller.h"
#include "framework/jxlite_log.h"
#include "hub/story/story_window.h"
#include "player/tools/number_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main::EventConfig::StoryTriggerEvent;
using enum StoryTriggerType;

namespace Main {
namespace {

const StoryPointCfg *GetStoryConfig(StoryTriggerType kind, int id, int level) {
	std::vector<int> wanted{kind >= BUILDINGBEGIN ? SimTools::GetCidTag(id) : id};
	if (kind == BUILDINGUPGRADE)
		wanted.push_back(level);
	for (const StoryPointCfg &point : VadoZavu::TableMgr().GetTable<StoryPointCfg>())
		if (point.Point == static_cast<int>(kind) && std::ranges::mismatch(wanted, point.StoryNum).in1 == wanted.end())
			return &point;
	return nullptr;
}

const char *SubjectOf(StoryTriggerType kind) {
	return kind == GUIDESTEP ? "新手引导" : kind <= TASKSTEPEND ? "任务" : kind <= BATTLELVEND ? "关卡" : "建筑";
}

}

void StoryManager::Init() {
	VadoZavu::StrEventMgr().AddEvent(StoryTrigger, *this, &StoryManager::OnStoryTrigger);
}

void StoryManager::OnStoryTrigger(const Args &args) {
	const auto kind = args.Get<StoryTriggerType>(0);
	const int id = args.Get<int>(1);
	if (kind < GUIDESTEP || kind > BUILDINGUPGRADE)
		return;
	if (const StoryPointCfg *point = GetStoryConfig(kind, id, args.Get<int>(2)))
		DoStory(*point);
	else
		JXLiteLog::Log("未找到", SubjectOf(kind), "ID为", id, "的剧情触发表！");
}

bool StoryManager::IsDue(StoryTriggerType kind, int id) const {
	const StoryPointCfg *point = GetStoryConfig(kind, id, 0);
	return point && MayPlay(*point);
}

bool StoryManager::MayPlay(const StoryPointCfg &point) const {
	const bool isNew =
		VadoZavu::DBMgr().Load<StoryData>().GetStoryIsShown(point.ID) == 0 && std::ranges::count(_points, &point) == 0;
	return StoryPlay{point.StoryPlay} == StoryPlay::EveryTime ||
		   (StoryPlay{point.StoryPlay} == StoryPlay::Once && isNew);
}

void StoryManager::DoStory(const StoryPointCfg &point) {
	if (!MayPlay(point))
		return JXLiteLog::Log("剧情ID = ", point.ID, " 无法播放！");
	if (point.StoryText <= 0)
		return JXLiteLog::LogError("检查剧情id", point.StoryText);
	_points.push_back(&point);
	if (_points.size() == 1 || !VadoZavu::UIMgr().GetWindow<StoryPresenter>())
		EnterStory();
}

void StoryManager::EnterStory() {
	StoryPresenter::Play(_points.front()->StoryText, [this] { OnStoryEndCallback(); });
}

void StoryManager::OnStoryEndCallback() {
	if (_points.empty())
		return;
	const int ended = _points.front()->ID;
	_points.pop_front();
	VadoZavu::DBMgr().Load<StoryData>().StoryShown(ended);
	if (!_points.empty())
		EnterStory();
	VadoZavu::StrEventMgr().Notify(StoryEnd, Args(ended));
}

}
