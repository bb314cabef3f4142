#include "battle/systems/main_battle.h"

#include "battle/balls/ball_system.h"
#include "battle/drops/drop_item_system.h"
#include "battle/effects/damage_text_manager.h"
#include "battle/effects/effect_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/opponent/opponent_system.h"
#include "battle/opponent_ai/ai_system.h"
#include "battle/relive/x_relive_window.h"
#include "battle/summons/summon_registry.h"
#include "battle/systems/load_battle_system.h"
#include "battle/systems/map_system.h"
#include "battle/systems/selected_system.h"
#include "battle/systems/turn_system.h"
#include "battle/systems/ui_system.h"
#include "battle/systems/wave_system.h"
#include "data/enum_names.h"
#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/game_config.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "modes/arena/season_manager.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"
#include "player/tools/number_tools.h"
#include "services/analytics/campaign_events.h"
#include "shop/month_card/month_card_tool.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

constexpr int AllWavesHeld = 100; // percent

LevelData &Campaign() {
	return SimDataManager::Ins().LevelDB();
}

float DynamicDifficulty(int levelId) {
	const std::string_view key = GameConfig::GlobalConfig::DynamicDifficulty;
	const auto steps = DataManager::GlobalCfgs().find(key);
	const int fails = Campaign().MainFailTimes;
	if (fails == 0 || levelId != Campaign().CurrentLevel || steps == DataManager::GlobalCfgs().end())
		return 1;
	float factor = 1;
	for (size_t step = 0; step < steps->second->Num.size() && fails >= GlobalInt(key, step, 0); ++step)
		factor = 1 - GlobalFloat(key, step, 1) / GameConfig::PERCENT_W;
	return factor;
}

void TABattle(EBattleState result) {
	constexpr int reportedBattle = 4;
	if (PlayerManager::Ins().PlayerData.ChallengeTimes == reportedBattle &&
		FBSDK::LogEventOnce(FBEvent::FbMobileLevelAchieved))
		FirebaseSDK::LogLevelEnd("0", result == EBattleState::Win);
}

}

void MainBattle::CreateBattle(const Args &sceneArgs) {
	if (!sceneArgs.Find<int>(1))
		Debugger::LogError(LogKey::DEV5, "主线战斗关卡数据未传入");
	const int levelId = sceneArgs.Get<int>(1, Campaign().CurrentLevel);
	const XLevelCfg *level = VadoZavu::TableMgr().GetTable<XLevelCfg>().Find(levelId);
	if (!level)
		throw std::runtime_error(fmt::format("there is no level {}", levelId));
	Init({CombatType::Main, level->ID, level->MapID});
	MainLevelWaveId = Campaign().MaxLayer;
	MainLevelId = level->ID;
	MonsterHpCorrection = DynamicDifficulty(level->ID);
}

void MainBattle::InitSystem() {
	AddSystem<MapSystem>(*this);
	AddSystem<UISystem>(*this);
	AddSystem<LoadBattleSystem>(*this);
	AddSystem<AISystem>(*this);
	AddSystem<TurnSystem>(*this);
	AddSystem<OpponentSystem>(*this);
	AddSystem<BallSystem>(*this);
	AddSystem<SelectedSystem>(*this);
	AddSystem<WaveSystem>(*this);
	AddSystem<DropItemSystem>(*this);
}

void MainBattle::SetBattleState(EBattleState state) {
	BaseBattle::SetBattleState(state);
	JXLiteLog::Log("主线战斗状态：", Main::NameOf(state));
}

void MainBattle::BattleBegin() {
	BaseBattle::BattleBegin();
	GetSystem<UISystem>().SetTimeVisible(true);
}

void MainBattle::OnUpdate() {
	BaseBattle::OnUpdate();
	WaveTime += GetEngine().clock.Delta();
}

void MainBattle::BattleEnd(EBattleState result) {
	BaseBattle::BattleEnd(result);
	Effects().ClearShareEffect();
	Game().DamageTexts().Hide();
	Entities().Summons().StopAllAnimation();
	CupSettlement(result);
	TABattle(result);
	if (result == EBattleState::Win)
		RecordVictory();
	else
		RecordDefeat();
	TellTasks(result == EBattleState::Win);
}

