/*
 * Finds an opponent for the match while a search animation runs. OnOpened stores the match's
 * numbers, clears the last result and starts Matching, which repeats Request until there is an
 * opponent, the server is known to be offline or the battle ends. Request reports back only
 * through _opponent and _isOffline. On success Matching shows the found effect for a moment, runs
 * the callback and closes.
 */
#include "battle/rounds/x_match_loading_window.h"

#include "battle/opponent/two_camps.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/battle_window.h"
#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "framework/assets/sim_cache_manager.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/tools/effect_tools.h"
#include "services/server/server_errors.h"
#include "services/server/service_manager.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/waitting_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

// Sent along with the power: for a power of 1000 they stand for 700 to 1300.
constexpr float WeakestShare = 0.7f, StrongestShare = 1.3f; // of the player's power
constexpr float EffectScale = 4.5f;
constexpr int FoundMilliseconds = 1000;

}

void XMatchLoadingPresenter::OnOpened(const Args &args) {
	_battleId = args.Get<std::string>(0);
	_wave = args.Get<int>(1);
	_failNum = args.Get<int>(2);
	// Both results must be cleared before Matching starts, or its loop would end at once with the
	// last opening's answer.
	_opponent.reset();
	_isOffline = false;
	ShowEffect("Effect_New/effect_ui_pipei_loop");
	SetText("text_des", Tr("PVP_Fight_06"));
	SetVisible("text_des1", true);
	Transition("Com/open").Play();
	Transition("Com/loop").Play(nullptr, engine::ui::Transition::ForEver);
	StartWhileOpen(Matching(args.Get<Callback>(3)));
}

// The callback is taken by value, because the coroutine goes on after OnOpened and its arguments
// are gone.
engine::Task<> XMatchLoadingPresenter::Matching(Callback callback) {
	engine::Engine &engine = BattleWindow::Battle().GetEngine();
	const engine::CancelToken battleEnd = BattleWindow::Battle().CancelTokens.Get();
	const double start = engine.clock.Now(engine::TimeKind::Unscaled);
	while (!_opponent && !_isOffline && !battleEnd.IsCancelled())
		co_await Request();
	if (_isOffline)
		co_return Close();

	// Keeps the search on screen for at least the drawn number of seconds. If 2 is drawn and the
	// answer took 0.5 s, 1500 ms are left; if it took 4 s, the negative rest becomes 0.
	const double early = engine.visualRandom.Int(1, 3) - (engine.clock.Now(engine::TimeKind::Unscaled) - start);
	co_await engine::Delay(std::max(early, 0.0) * 1000).With(battleEnd);
	ShowEffect("Effect_New/effect_ui_pipei_once");
	SetText("text_des", Tr("PVP_Fight_12"));
	SetVisible("text_des1", false);
	Transition("Com/loop").Stop();
	co_await engine::Delay(FoundMilliseconds).With(battleEnd);
	// The opener may give no callback. If there is one, it runs before the window closes.
	if (callback)
		callback(*_opponent);
	Close();
}

// The battle's end doesn't cut it short: the waiting window would stay.
engine::Task<> XMatchLoadingPresenter::Request() {
	VadoZavu::UIMgr().ShowWindow<WaittingPresenter>();
	try {
		CombatMatchService &server = *VadoZavu::ServiceMgr().GetService<CombatMatchService>();
		const OpponentMatchData answer =
			co_await server.Matching(_battleId, TwoCamps::GetPlayerRank(), TwoCamps::GetPlayerPower(), _wave, _failNum,
									 WeakestShare, StrongestShare);
		// An answer needs a name or attributes; with neither it counts as a failure. The throw
		// lands in the handler below, so it is logged and asked again like any other error.
		if (answer.uname.empty() && answer.attrs.empty())
			throw std::runtime_error("接口返回匹配数据异常");
		_opponent = answer;
	} catch (const OfflineException &) {
		// Handlers are tried in order, so this one must stay above the general one. It ends the
		// loop in Matching, while other errors let it ask again.
		_isOffline = true;
	} catch (const std::exception &error) {
		JXLiteLog::LogError(error.what());
	}
	// Stands outside the handlers because C++ allows no co_await inside a catch. Waiting for the
	// dialog also keeps Matching from asking again before the player has confirmed.
	if (!_opponent) {
		const ConfirmQuestion notice{
			.title = Tr("NETWORK_PROMPT_INFO"), .text = Tr("NETWORK_PROMPT_NET_ERROR"), .onlyConfirm = true};
		co_await ShowConfirmDialog(notice);
	}
	// Reached after success and after both kinds of caught error, so each ShowWindow above gets
	// its HideWindow.
	VadoZavu::UIMgr().HideWindow<WaittingPresenter>();
}

void XMatchLoadingPresenter::ShowEffect(std::string_view path) {
	auto &graph = Child<engine::ui::Graph>("effect");
	// The old effect goes before the new one is looked up, so a missing asset leaves the graph
	// empty.
	graph.ClearContent();
	if (const auto asset = SimCacheManager::Ins().GetAssets(CommonTools::BattleEffectPath(path))) {
		engine::Node &effect = asset->Instantiate();
		effect.SetLocalScale(EffectScale);
		graph.SetContent(effect);
	}
}

}
