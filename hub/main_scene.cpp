#include "hub/main_scene.h"

#include "account/developer/gm_window.h"
#include "data/records/server_data_manager.h"
#include "engine/app/engine.h"
#include "framework/assets/sim_cache_manager.h"
#include "framework/game.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "heroes/technology/technology_window.h"
#include "hub/campaign/main_level_window.h"
#include "hub/city/city_presenter.h"
#include "hub/greetings/func_push_manager.h"
#include "hub/main_game_manager.h"
#include "hub/tabs/main_tag_window.h"
#include "modes/arena/q3_rank_trophy_anim_window.h"
#include "modes/challenge/challenge_tag_window.h"
#include "modes/chess/chess_manager.h"
#include "modes/pvp/pvp_window.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/settings/setting_manager.h"
#include "player/sound/sound_manager.h"
#include "player/time/time_tools.h"
#include "services/platform/jxg_sdk.h"
#include "services/server/hot_fix_manager.h"
#include "shop/daily_packs/daily_gift_packs.h"
#include "ui/common/confirm_dialog.h"
#include "ui/common/loading/loading_bar.h"
#include "ui/common/rewards/reward_anim_window.h"
#include "ui/common/switch_scene_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr double ReopenMilliseconds = 100;
constexpr int CityLoaded = 60, PackagesLoaded = 70, AccountChecked = 80, HubStands = 100; // percent of the loading bar

enum class UserDataStatus { Pass = 0, Lock = 1, Reload = 2, Ban = 3, LimitNet = 4 };

// Tells the player what the server holds against the account. False: the city stays shut.
engine::Task<bool> CheckAccount() {
	const auto status = static_cast<UserDataStatus>(HotFixManager::Ins().GetUserDataStatus());
	const bool isLocked = status == UserDataStatus::Lock;
	if (!isLocked && status != UserDataStatus::Ban && status != UserDataStatus::LimitNet)
		co_return true;
	const ConfirmQuestion notice{.title = Tr(isLocked ? "Abnormal_Account_01" : "Abnormal_Account_03"),
								 .text = Tr(isLocked ? "Abnormal_Account_02" : "Abnormal_Account_04"),
								 .onlyConfirm = true};
	co_await ShowConfirmDialog(notice);
	co_return status == UserDataStatus::LimitNet;
}

// The window that the end of a battle has asked for.
void Reopen(SystemDefine::OpenSimState state) {
	using enum SystemDefine::OpenSimState;
	if (state == Hero)
		VadoZavu::UIMgr().ShowWindow<HeroV2Presenter>();
	else if (state == TechWin)
		VadoZavu::UIMgr().ShowWindow<TechnologyPresenter>();
	else if (state == DailyChallenge)
		VadoZavu::UIMgr().ShowWindow<ChallengeTagPresenter>(Args(SystemDefine::ChallengeView::FightDay));
	else if (state == PastWars)
		VadoZavu::UIMgr().ShowWindow<ChallengeTagPresenter>(Args(SystemDefine::ChallengeView::PastWars));
	else if (state == VirusHome)
		VadoZavu::UIMgr().ShowWindow<ChallengeTagPresenter>(Args(SystemDefine::ChallengeView::VirusHome));
	else if (state == PVP)
		VadoZavu::UIMgr().ShowWindow<PvPPresenter>();
	else if (state == AutoChess)
		ChessManager::Ins().CheckAndEnterChess();
}

}

void MainScene::ConfigScene() {
	_name = CommonConfig::SceneConfig::SimSceneName;
	_path = "Scenes/Main";
	_type = SceneType::SimScene;
}

engine::Task<> MainScene::ShowTypeLoading(std::string previousScene) {
	return SwitchScenePresenter::Lower(std::move(previousScene));
}

void MainScene::OnEnter() {
	DailyGiftPacks::UpdateRefreshTime(); // before the city shows a red dot for them, and before paid ones are counted
	if (std::exchange(HubVisits::Ins().IsFirstEnter, false))
		JXGSDK::ReplenishmentOrder();
	Game::Current().engine.world.Add("MainGameManager").Add<MainGameManager>().StartGame();
}

engine::Task<> MainScene::OnLoading() {
	engine::ui::Layouts &layouts = Game::Current().engine.ui.GetLayouts();
	LoadingWinTool &bar = LoadingWinTool::Ins();
	layouts.LoadPackage("Common");
	layouts.LoadPackage("CityWin");
	bar.SetProgress(CityLoaded);
	layouts.LoadPackage("XCommon");
	bar.SetProgress(PackagesLoaded);
	const bool mayEnter = co_await CheckAccount();
	if (!mayEnter)
		co_return;
	bar.SetProgress(AccountChecked);
	SoundManager::Ins().PlayBgm(SystemDefine::SoundNameDefine::BackgroundMusic, true);
	co_await InitSimUI();
	bar.SetProgress(HubStands);
	HubVisits::Ins().EnterTime = CommonTools::GetUtcTimeStamp();
	VadoZavu::ServerDBMgr().SetEnabled(true);
}

engine::Task<> MainScene::InitSimUI() {
	UIManager &windows = VadoZavu::UIMgr();
	windows.ShowWindow<MainLevelPresenter>(_args);
	windows.ShowWindow<MainTagPresenter>();
	windows.ShowWindow<CityPresenter>();
	windows.ShowWindow<TipHudPresenter>();
	windows.ShowWindow<RewardAnimPresenter>();
	if (Game::Current().config.GMOrderEnable)
		windows.ShowWindow<GMPresenter>();
	if (PlayerManager::Ins().PlayerData.CupAddNum != 0) // no greeting: it would keep a defeat's shortcut from opening
		windows.ShowWindow<Q3RankTrophyAnimPresenter>();
	if (FuncPushManager::Ins().GetNeedPopViewCount() > 0) // nothing is reopened below a greeting
		Game::Current().config.OpenSimState = SystemDefine::OpenSimState::Default;
	FuncPushManager::Ins().PopViews();
	co_await engine::Milliseconds(ReopenMilliseconds);
	Reopen(std::exchange(Game::Current().config.OpenSimState, SystemDefine::OpenSimState::Default));
}

void MainScene::CloseTypeLoading() {
	SwitchScenePresenter::Lift();
}

void MainScene::OnLoadComplete() {
	if (SettingManager::Ins().IsFirst())
		SettingManager::Ins().SetIsFirst(0);
	VadoZavu::ServerDBMgr().DisableSaveServerFlag();
}

void MainScene::OnExit() {
	SimCacheManager::Ins().ClearAssetCache();
}

}
