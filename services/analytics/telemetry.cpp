/*
 * Hands scene marks, network latency and the user's id to the performance kit, and sets up the
 * crash kit. The two coroutines turn callbacks into something a task can wait for: a callback
 * posts its answer to an Inbox, and the task looks there between waits. The callbacks hold copies
 * of the Inbox, and what they post reaches the one that the task keeps.
 */
#include "services/analytics/telemetry.h"

#include "engine/async/scheduler.h"
#include "framework/discreet_log.h"
#include "services/platform/inbox.h"
#include "services/platform/platform.h"

namespace JXLite {
namespace {

constexpr int PingPatience = 10; // seconds

PerformanceKit &Performance() {
	return *Platform::Ins().performance;
}
engine::Milliseconds Seconds(double seconds) {
	return engine::Milliseconds(seconds * 1000, engine::TimeKind::Real);
}

}

void PSSDK::Init() {
	LogRoutine("PerfSightSDK.Init");
	Performance().InitContext(VadoZavu::Settings().PSAppId);
}

void PSSDK::SetUserId(const std::string &uid) {
	LogRoutine("PerfSightSDK.SetUserId ", Veiled(uid));
	Performance().SetUserId(uid);
}

void PSSDK::OnLoadScene(const std::string &sceneName) {
	LogRoutine("PerfSightSDK.OnLoadScene ", sceneName);
	Performance().MarkLoadlevel(sceneName, 0);
}

void PSSDK::OnLoadSceneCompleted() {
	LogRoutine("PerfSightSDK.OnLoadSceneCompleted ");
	Performance().MarkLoadlevelCompleted();
}

void PSSDK::OnSceneFin() {
	LogRoutine("PerfSightSDK.OnSceneFin ");
	Performance().MarkLevelFin();
}

// host is taken by value, so the coroutine owns it while it waits and the caller's string may go.
engine::Task<std::optional<std::string>> PSSDK::GetIp(std::string host) {
	const Inbox<std::string> addresses, errors;
	Platform::Ins().network->Resolve(
		host, [addresses](const std::string &address) { addresses.Post(address); },
		[errors](const std::string &error) { errors.Post(error); });
	while (addresses.Size() + errors.Size() == 0)
		co_await engine::NextFrame();
	if (const std::optional<std::string> error = errors.Take())
		engine::LogError("解析{} ip地址失败！ error: = {}", host, *error);
	co_return addresses.Take();
}

engine::Task<> PSSDK::UpdateNTL(std::string address, float intervalSeconds) {
	for (;;) {
		// A new one for each round, so an echo that comes after its ping was given up isn't taken
		// for the answer to the next.
		const Inbox<int> echo;
		Platform::Ins().network->Ping(address, [echo](int milliseconds) { echo.Post(milliseconds); });
		// Looks once a second, ten times at most. An echo of 40 ms is noticed after a second but
		// still reported as 40.
		for (int waited = 0; waited < PingPatience && echo.Size() == 0; ++waited)
			co_await Seconds(1);
		if (const std::optional<int> milliseconds = echo.Take()) {
			LogRoutine("PerfSightSDK.PostNetworkLatency ", *milliseconds);
			Performance().PostNetworkLatency(*milliseconds, address);
		}
		// Counted from the end of the wait above: with an interval of 5, rounds are about 6
		// seconds apart after a prompt echo and 15 without one.
		co_await Seconds(intervalSeconds);
	}
}

void CSSDK::Init() {
	CrashKit &kit = *Platform::Ins().crashes;
	kit.ConfigCrashServerUrl(VadoZavu::Settings().CSUploadUrl);
	kit.InitWithAppId(VadoZavu::Settings().CSAppId);
	kit.EnableExceptionHandler();
}

void CSSDK::SetUserId(const std::string &uid) {
	Platform::Ins().crashes->SetUserId(uid);
}

}
