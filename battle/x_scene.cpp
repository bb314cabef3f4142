#include "battle/x_scene.h"

#include "account/developer/gm_window.h"
#include "battle/dovid_launcher.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/x_main_window.h"
#include "data/event_ids.h"
#include "data/records/server_data_manager.h"
#include "engine/core/exceptions.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "hub/guide/guide_map_actions.h"
#include "hub/main_scene.h"
#include "player/sound/sound_manager.h"
#include "ui/common/loading/loading_bar.h"
#include "ui/common/rewards/reward_anim_window.h"
#include "ui/common/switch_scene_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

// Percent of the loading bar
constexpr int SceneLoaded = 60, UploadStopped = 70, PackagesLoaded = 80, AssetsLoaded = 90, BattleStands = 100;

engine::Task<> ReturnToHub() {
	co_await VadoZavu::SceneMgr().LoadSceneAsync<MainScene>();
	SimTools::ShowStringTipHud("Battle_LoadFailed");
}

}

void XScene::ConfigScene() {
	_name = CommonConfig::SceneConfig::CombatSceneName;
	_path = "Scenes/DOvid";
	_type = SceneType::DOvid;
}

engine::Task<> XScene::ShowTypeLoading(std::string previousScene) {
	return SwitchScenePresenter::Lower(std::move(previousScene));
}

void XScene::OnEnter() {
	engine::Preferences &preferences = Game::Current().engine.preferences;
	preferences.SetInt("fight_num", preferences.GetInt("fight_num") + 1);
	preferences.SetInt("sim_scene_time", 0);
	SoundManager::Ins().PlayBgm(SystemDefine::SoundNameDefine::BattleBackgroundMusic, true);
}

engine::Task<> XScene::OnLoading() {
	try {
		co_await BuildBattle();
	} catch (const std::exception &) {
		engine::ReportException("loading the battle");
		_hasFailed = true;
	}
}

engine::Task<> XScene::BuildBattle() {
	Game &game = Game::Current();
	UIManager &windows = VadoZavu::UIMgr();
	LoadingWinTool &bar = LoadingWinTool::Ins();
	bar.SetProgress(SceneLoaded);
	VadoZavu::ServerDBMgr().SetEnabled(false);
	bar.SetProgress(UploadStopped);
	SoundManager::Ins().PreLoadCombatSound();
	game.engine.ui.GetLayouts().LoadPackage("Common");
	game.engine.ui.GetLayouts().LoadPackage("XCommon");
	bar.SetProgress(PackagesLoaded);
	windows.ShowWindow<XMainPresenter>();
	windows.ShowWindow<RewardAnimPresenter>();

	_launcher = game.engine.world.Root().GetBelow<DOvidLauncher>();
	if (!_launcher)
		throw std::runtime_error("its scene has no launcher");
	GameManager &manager = _launcher->CreateGameManager(_args);
	co_await manager.Assets().Init();
	bar.SetProgress(AssetsLoaded);
	co_await manager.LoadBattle();
	manager.EnterBattle();
	if (game.config.GMOrderEnable)
		windows.ShowWindow<GMPresenter>();
	bar.SetProgress(BattleStands);
	manager.Battle().Start(GuideMapAction::ShowGuide());
}

void XScene::CloseTypeLoading() {
	if (!_hasFailed)
		SwitchScenePresenter::Lift();
}

void XScene::OnLoadComplete() {
	if (_hasFailed)
		return;
	Game::Current().config.OpenSimState = SystemDefine::OpenSimState::Default;
	_launcher->StartBattle();
	DoStroy();
}

void XScene::DoStroy() {
	using namespace EventConfig::StoryTriggerEvent;
	const int level = GameManager::Ins()->Battle().BattleData.BattleId;
	VadoZavu::StrEventMgr().Notify(StoryTrigger, Args(StoryTriggerType::BATTLELVBEGIN, level));
}

void XScene::OnUpdate() {
	if (_hasFailed && !VadoZavu::SceneMgr().IsSwitchScene())
		ReturnToHub();
}

// The windows are gone by now, while the world stays until the curtain is down.
void XScene::OnExit() {
	if (_launcher)
		_launcher->StopBattle();
	VadoZavu::ServerDBMgr().SetEnabled(true);
}

}
