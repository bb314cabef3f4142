#include "battle/windows/x_fusion_ball_window.h"

#include "battle/choices/ball_fusion.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/systems/selected_system.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/x_tip_window.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "engine/ui/list.h"
#include "hub/guide/guide_manager.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/random_tools.h"
#include "services/analytics/ta_sdk.h"
#include "ui/common/tip_hud_window.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
using SystemDefine::SoundNameDefine;

namespace DOvid {
namespace {

enum class Fission { Split = 1, Coins = 2 };

BallFusion Rules() {
	return BallFusion(BattleWindow::Carried());
}

void ShowTips(std::string_view key) {
	VadoZavu::UIMgr().ShowWindow<XTipPresenter>(Args(Tr(key)));
}

void ReportFission(Fission type, std::vector<int> result) {
	auto report = BattleWindow::BeginReport<TAParams::ChallengeFissionChoose>();
	report.fission_type = static_cast<int>(type);
	report.fission_result = std::move(result);
	TASDK::Track(TAEvents::ChallengeFissionChoose, report, true);
}

engine::ui::Component &FirstEvolution(const Pane &window) {
	if (auto *row = window.Child<engine::ui::List>("Action_Evolution/list").FindRow(0))
		return *row;
	throw std::runtime_error("no ball can grow");
}

// The tutorial picks two that fuse, which needn't be the first two that are listed.
std::string SlotOfPair(bool isSecond) {
	const Recipe pair = Rules().GetMerges().at(0);
	const std::vector<int> listed = Rules().GetMergeCandidates();
	const auto isOfPair = [&pair](int id) { return id == pair.first || id == pair.second; };
	auto place = std::ranges::find_if(listed, isOfPair);
	if (isSecond)
		place = std::find(place + 1, listed.end(), *place == pair.first ? pair.second : pair.first);
	return fmt::format("Action_Merge/ball_{}", place - listed.begin());
}

}

XFusionBallPresenter::XFusionBallPresenter() : Window("X_FusionBallWin", UILayer::PopWin, CacheTime::Max) {
	Offer("GetGuideEvolutionBtn", FindHook(*this, "btn_evolution"));
	Offer("OnGuideEvolutionBtn", ClickHook(*this, "btn_evolution"));
	Offer("GetGuideMergeBtn", FindHook(*this, "Action_Main/btn_merge"));
	Offer("OnGuideMergeBtn", ClickHook(*this, "Action_Main/btn_merge"));
	const auto findSlot = [this](bool isSecond) {
		return [=, this](const Args &args) { return FindHook(*this, SlotOfPair(isSecond) + "/bg_normal")(args); };
	};
	const auto clickSlot = [this](bool isSecond) {
		return [=, this](const Args &args) { return ClickHook(*this, SlotOfPair(isSecond))(args); };
	};
	Offer("GetGuideMergeItem1", findSlot(false));
	Offer("OnGuideMergeItem1", clickSlot(false));
	Offer("GetGuideMergeItem2", findSlot(true));
	Offer("OnGuideMergeItem2", clickSlot(true));
	Offer("GetGuideMergeSureBtn", FindHook(*this, "Action_Merge/btn_merge"));
	Offer("OnGuideMergeSureBtn", ClickHook(*this, "Action_Merge/btn_merge"));
	Offer("GetGuideSplitBtn", FindHook(*this, "btn_split"));
	Offer("OnGuideSplitBtn", [this](const Args &) {
		Content().GetRoot().FireClick(Child("btn_split"), false);
		SplitBtnClick(Rules().GetSplitNum(true) > 0); // the balls that the lesson prefers may be missing
		return std::any();
	});
	Offer("GetGuideEvolutionList", [this](const Args &) { return std::any(&FirstEvolution(*this).Child("bg")); });
	Offer("OnGuideEvolutionList", [this](const Args &) {
		Content().GetRoot().FireClick(FirstEvolution(*this));
		return std::any();
	});
}

void XFusionBallPresenter::OnCreated() {
	OnClick("btn_evolution", [this] { EvolutionBtnClick(); });
	OnClick("Action_Main/btn_merge", [this] { MergeBtnClick(); });
	OnClick("btn_split", [this] { SplitBtnClick(false); });
	OnClick("btn_coin", [this] { CoinBtnClick(); });
	OnClick("Action_Merge/btn_merge", [this] { SelectMerge(); });
	for (const char *back : {"Action_Evolution/btn_back", "Action_Merge/btn_back"})
		OnClick(back, [this] { ShowPage("main"); });
	for (const char *seen :
		 {"Action_Evolution_Success/btn_sure", "Action_Merge_Success/btn_sure", "Action_Split_Success/btn_sure"})
		OnClick(seen, [this] { Close(); }); // unlike other ways out not in haste: first one sees what came of it
}

void XFusionBallPresenter::OnOpened(const Args &) {
	BattleWindow::BeginChoice(*this);
	_isSpent = false;
	const size_t evolutions = Rules().GetEvolutions().size(), merges = Rules().GetMerges().size();
	const int splits = Rules().GetSplitNum(false);
	ShowMainView(evolutions, merges, splits);
	using namespace GameConfig::Guide;
	for (const auto &[isPossible, step] :
		 {std::pair(evolutions > 0, Guide111), {merges > 0, Guide107}, {splits > 0, Guide106}})
		if (isPossible && GuideManager::Ins().CheckAndDoGuide(step))
			return;
}

void XFusionBallPresenter::OnClosed() {
	BattleWindow::EndChoice(*this);
}

bool XFusionBallPresenter::Spend() {
	return !std::exchange(_isSpent, true);
}

void XFusionBallPresenter::EvolutionBtnClick() {
	if (std::vector<Recipe> recipes = Rules().GetEvolutions(); !recipes.empty())
		ShowEvolutionView(std::move(recipes));
}

void XFusionBallPresenter::MergeBtnClick() {
	if (!Rules().GetMerges().empty())
		ShowMergeView(Rules().GetMergeCandidates());
}

void XFusionBallPresenter::SelectEvolution(Recipe recipe) {
	if (!Spend())
		return;
	auto report = BattleWindow::BeginReport<TAParams::ChallengeEvolutionChoose>();
	report.evolution_result = {recipe.result, recipe.first, recipe.second};
	TASDK::Track(TAEvents::ChallengeEvolutionChoose, report, true);
	const int level = Rules().Evolve(recipe);

	ShowPage("grown");
	ShowSuccessView(Inside("Action_Evolution_Success"), recipe.result, level);
	Transition("Open_evolution_succes").Play();
	SoundManager::Ins().PlayEft(SoundNameDefine::BattleSynthesis);
}

void XFusionBallPresenter::SelectMerge() {
	if (_selectIds.size() != 2)
		return ShowTips("fusionball_view_11");
	const std::optional<Recipe> found = BallFusion::FindRecipe(_selectIds[0], _selectIds[1]);
	if (!found)
		return ShowTips("fusionball_view_12");
	if (XBallTools::KindOf(found->result) == EBattleItemType::EvolveBall)
		return ShowTips("fusionball_view_13");
	if (!Spend())
		return;
	const Recipe recipe{_selectIds[0], _selectIds[1], found->result};
	auto report = BattleWindow::BeginReport<TAParams::ChallengeMixChoose>();
	report.mix_result = {recipe.result, recipe.first, recipe.second};
	TASDK::Track(TAEvents::ChallengeMixChoose, report, true);
	Rules().Merge(recipe);

	ShowPage("fused");
	ShowSuccessView(Inside("Action_Merge_Success"), recipe.result, DOvidConfig::ItemMaxLevel);
	Transition("Open_merge_succes").Play();
	SoundManager::Ins().PlayEft(SoundNameDefine::BattleMix);
}

void XFusionBallPresenter::SplitBtnClick(bool isGuide) {
	if (Rules().GetSplitNum(isGuide) < 1 || !Spend())
		return;
	const std::vector<int> raised = Rules().Split(isGuide, BattleWindow::Level().FissionRate);
	StartWhileOpen(ShowSplitSuccessView(raised));
	ReportFission(Fission::Split, raised);
}

void XFusionBallPresenter::CoinBtnClick() {
	using GameConfig::GlobalConfig::Q7GoldNumb;
	if (!Spend())
		return;
	const int amount = CommonTools::RandomRange(GlobalInt(Q7GoldNumb, 0, 0), GlobalInt(Q7GoldNumb, 0, 1) + 1);
	BattleWindow::Player().AddSilverCoin(amount);
	BattleWindow::FlySilver(Child("btn_coin"));
	SimTools::ShowStringTipHud(Tip{.Content = fmt::format("+{0}", amount) + Tr("upgrade_view_5")});
	Close();
	ReportFission(Fission::Coins, {amount});
}

}
