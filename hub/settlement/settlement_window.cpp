#include "hub/settlement/settlement_window.h"

#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/item_cells.h"
#include "data/global_keys.h"
#include "data/player_system_unlock.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/competitive_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "engine/ui/progress_bar.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "heroes/display/hero_tool.h"
#include "hub/guide/guide_manager.h"
#include "hub/main_scene.h"
#include "player/data_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/analytics/ta_sdk.h"
#include "shop/chests/treasure_chest_manager.h"
#include "ui/common/advertisement_window.h"

using namespace JXLite;
using namespace DOvid;
using DOvid::DOvidConfig::Player::ADAddReward;
using Main::SystemDefine::OpenSimState;

namespace Main {
namespace {

constexpr int Whole = 100; // percent
constexpr int ExtraGoldAdvert = 11;
constexpr double FillSeconds = 0.9;
constexpr float FirstRewardSeconds = 0.8f, NextRewardSeconds = 0.16f;
constexpr auto Talents = SystemDefine::PlayerSystemUnlock::Power;

// Advice goes once there is nothing left to follow it to.
bool CanAnyHeroRise() {
	return std::ranges::any_of(HeroSystemManager::Ins().GetAllUnlockedHeros(),
							   [](const HeroData *hero) { return HeroTool::NextStep(*hero) != nullptr; });
}

bool IsAnyTalentLeft() {
	const auto &talents = VadoZavu::DBMgr().Load<TechnologyData>();
	return talents.GetNormalReddotId() != TechnologyData::NoTech ||
		   talents.GetSpecialReddotId() != TechnologyData::NoTech;
}

const char *NameOf(SystemDefine::RewardType type) {
	constexpr const char *names[] = {"Item", "Hero", "TreasureChest", "Equip"};
	return type == SystemDefine::RewardType::UnDefined ? "UnDefined" : names[static_cast<int>(type)];
}

}

void SettlementPresenter::OnCreated() {
	OnClick("btn_ad", [this] { OnAdClick(); });
	OnClick("btn_exit", [this] { ExitDOvid(); });
	OnClick("btn_fail_hero", [this] { ExitDOvid(OpenSimState::Hero); });
	OnClick("btn_fail_talent", [this] {
		if (SystemUnlockManager::Ins().CheckOrTellWhyNot(Talents))
			ExitDOvid(OpenSimState::TechWin);
	});
}

void SettlementPresenter::OnOpened(const Args &args) {
	_isWin = args.Get<EBattleState>(0) == EBattleState::Win;
	BattleWindow::HoldTime(*this);
	if (args.Get<CombatType>(1) != CombatType::Main)
		return;
	MainSettlement(BattleWindow::Battle().GetCurrTurnNum());
	RefreshMainView(_isWin ? Whole : BattleWindow::Battle().WavesHeld());
	ItemCells::FillStatistics(*this);
}

void SettlementPresenter::MainSettlement(int waveNum) {
	PlayerManager::Ins().PlayerData.IsFirstCombatComplete = 1;
	TreasureChestManager::Ins().CheckDailyChange();
	_rewardShowData = RewardTools::GetRewardsByBagIDNew(
		BattleWindow::Level().WaveReward, TAEvents::NewResChangeReason::FightEndMain, waveNum, true, true);
	RewardTools::RewardShowSortBySortId(_rewardShowData);
	RefreshMainReward();
	ResultTA();
}

void SettlementPresenter::AddArenaSeasonPass(bool isWin, RewardMap &rewards) {
	using namespace GameConfig::GlobalConfig;
	auto &pass = VadoZavu::DBMgr().Load<ArenaSeasonPassData>();
	const ArenaSeasonCfg *season = VadoZavu::TableMgr().GetTable<ArenaSeasonCfg>().Find(pass.ActiveCenterId);
	if (!season)
		return;
	const auto gain = isWin ? Q3ArenaSeasonPassWinExp : Q3ArenaSeasonPassLoseExp;
	const int amount = std::min(GlobalInt(gain, 0, 1), season->ExpLimit - *pass.TodayExpNum);
	if (amount < 1)
		return;
	rewards[GlobalInt(gain, 0, 0)] = amount;
	pass.TodayExpNum = *pass.TodayExpNum + amount;
}

void SettlementPresenter::RankRewards(std::vector<RewardShow> &rewards) {
	std::ranges::stable_sort(rewards, {}, [](const RewardShow &reward) {
		const ItemsCfg *item = VadoZavu::TableMgr().GetTable<ItemsCfg>().Find(reward.Id);
		return std::pair(item && reward.Type == SystemDefine::RewardType::Item ? item->Sort : -1, reward.Id);
	});
}

void SettlementPresenter::RefreshMainReward() {
	SetVisible("group_reward", !_rewardShowData.empty());
	RewardTools::SetRewardList(*this, "reward_list", _rewardShowData);
	SetGrey("btn_ad", AdvertBonus() == 0);
}

void SettlementPresenter::RefreshMainView(int percent) {
	SetPage("state", _isWin);
	const bool canTrain = CanAnyHeroRise(), canLearn = IsAnyTalentLeft();
	SetVisible("advice_hero", canTrain);
	SetVisible("advice_talent", canLearn);
	SetVisible("advice", GuideManager::CheckGuideCombatComplete() && (canTrain || canLearn));
	SetText("title_wave", fmt::format("{}{}%", Tr("Chapter_Tip1"), percent));
	SystemUnlockStruct lock;
	if (!SystemUnlockManager::Ins().CheckSystemUnlock(Talents, &lock)) {
		SetPage("btn_fail_talent/gray", "yes");
		SetText("text_talent", SystemUnlockManager::SystemUnlockHud(lock, false));
	}
	if (_isWin) {
		SetIcon("keeper", BattleWindow::Hero().Config.PanelImage);
		CommonTools::CreatEffect(Child<engine::ui::Graph>("confetti"), "confetti", 0, true);
	}
	Start(PlayResult(percent));
}

// Whoever was killed falls first, before anything of this window is seen. Who gives up has nothing to wait for.
engine::Task<> SettlementPresenter::PlayResult(int percent) {
	SoundManager &sounds = SoundManager::Ins();
	engine::ui::Transition &opening = Transition(_isWin ? "open_v" : "open_f");
	sounds.StopBgm();
	opening.Play();
	if (const HeroEntity &keeper = BattleWindow::Hero(); !_isWin && keeper.IsDead()) {
		opening.SetPaused(true);
		sounds.PlaySkill("keeper-falls");
		co_await keeper.GetAnimator().SetDie();
		opening.SetPaused(false);
	}
	PayOut(percent);
	const auto jingle =
		_isWin ? SystemDefine::SoundNameDefine::BattleVictory : SystemDefine::SoundNameDefine::BattleLost;
	sounds.PlayBeside(jingle);
	co_await engine::Milliseconds(sounds.Length(jingle) * 1000, engine::TimeKind::Unscaled);
	sounds.PlayBgm("afterglow", true);
}

// The bar fills and the rewards pop in, one after the other, unless a tap wants them all at once.
void SettlementPresenter::PayOut(int percent) {
	auto &bar = Child<engine::ui::ProgressBar>("bar_wave");
	bar.SetValue(0);
	bar.AnimateTo(static_cast<float>(percent), FillSeconds);
	const auto &rewards = Child<engine::ui::List>("reward_list");
	for (int place = 0; place < rewards.Count(); ++place)
		rewards.FindRow(place)->GetTransition("pop_in").Play(
			[] { SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::RewardItem); }, 1,
			FirstRewardSeconds + static_cast<float>(place) * NextRewardSeconds);
	Content().onClick.Set([&rewards, &bar, percent] {
		bar.SetValue(static_cast<float>(percent));
		for (int place = 0; place < rewards.Count(); ++place)
			rewards.FindRow(place)->GetTransition("pop_in").Stop(true, true);
	});
}

