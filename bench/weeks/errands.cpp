// What is there for the taking.
#include "bench/weeks/keeper.h"

#include "data/records/progress/level_data.h"
#include "player/items/sim_data_manager.h"
#include "tasks/rules/task_manager.h"

using namespace Main;

namespace weeks {
namespace {

constexpr int MostErrands = 400, Whistle = 100021, PatrolsADay = 2;

// What shines without a red dot: the ending of a component's name, and its state.
constexpr std::pair<std::string_view, std::string_view> Shining[] = {
	{"", "due"}, {"PassCell", "claim"}, {"ArenaSeasonPassWin/Cell", "ready"}, {"ModeBox", "on"}, {"Goods", "advert"}};

bool Beckons(const Component &component) {
	const std::string state = Hands::PageOf(&component, "state");
	return component.Source() == "Common/RedDot" || std::ranges::any_of(Shining, [&](const auto &sign) {
			   return state == sign.second && component.Source().ends_with(sign.first);
		   });
}

// Buttons that pay without a dot of their own, once a dot has led to their window.
constexpr const char *Chores[] = {"AFKWin/btn_get", "CheckInWin/btn_submit", "GiftCodeWin/btn_discard",
								  "MainLevelReward/btn_confirm", "MailWin/btn_receive"};

}

// Taps whatever beckons, wherever that leads. What still beckons when all has been tried since the last gain has
// nothing behind it.
void Keeper::FollowRedDots() {
	std::set<std::pair<std::string, std::string>> tried;
	for (int errand = 0; errand < MostErrands; ++errand) {
		if (IsInBattle())
			return;
		DoChores();
		if (_diary.Count())
			tried.clear();
		std::vector<Element *> lit = _hands.InReach(Beckons);
		std::erase_if(lit, [this](const Element *button) {
			const std::string path = Hands::PathOf(*button);
			return _emptyDots.contains(path) || (path.starts_with("MainTagWin") && !IsHome());
		});
		std::string sight; // a tab is worth another tap when it is seen from another page
		for (const Element *button : lit)
			sight += Hands::PathOf(*button);
		const auto next = std::ranges::find_if(
			lit, [&](const Element *button) { return tried.emplace(sight, Hands::PathOf(*button)).second; });
		if (next != lit.end()) {
			_hands.Tap(**next);
			Settle();
			continue;
		}
		for (const Element *button : lit) {
			_emptyDots.insert(Hands::PathOf(*button));
			_diary.Complain("nothing is behind the red dot of " + Hands::PathOf(*button));
			_hands.TakePicture(fmt::format("wrong-dot-{}", _emptyDots.size()));
		}
		if (IsHome())
			return;
		StepBack();
	}
	throw journeys::Surprise("the red dots never end");
}

void Keeper::DoChores() {
	const auto tap = [this](const std::string &path) {
		if (_hands.Tap(path))
			Settle();
	};
	for (const char *button : Chores)
		tap(button);
	if (_hands.Front() == "TechnologyWin")
		return LearnTalents();
	if (_hands.Front() != "SevenDayTaskWin")
		return;
	if (const Element *pack = _hands.Shown("SevenDayTaskWin/btn_gift"); pack && pack->ShownText() == "Free")
		tap("SevenDayTaskWin/btn_gift");
	const std::vector<TaskBoxState> chests = TaskManager::Ins().GetChestStates(SubTaskType::SevenDayTask);
	for (size_t place = 0; place < chests.size(); ++place)
		if (chests[place] == TaskBoxState::Available)
			tap(fmt::format("SevenDayTaskWin/box{}", place));
}

// With every whistle, and with tickets as often as the day's task asks.
void Keeper::Patrol() {
	SimDataManager &items = SimDataManager::Ins();
	const auto isWorthIt = [&] {
		return items.GetResItemNum(Whistle) > 0 || items.LevelDB().PatrolTimes < PatrolsADay;
	};
	if (!isWorthIt() || !Do("MainLevelWin/btn_patrol"))
		return;
	while (isWorthIt() && Do("MainLevelPatrol/btn_confirm")) {
	}
	GoHome();
}

std::optional<int> OpenTask(TaskType kind) {
	const std::vector<TaskItem> tasks = TaskManager::Ins().GetPeriodicTaskData(SubTaskType::DailyTask);
	const auto task = std::ranges::find(tasks, kind, &TaskItem::Kind);
	if (task == tasks.end() || !task->IsUnlock || task->State != TaskState::Skip)
		return std::nullopt;
	return static_cast<int>(task - tasks.begin());
}

bool Keeper::FollowTask(TaskType kind) {
	const std::optional<int> place = OpenTask(kind);
	if (!place || Hands::PageOf(_hands.Shown("CityWin/TaskDay"), "status") == "locked")
		return false;
	return Do("CityWin/TaskDay") && Do(fmt::format("TaskPeriodicWin/list_periodic/{}/btn_task", *place));
}

}
