#include "battle/windows/x_fusion_ball_window.h"

#include "battle/choices/ball_fusion.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/item_cells.h"
#include "data/tables/battle_rows.h"
#include "engine/ui/graph.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;
using namespace Main;
using engine::ui::Graph;

namespace DOvid {
namespace {

constexpr size_t Slots = 5; // of a page that shows balls side by side
constexpr float MostListHeight = 1320;
constexpr float SplitEffectScale = 1.5f, MergeEffectScale = 3;
constexpr double BeforeFirstShotMs = 300, ShotMs = 150, LandingMs = 200;

Pane Slot(const Pane &page, size_t place) {
	return page.Inside(fmt::format("ball_{}", place));
}

std::string NameOf(int itemId) {
	return Tr(XBallTools::Row(itemId).Name);
}

void PlayEffect(Graph &graph, std::string_view name, float scale) {
	CommonTools::CreatEffect(graph, CommonTools::BattleEffectPath(name), scale, true);
	CommonTools::ReplayEffect(graph);
}

engine::Milliseconds RealTime(double milliseconds) {
	return engine::Milliseconds(milliseconds, engine::TimeKind::Unscaled);
}

}

void XFusionBallPresenter::ShowPage(std::string_view page) {
	SetPage("state", page);
	Transition("read").Play();
}

void XFusionBallPresenter::ShowMainView(size_t evolutionNum, size_t mergeNum, int splitNum) {
	using GameConfig::GlobalConfig::Q7GoldNumb;
	ShowPage("main");
	Child("Action_Main").KeepFromHaste();
	SetVisible("graph_merge", false);
	SetVisible("graph_splite", false);
	const Pane page = Inside("Action_Main");
	for (const auto &[name, count] : {std::pair("btn_evolution", evolutionNum), std::pair("btn_merge", mergeNum)}) {
		page.Inside(name).SetText("text_tag", std::to_string(count) + Tr("fusionball_view_5"));
		page.SetGrey(name, count == 0);
	}
	page.SetVisible("btn_split", splitNum >= 1);
	page.SetText("btn_split/text_tag",
				 (splitNum < 2 ? "+1" : fmt::format("+1~{0}", splitNum)) + Tr("fusionball_view_6"));
	page.SetVisible("btn_coin", splitNum < 1);
	page.SetText("btn_coin/text_tag",
				 fmt::format("+{0}~{1}", GlobalInt(Q7GoldNumb, 0, 0), GlobalInt(Q7GoldNumb, 0, 1)) +
					 Tr("upgrade_view_12"));
}

void XFusionBallPresenter::ShowEvolutionView(std::vector<Recipe> recipes) {
	ShowPage("growing");
	FillList("Action_Evolution/list", recipes.size(), [this, recipes](int index, Pane row) {
		const Recipe recipe = recipes[static_cast<size_t>(index)];
		row.SetPage("state", BallFusion::CheckSelectEvolutionBall(recipe.first, recipe.second) ? "known" : "unknown");
		row.SetIcon("loader_result", XBallTools::IconOf(recipe.result));
		row.SetIcon("loader_1", XBallTools::IconOf(recipe.first));
		row.SetIcon("loader_2", XBallTools::IconOf(recipe.second));
		row.SetText("text_name_result", NameOf(recipe.result));
		row.SetText("text_des", BattleWindow::Describe(recipe.result, 1, true));
		row.Content().onClick.Set([this, recipe] { SelectEvolution(recipe); });
	});
	ItemCells::FitList(*this, "Action_Evolution/list", MostListHeight);
}

void XFusionBallPresenter::ShowMergeView(const std::vector<int> &candidates) {
	ShowPage("fusing");
	_selectIds.clear();
	const Pane page = Inside("Action_Merge");
	page.SetText("text_selectnum", "0/2");
	page.Child("ball_group").SetAttribute("gap", candidates.size() <= 3 ? "90" : "35");
	for (size_t place = 0; place < Slots; ++place) {
		const Pane slot = Slot(page, place);
		slot.Content().SetVisible(place < candidates.size());
		if (place >= candidates.size())
			continue;
		const int id = candidates[place];
		slot.SetPage("state", "free");
		slot.SetIcon("icon", XBallTools::IconOf(id));
		slot.SetText("text_name", NameOf(id));
		slot.Content().onClick.Set([this, slot, id] { ToggleCandidate(slot, id); });
	}
}

void XFusionBallPresenter::ToggleCandidate(Pane slot, int id) {
	const bool isChosen = slot.Controller("state").Page() == 0;
	slot.SetPage("state", isChosen);
	if (isChosen)
		_selectIds.push_back(id);
	else
		_selectIds.erase(std::ranges::find(_selectIds, id));
	SetText("text_selectnum", fmt::format("{0}/2", _selectIds.size()));
}

void XFusionBallPresenter::ShowSuccessView(Pane page, int ballId, int level) {
	page.SetText("text_title", NameOf(ballId));
	page.SetText("text_lv", BattleWindow::LevelText(level));
	page.SetText("text_des", BattleWindow::Describe(ballId, level, true));
	page.SetIcon("loader_result", XBallTools::IconOf(ballId));
	PlayEffect(Child<Graph>("graph_merge"), "UI/effect_dzhecheng", MergeEffectScale);
}

// All levels have been given by now; the first five are shown, one after the other.
engine::Task<> XFusionBallPresenter::ShowSplitSuccessView(std::vector<int> raised) {
	ShowPage("shared");
	const Pane page = Inside("Action_Split_Success");
	PlayEffect(page.Child<Graph>("graph_splite"), "UI/Level_up", SplitEffectScale);
	page.Transition("open").Play();
	for (size_t place = 0; place < Slots; ++place)
		Slot(page, place).Content().SetVisible(false);
	// As wide as it will be, so that none moves aside for the next.
	const size_t shown = std::min(Slots, raised.size());
	page.Child("raised").SetWidth(static_cast<float>(shown) * Slot(page, 0).Content().Width());

	co_await RealTime(BeforeFirstShotMs);
	for (size_t place = 0; place < shown; ++place) {
		const Pane slot = Slot(page, place);
		slot.SetIcon("icon", XBallTools::IconOf(raised[place]));
		slot.SetIcon("icon_bg", ItemCells::FrameOf(raised[place]));
		slot.SetText("text_tag", Tr("fusionball_view_6") + "+1");
		slot.SetText("text_name", std::to_string(raised[place]));
		page.Transition("shoot").Play();
		co_await RealTime(ShotMs);
		slot.Content().SetVisible(true);
		page.Transition(fmt::format("ball{0}", place)).Play();
		SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ExpAdd);
		co_await RealTime(LandingMs);
	}
}

}
