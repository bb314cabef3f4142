/*
 * Fetches the published version text and compares it with the game's own AppVer. CheckVersion
 * loops over the download and a prompt for as long as the download fails, and any successful
 * answer ends the loop, whether or not the versions match.
 */
#include "player/version/version_manager.h"

#include <fmt/chrono.h>

#include "engine/app/engine.h"
#include "engine/net/fetch.h"
#include "framework/game.h"
#include "ui/common/network_prompt_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

engine::Task<engine::HttpAnswer> GetServerVersion() {
	engine::Engine &engine = Game::Current().engine;
	const GameSettings &settings = VadoZavu::Settings();
	const auto now = [&] {
		return fmt::format("{:%F %T}", fmt::localtime(static_cast<std::time_t>(engine.clock.WallNow())));
	};
	const engine::HttpRequest request{
		.url = fmt::format("{}/{}/{}", settings.VersionCdn, settings.VersionPath, settings.VersionFileName)};
	JXLiteLog::Log("Start Connect Version Url", now());
	auto fetch = engine::Fetch(engine.http, engine.clock, request);
	const engine::HttpAnswer answer = co_await fetch;
	JXLiteLog::Log("Connect Version , ", now());
	if (answer.outcome == engine::HttpOutcome::Ok)
		JXLiteLog::Log("Connect Version State = ", answer.error, ", ", now());
	co_return answer;
}

// The window's callback completes its own copy of `retry` while the caller awaits the returned
// one, which relies on copies sharing one state.
engine::Completion<> AskToRetry() {
	engine::Completion<> retry;
	VadoZavu::UIMgr().ShowWindow<NetworkPromptWinPresenter>(
		Args(std::function<void()>([retry]() mutable { retry.Complete(); })));
	return retry;
}

}

engine::Task<bool> VersionManager::CheckVersion() {
	const GameSettings &settings = VadoZavu::Settings();
	// With the check switched off or no address set, the answer is true, but _isSameVersion keeps
	// its old value.
	if (!settings.IsCheckVersion || settings.VersionCdn.empty())
		co_return true;
	while (true) {
		const engine::HttpAnswer answer = co_await GetServerVersion();
		if (answer.outcome == engine::HttpOutcome::Ok)
			co_return _isSameVersion = answer.body == settings.AppVer; // to the letter: a line break is a difference
		JXLiteLog::LogError(answer.error);
		const engine::Completion<> retry = AskToRetry();
		co_await retry;
	}
}

}
