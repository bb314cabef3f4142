#include "hub/guide/guide_manager.h"

#include "data/game_config.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/game.h"
#include "framework/jxlite_log.h"
#include "hub/campaign/main_level_tool.h"
#include "hub/campaign/main_level_window.h"
#include "hub/guide/guide_node.h"
#include "modes/arena/season_manager.h"
#include "player/equipment/equip_system_manager.h"
#include "player/profile/player_manager.h"
#include "player/tools/chapter_tools.h"
#include "player/tools/world_tools.h"
#include "services/analytics/campaign_events.h"
#include "services/analytics/ta_sdk.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main::GameConfig::Guide;

namespace Main {
namespace {

constexpr int ClaimStep = 20002, WardrobeStep = 20006, BattleStep = 20005; // after EquipGuideId

// One who wears something has found the wardrobe without help.
bool OwnsButWearsNothing() {
	const EquipSystemManager &pieces = EquipSystemManager::Ins();
	return pieces.GetDressedEquip().empty() && !pieces.GetAllEquips().empty();
}

// Chapters that were passed without their card don't get it later.
int ChapterCard() {
	return ChapterGuideIds + CommonTools::GetCurChapter();
}

// From the first level's box through the wardrobe into the next battle. Whoever left on the way goes on from here.
int NextOnTheWayToBattle() {
	const bool owesBox = GuideManager::IsStepOpen(ClaimStep);
	if (owesBox && MainLevelTool::IsCanGetBoxReward())
		return EquipGuideId;
	if (!GuideManager::IsStepOpen(BattleStep))
		return 0;
	if (OwnsButWearsNothing())
		return WardrobeStep;
	return owesBox ? 0 : BattleStep;
}

}

bool GuideManager::CheckSystemGuide() {
	return Game::Current().config.isGuide;
}

bool GuideManager::IsStepOpen(int id) {
	return CheckSystemGuide() && !PlayerManager::Ins().CheckGuideComplete(id);
}

bool GuideManager::CheckGuideCombatComplete() {
	return !CheckSystemGuide() || PlayerManager::Ins().PlayerData.ChallengeTimes > 1;
}

bool GuideManager::CheckStartGameCondition() {
	return IsStepOpen(SimStart_10001);
}

void GuideManager::DoGuide(int id) {
	const GuideConfigCfg *step = VadoZavu::TableMgr().GetTable<GuideConfigCfg>().Find(id);
	if (!step)
		return;
	JXLiteLog::Log("开始引导：", id);
	CurGuideId = id;
	std::make_shared<GuideNode>(*step)->DoGuide();
}

bool GuideManager::CheckAndDoGuide(int guideId) {
	if (!IsStepOpen(guideId))
		return false;
	DoGuide(guideId);
	return true;
}

bool GuideManager::IsDueInHub() {
	return IsStepOpen(ChapterCard()) || NextOnTheWayToBattle() != 0;
}

// All of it belongs to the campaign's window: nothing for who has just gone elsewhere.
bool GuideManager::CheckSimGuide() {
	const UIManager &windows = VadoZavu::UIMgr();
	return CommonTools::GetCurScene() == CommonDefine::ESceneType::City && windows.GetWindow<MainLevelPresenter>() &&
		   windows.IsOnlyCityView() && (CheckChapter() || CheckEquip());
}

bool GuideManager::CheckChapter() {
	return CheckAndDoGuide(ChapterCard());
}

bool GuideManager::CheckEquip() {
	const int step = NextOnTheWayToBattle();
	DoGuide(step);
	return step != 0;
}

bool GuideManager::CheckRank() {
	return IsStepOpen(RankGuideId) && std::exchange(IsRankUpgrade, false) && CheckAndDoGuide(RankGuideId);
}

bool GuideManager::CheckSeasonRank() {
	return SeasonManager::Ins().IsDuringSeason() && SeasonManager::IsJoinSeason() && CheckAndDoGuide(SeasonGuideId);
}

void GuideManager::OnCompleteGuide(const GuideConfigCfg &step) {
	constexpr int tutorialFinished = 410;
	PlayerManager::Ins().PlayerData.AddConditionGuideId(step.ID);
	JXLiteLog::Log("完成引导：", step.ID);
	TASDK::Track(TAEvents::NewplayerGuide, TAParams::NewplayerGuide{.guide_step = step.TAId}, true);
	if (step.TAId == tutorialFinished && FBSDK::LogEventOnce(FBEvent::FbMobileTutorialCompletion))
		FirebaseSDK::LogTutorialComplete();
}

void GuideManager::Start(engine::Task<> flow) {
	std::move(flow).With(_flows.Token()).BoundTo(*this);
}

void GuideManager::ExitScene(BaseScene *) {
	_flows.Cancel();
	CurGuideId = 0;
}

}