int MainBattle::WavesHeld() const {
	const int waves = GetSystem<WaveSystem>().GetSumWaveNum();
	return waves > 0 ? std::clamp((GetCurrTurnNum() - 1) * AllWavesHeld / waves, 0, AllWavesHeld) : 0;
}

void MainBattle::TellTasks(bool isWin) const {
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	profile.CompleteTimes = SaturatingAdd(profile.CompleteTimes, 1);
	profile.KillMonsterNum = SaturatingAdd(profile.KillMonsterNum, Kills);

	Struct::OnTaskLevelFinish finish;
	finish.LevelID = BattleData.BattleId;
	finish.Layer = isWin ? AllWavesHeld : WavesHeld();
	finish.IsWin = isWin;
	Struct::OnKillMonster kills;
	kills.Num = Kills;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskLevelFinish, finish);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnTaskChallenge);
	VadoZavu::EventMgr().SendMessage(EventConfig::OnKillMonster, kills);
}

// The trophies themselves change in the hub, where the player sees them fly.
void MainBattle::CupSettlement(EBattleState result) {
	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	const int cups = profile.CupNum;
	const ArenaRankCfg *rank = RankTool::GetMainRank(cups), *left = RankTool::CalLastRankLevel(cups);
	const bool isBetweenSeasons = SeasonManager::IsJoinSeason() && !SeasonManager::Ins().IsDuringSeason();
	if (!rank || isBetweenSeasons)
		return;
	int change = result == EBattleState::Win ? rank->WinTrophy : rank->LoseTrophy;
	if (result == EBattleState::Win && MonthCardTool::CheckExtraCupCanReceive()) {
		MonthCardTool::UpdateExtraCupReceiveTime();
		change += MonthCardTool::ExtraCups;
	} else if (result != EBattleState::Win && MonthCardTool::CheckFailedCupProtect() && change < 0) {
		MonthCardTool::UpdateFailedCupProtectTime();
		change = 0;
	}
	const int lowest = left && rank->IsRankDropped == 0 ? left->UpRank : 0;
	CupChange = std::max(cups + change, lowest) - cups;
	profile.CupAddNum = CupChange;
}

void MainBattle::RecordVictory() {
	LevelData &campaign = Campaign();
	campaign.MainFailTimes = 0;
	if (campaign.CurrentLevel != BattleData.BattleId)
		return;
	if (campaign.CurrentLevel >= std::ssize(VadoZavu::TableMgr().GetTable<XLevelCfg>()))
		return campaign.RefreshMaxLayer(AllWavesHeld); // there is no next level, but its boxes open
	campaign.CurrentLevel = campaign.CurrentLevel + 1;
	campaign.CurrentChapterLevel = campaign.CurrentChapterLevel + 1;
	campaign.RefreshMaxLayer(0);
	++MainLevelId;
}

void MainBattle::RecordDefeat() {
	LevelData &campaign = Campaign();
	campaign.MainFailTimes = campaign.MainFailTimes + 1;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnCombatFail);
	if (campaign.CurrentLevel == BattleData.BattleId && campaign.MaxLayer < WavesHeld())
		campaign.RefreshMaxLayer(WavesHeld());
}

void MainBattle::OnHeroDeath() {
	Game().RefreshTimeSpeed(TimeSpeedState::Pause);
	Entities().Summons().StopAllAnimation();
	if (!IsCanRelive())
		return SetBattleState(EBattleState::Lose);
	// The window goes before the battle does.
	const std::function<void()> relive = [this] { HeroRelive(); },
								refuse = [this] { SetBattleState(EBattleState::Lose); };
	VadoZavu::UIMgr().ShowWindow<XRelivePresenter>(Args(relive, refuse));
}

void MainBattle::HeroRelive() {
	SetBattleState(EBattleState::Prepare);
	Game().RefreshTimeSpeed(TimeSpeedState::Combat);
	Entities().Player().AddResurrectSilverCoin();
	Entities().OnDestroyHeros();
}

}
