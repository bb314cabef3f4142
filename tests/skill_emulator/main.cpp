// The battle of level 1 with a panel for trying skills. It has saves of its own, which it throws away.
//
//	skill_emulator            to be played
//	skill_emulator --check    without a display; fails unless battle and panel come up without an error
#include "battle/battle_config.h"
#include "battle/emulator/skill_emulator_window.h"
#include "battle/x_scene.h"
#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "framework/scene/scene_manager.h"
#include "hub/greetings/func_push_manager.h"
#include "player/profile/player_manager.h"
#include "shell/game_module_manager.h"
#include "shell/launcher.h"
#include "tests/support/folders.h"
#include "tests/support/temporary_folder.h"
#include "ui/ui_manager.h"

using JXLite::VadoZavu;

namespace {

// Lets the game start as usual, and goes on to the battle as soon as it can.
class SkillEmulatorStarter final : public engine::Component {
public:
	bool IsReady = false;

	void OnStart() override { Begin().BoundTo(*this); }

private:
	static constexpr int LevelId = 1;

	engine::Task<> Begin() {
		while (!GetNode().Get<Main::GameModuleManager>())
			co_await engine::NextFrame();
		while (!VadoZavu::SceneMgr().CurScene() || VadoZavu::SceneMgr().IsSwitchScene()) {
			Main::PlayerManager::Ins().PlayerData.ShowAnnouncement = 0; // it would hold up the end of loading
			co_await engine::NextFrame();
		}
		const JXLite::Args level(DOvid::CombatType::Main, LevelId);
		co_await VadoZavu::SceneMgr().LoadSceneAsync<DOvid::XScene>(level);
		VadoZavu::UIMgr().ShowWindow<DOvid::SkillEmulatorPresenter>();
		IsReady = true;
	}
};

}

int main(int count, char **arguments) {
	const bool isCheck = count > 1 && std::string_view(arguments[1]) == "--check";
	const TemporaryFolder saves;
	engine::EngineSettings settings;
	settings.assets = folders::Assets();
	settings.data = saves.Path();
	settings.screen.title = "Skill emulator";
	settings.screen.isVisible = settings.hasSound = !isCheck;
	bool hasErrors = false;
	const engine::LogListener listener(
		[&](engine::LogLevel level, std::string_view) { hasErrors |= level == engine::LogLevel::Error; });

	engine::Engine engine(settings);
	engine.preferences.SetInt(Main::FuncPushManager::SkipPreference, 1);
	const auto game =
		Main::Launcher::Launch(engine, {{{"IsOpenGuide", false}, {"IsOpenGM", false}, {"IsShowLog", true}}});
	const auto &starter = game->LauncherNode().Add<SkillEmulatorStarter>();
	if (!isCheck)
		return engine.Run(), 0;
	constexpr int frames = 900;
	for (int frame = 0; frame < frames; ++frame)
		engine.Step(1.0 / 60);
	return starter.IsReady && !hasErrors ? 0 : 1;
}