void SettlementPresenter::ResultTA() const {
	const MainBattle &battle = BattleWindow::Battle();
	TAParams::LevelChallengeResult result{.level_type = "main",
										  .chapter_id = battle.MainLevelId,
										  .challenge_numb = PlayerManager::Ins().PlayerData.ChallengeTimes,
										  .chapter_result = _isWin,
										  .level_floor = battle.MainLevelWaveId,
										  .battle_item_list = BattleWindow::GetStanding().items,
										  .battle_time = static_cast<int>(battle.WaveTime)};
	for (const RewardShow &reward : _rewardShowData)
		result.challenge_reward.push_back({NameOf(reward.Type), reward.Id, reward.Number});
	TASDK::Track(TAEvents::LevelChallengeResult, result, true);
}

int SettlementPresenter::AdvertBonus() const {
	const auto gold = std::ranges::find(_rewardShowData, ADAddReward.item, &RewardShow::Id);
	if (_hasTakenBonus || gold == _rewardShowData.end())
		return 0;
	return static_cast<int>(int64_t{gold->Number} * ADAddReward.percent / Whole);
}

void SettlementPresenter::OnAdClick() {
	if (AdvertBonus() == 0)
		return;
	TASDK::Track(TAEvents::ButtonClick, TAParams::ButtonClick{.button_function = "ad_click_result_extracoin"}, true);
	ADTool::CheckOrShowAdConfirmDialog(Tr("Q3_AD_Tip1"), *this);
}

void SettlementPresenter::OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) {
	const int bonus = AdvertBonus();
	if (bonus == 0)
		return;
	_hasTakenBonus = true;
	TASDK::Track(TAEvents::AdPlaySuccess, TAParams::AdPlaySuccess{.ad_type_id = ExtraGoldAdvert}, true);
	SimDataManager::Ins().AddResItemList({{ADAddReward.item, bonus}}, TAEvents::NewResChangeReason::FightEndAd);
	_rewardShowData.push_back(RewardTools::GetRewardShowById(ADAddReward.item, bonus));
	RefreshMainReward();
}

// The scene takes this window with it.
void SettlementPresenter::ExitDOvid(OpenSimState next) {
	Game::Current().config.OpenSimState = next;
	MainBattle &battle = BattleWindow::Battle();
	const CombatType type = battle.Game().GetCombatType();
	battle.Game().ExitBattle();
	VadoZavu::SceneMgr().LoadScene<MainScene>(
		type == CombatType::Main ? Args(type, battle.MainLevelId, battle.IsMainNewLV) : Args());
}

}
