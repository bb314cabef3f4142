#include "hub/greetings/func_push_manager.h"

#include <algorithm>

#include "data/event_ids.h"
#include "data/records/hub/func_push_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/app/engine.h"
#include "framework/events/event_controller.h"
#include "framework/game.h"
#include "framework/jxlite_log.h"
#include "hub/guide/guide_manager.h"
#include "hub/story/story_manager.h"
#include "hub/story/story_window.h"
#include "modes/arena/season_manager.h"
#include "player/tools/world_tools.h"

using namespace JXLite;
using namespace Main::EventConfig::StoryTriggerEvent;

namespace Main {
namespace {

// A window that gives way to the next one bares the hub for a moment, in long frames for one or two of them.
constexpr float SettledSeconds = 0.1f, LongestFrame = SettledSeconds / 3;

class FuncPushMaskPresenter : public Window<> {
public:
	FuncPushMaskPresenter() : Window("FuncPushMaskWin", UILayer::FuncPushMask) {}

	engine::Task<> DoOpenAnimation() override { co_return; }
	engine::Task<> DoCloseAnimation() override { co_return; }
};

FuncPushData &Saved() {
	return VadoZavu::DBMgr().Load<FuncPushData>();
}

// None for a greeting that isn't remembered beyond this run of the program.
Property<FuncPushData::Flags> *FlagsOf(EPushType type) {
	return type == EPushType::OnceEver	? &Saved().PushFlag
		   : type == EPushType::OnceDay ? &Saved().DayPushFlag
										: nullptr;
}

bool CheckPushType(const FuncWindowObj &greeting) {
	if (const auto *flags = FlagsOf(greeting.PushType))
		return !(*flags)->contains(greeting.Id);
	return greeting.PushType == EPushType::Always || !greeting.HasShown;
}

bool Applies(const FuncWindowObj &greeting) {
	return !greeting.CheckFunc || greeting.CheckFunc();
}

bool CoversHub(const BasePersenter *window) {
	return window->Layer() > UILayer::FuncPushMask && window->IsGuestOf(WindowRole::PartOfHub);
}

// The shop or the heroes, say: a greeting's rewards may lead there.
bool IsAnotherPage(const BasePersenter *window) {
	return window->Layer() == UILayer::BaseWin && window->IsGuestOf(WindowRole::PartOfHub);
}

void KeepTapsOut(bool isShut) {
	UIManager &windows = VadoZavu::UIMgr();
	if (!isShut)
		windows.HideWindow<FuncPushMaskPresenter>();
	else if (!windows.GetWindow<FuncPushMaskPresenter>())
		windows.ShowWindow<FuncPushMaskPresenter>();
}

int PassedLevel() {
	return VadoZavu::DBMgr().Load<LevelData>().CurrentLevel - 1;
}

// A dialogue or a step of the tutorial comes once all have greeted.
bool IsToldMore() {
	return StoryManager::Ins().IsDue(StoryTriggerType::BATTLELVEND, PassedLevel()) || GuideManager::IsDueInHub();
}

// The loading screen, a level-up, a season's end, the last greeting's rewards: none is to lie on the next one. Who has
// gone on to another page can use it in peace, and is greeted once back. Where nothing follows, the hub can be used at
// once, below flying trophies too; where a greeting does, it needn't light up before it.
engine::Task<> HubInSight(const std::deque<FuncWindowObj *> &greetings) {
	UIManager &windows = VadoZavu::UIMgr();
	const engine::Clock &clock = Game::Current().engine.clock;
	bool isCovered = false;
	for (float settled = 0; settled < SettledSeconds;) {
		const bool isAway = std::ranges::any_of(windows.OpenWindows(), IsAnotherPage);
		const bool isGreeted = std::ranges::any_of(greetings, [](const auto *next) { return Applies(*next); });
		KeepTapsOut(!isAway && (isGreeted || IsToldMore()));
		engine::Living next;
		if (isGreeted && !isAway && !isCovered)
			windows.ExpectAnother(next);
		co_await engine::NextFrame();
		isCovered =
			isAway || std::ranges::any_of(windows.OpenWindows(), CoversHub) || SeasonManager::Ins().IsShowingResult();
		settled = isCovered ? 0 : settled + std::min(clock.UnscaledDelta(), LongestFrame);
	}
}

engine::Task<> Greet(FuncWindowObj &greeting, bool isSeen) {
	const Args args = greeting.GetArgsFunc ? greeting.GetArgsFunc() : Args();
	if (isSeen)
		co_await greeting.Show(args);
	if (greeting.PostCloseAsync)
		co_await greeting.PostCloseAsync();
	greeting.HasShown = true;
	if (auto *flags = FlagsOf(greeting.PushType))
		flags->Edit([&](FuncPushData::Flags &shown) { shown[greeting.Id] = true; });
	if (const auto last = std::exchange(greeting.OnFinalized, nullptr))
		last();
}

}

FuncWindowObj &FuncPushManager::Add(FuncWindowObj greeting) {
	if (greeting.PushType >= EPushType::OnceEver && greeting.Id.empty())
		throw std::invalid_argument("弹出类型为OnceEver时，id不能为空");
	FuncWindowObj &added = _registerList.emplace_back(std::move(greeting));
	if (_isRunning)
		_pushQueue.push_back(&added);
	return added;
}

int FuncPushManager::GetNeedPopViewCount() const {
	return static_cast<int>(std::ranges::count_if(
		_registerList, [](const FuncWindowObj &greeting) { return CheckPushType(greeting) && Applies(greeting); }));
}

void FuncPushManager::PopViews() {
	if (_isRunning || CommonTools::GetCurScene() != CommonDefine::ESceneType::City)
		return;
	for (FuncWindowObj &greeting : _registerList)
		if (CheckPushType(greeting))
			_pushQueue.push_back(&greeting);
	std::ranges::stable_sort(_pushQueue, {}, &FuncWindowObj::PopViewType);
	DoPopViews().With(_tokenSource.Token()).BoundTo(*this);
}

engine::Task<> FuncPushManager::DoPopViews() {
	const bool isSeen = Game::Current().engine.preferences.GetInt(SkipPreference) == 0;
	_isRunning = true;
	if (isSeen)
		co_await HubInSight(_pushQueue);
	while (!_pushQueue.empty()) {
		FuncWindowObj &greeting = *_pushQueue.front();
		_pushQueue.pop_front();
		try {
			if (!Applies(greeting))
				continue;
			co_await Greet(greeting, isSeen);
		} catch (const std::exception &error) {
			engine::LogError("弹出窗口失败, 请检查弹窗类型: {0}, 异常信息: {1}", greeting.WindowType, error.what());
		}
		if (isSeen)
			co_await HubInSight(_pushQueue);
	}
	if (!isSeen)
		co_await HubInSight(_pushQueue);
	KeepTapsOut(false);
	_isRunning = false;
	DoStroy(); // a chapter's last words come before the next one's card
	co_await engine::Until([] { return !VadoZavu::UIMgr().IsOnScreen<StoryPresenter>(); });
	GuideManager::Ins().CheckSimGuide();
}

void FuncPushManager::DoStroy() {
	VadoZavu::StrEventMgr().Notify(StoryTrigger, Args(StoryTriggerType::BATTLELVEND, PassedLevel()));
}

void FuncPushManager::OnStoryEnd(const Args &args) {
	constexpr int greetedTask = 2;
	const auto *point = VadoZavu::TableMgr().GetTable<StoryPointCfg>().Find(args.Get<int>(0));
	if (point && point->Point == static_cast<int>(StoryTriggerType::TASKSTEPEND) && !point->StoryNum.empty() &&
		point->StoryNum.front() == greetedTask)
		PopViews();
}

void FuncPushManager::EnterScene(BaseScene *) {
	VadoZavu::StrEventMgr().AddEvent(StoryEnd, *this, &FuncPushManager::OnStoryEnd);
}

void FuncPushManager::ExitScene(BaseScene *) {
	VadoZavu::StrEventMgr().RemoveEvent(StoryEnd, *this, &FuncPushManager::OnStoryEnd);
	_tokenSource.Cancel();
	_pushQueue.clear();
	_isRunning = false;
}

void FuncPushManager::OnDailyChange() {
	Saved().DayPushFlag = FuncPushData::Flags();
}

}
