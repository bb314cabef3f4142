#pragma once

#include "engine/async/scheduler.h"
#include "engine/world/component.h"
#include "framework/events/app_events.h"
#include "framework/game.h"

namespace JXLite {
class SDKHandler;
}

namespace Main {

// Starts the game and then gives the framework's modules their turn in every frame. Its node outlives all scenes.
class Launcher final : public engine::Component {
public:
	static std::unique_ptr<JXLite::Game> Launch(engine::Engine &engine, const JXLite::StartOptions &options = {});

	void OnCreated() override;
	void OnStart() override;
	void OnFrame() override;
	void OnLateFrame() override;
	void OnDestroyed() override;

private:
	engine::Task<> StartUpOrSayWhyNot();
	engine::Task<> StartUp();
	void OnExitGame(const JXLite::ExitAppEvent *message);
	engine::Task<> SayGoodbye();

	engine::Ref<JXLite::SDKHandler> _platform;
	engine::Completion<> _loggedIn;
};

}
