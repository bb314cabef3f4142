#pragma once

#include <deque>
#include <functional>
#include <string>

#include "data/enter_game_pop_view.h"
#include "framework/base_manager.h"
#include "ui/ui_manager.h"

namespace Main {

// How often a greeting comes.
enum class EPushType { Always = 0, OncePerLifetime = 1 /* of the program */, OnceEver = 2, OnceDay = 3 };

// One greeting. Its condition and its arguments are asked for when its turn has come.
struct FuncWindowObj {
	std::string Id; // its key in the saved flags
	GameConfig::EnterGamePopView PopViewType{};
	EPushType PushType{};
	std::string WindowType;
	std::function<engine::Task<>(JXLite::Args)> Show;
	std::function<bool()> CheckFunc{};
	std::function<JXLite::Args()> GetArgsFunc{};
	std::function<engine::Task<>()> PostCloseAsync{}; // awaited after the window has closed
	std::function<void()> OnFinalized{};			  // last, and only once
	bool HasShown = false;

	FuncWindowObj &SetCheckFunc(decltype(CheckFunc) check) { return CheckFunc = std::move(check), *this; }
	FuncWindowObj &SetGetArgsFunc(decltype(GetArgsFunc) args) { return GetArgsFunc = std::move(args), *this; }
	FuncWindowObj &SetOnFinalized(decltype(OnFinalized) last) { return OnFinalized = std::move(last), *this; }

	// Asleep: the game calls none of these.
	FuncWindowObj &SetPostPopupAsync(decltype(PostCloseAsync) flow) { return PostCloseAsync = std::move(flow), *this; }
};

// The windows that greet the player in the hub, one after the other and in the order of their kinds. While one is
// due, the hub takes no taps. Leaving it ends the run, and what wasn't shown stays due. The usual ones stand in
// greetings.cpp.
class FuncPushManager : public BaseManager<FuncPushManager>, public engine::Living {
public:
	static constexpr const char *SkipPreference = "SkipFuncPush"; // not 0: all counts as shown, and nothing is

	FuncPushManager() : BaseManager(11) {}

	void Init() override { RegisterFunc(); }
	void EnterScene(JXLite::BaseScene *) override;
	void ExitScene(JXLite::BaseScene *) override;
	void OnDailyChange() override;

	// One that comes once ever, or once a day, needs an id. During a run it joins the end of the queue.
	template <class Presenter>
	FuncWindowObj &Register(GameConfig::EnterGamePopView kind, EPushType pushType, std::string id = {}) {
		const auto show = [](JXLite::Args args) {
			JXLite::UIManager &windows = JXLite::VadoZavu::UIMgr();
			engine::Task<> closed = windows.ShowWindowAsync<Presenter>(std::move(args));
			if (const auto *window = windows.GetWindow<Presenter>())
				window->Content().KeepFromHaste(); // its price may lie where a hand taps on
			return closed;
		};
		return Add({std::move(id), kind, pushType, std::string(engine::SimpleName<Presenter>()), show});
	}

	int GetNeedPopViewCount() const;
	void PopViews(); // nothing while it runs, or outside the hub
	bool IsRunning() const { return _isRunning; }

private:
	void RegisterFunc();
	FuncWindowObj &Add(FuncWindowObj greeting);
	engine::Task<> DoPopViews();
	void OnStoryEnd(const JXLite::Args &args);
	void DoStroy();

	std::deque<FuncWindowObj> _registerList; // only grows, so its entries stay where they are
	std::deque<FuncWindowObj *> _pushQueue;
	engine::CancelGroup _tokenSource;
	bool _isRunning = false;
};

}
