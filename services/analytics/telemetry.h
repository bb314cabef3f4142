// How well the game runs: marks around its scenes, the network's latency, and whose crash a crash was.
#pragma once

#include <optional>
#include <string>

#include "engine/async/task.h"
#include "engine/world/component.h"

namespace JXLite {

namespace PSSDK {
void Init();
void SetUserId(const std::string &uid);
void OnLoadScene(const std::string &sceneName);
void OnLoadSceneCompleted();
void OnSceneFin();

// The host's first address. Nothing, and an error in the log, when it can't be looked up.
engine::Task<std::optional<std::string>> GetIp(std::string host);
// Reports the time of a ping again and again, until it is cancelled. A ping without an echo is given up.
engine::Task<> UpdateNTL(std::string address, float intervalSeconds);
}

// Marks the beginning and the end of the scene that it lies in.
class PerfSightMono final : public engine::Component {
public:
	explicit PerfSightMono(std::string sceneName) : _sceneName(std::move(sceneName)) {}

	void OnCreated() override { PSSDK::OnLoadScene(_sceneName); }
	void OnDestroyed() override { PSSDK::OnSceneFin(); }

private:
	std::string _sceneName;
};

namespace CSSDK {
void Init();
void SetUserId(const std::string &uid);
}

}
