#include "hub/campaign/main_level_window.h"

#include <algorithm>

#include "battle/battle_config.h"
#include "battle/x_scene.h"
#include "data/event_ids.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/list.h"
#include "framework/events/event_controller.h"
#include "framework/scene/scene_manager.h"
#include "hub/campaign/box_strip.h"
#include "hub/campaign/campaign_battle.h"
#include "hub/campaign/main_level_patrol_window.h"
#include "hub/campaign/main_level_reward_window.h"
#include "hub/tabs/main_tag_window.h"
#include "modes/arena/q3_rank_window.h"
#include "modes/mode_parts.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/chapter_tools.h"
#include "ui/guide_hooks.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

enum class EMainLevelState { Normal = 0, Pass = 1, Boss = 2 };

constexpr int WidestLevelRow = 7; // from so many levels on, their row grows no more

int CurrentLevel() {
	return SimDataManager::Ins().LevelDB().CurrentLevel;
}

int &SelectedLevel() {
	return SimDataManager::Ins().CurSelectedLevelId;
}

}

MainLevelPresenter::MainLevelPresenter()
	: Window("MainLevelWin", UILayer::BaseWin, CacheTime::Max, WindowRole::PartOfHub) {
	Offer("GetGuideChallengeBtn", FindHook(*this, "btn_challenge"));
	Offer("OnGuideChallengeBtnClick", ClickHook(*this, "btn_challenge"));
	Offer("GetGuideBox", FindHook(*this, "btn_box"));
	Offer("OnGuideBoxClick", ClickHook(*this, "btn_box"));
	Offer("GetCupObj", [](const Args &) { return std::any(); }); // this window shows no cup
	Offer("OnCupClick", [](const Args &) { return OnRankClick(), std::any(); });
}

void MainLevelPresenter::OnCreated() {
	_curChapter = CommonTools::GetCurChapter();
	if (SelectedLevel() < 1)
		SelectedLevel() = CurrentLevel();
	SetTitle("btn_challenge/lab", fmt::format("[color=#FFFFFF]{}", CampaignBattle::TicketCost));

	OnClick("btn_challenge", [this] { OnCombatClick(); });
	OnClick("btn_box", [this] { OnBoxClick(); });
	OnClick("btn_patrol", [this] { PatrolViewBtnClick(); });
	OnClick("btn_left", [this] { SetChapter(_curChapter - 1); });
	OnClick("btn_right", [this] { SetChapter(_curChapter + 1); });
	Pages().Scrolling().onPageChanged.Add(*this, [this] { OnPageTurned(); });
}

void MainLevelPresenter::OnOpened(const Args &args) {
	_openedWith = args;
	if (auto *tabs = VadoZavu::UIMgr().GetWindow<MainTagPresenter>())
		tabs->BottomTagChange(SystemDefine::EMainBtnTag::Combat, true);
	OpenRefreshView();
	VadoZavu::StrEventMgr().AddEvent(EventConfig::EventMainLevelBoxRedPoint, *this,
									 &MainLevelPresenter::UpdateBoxBtnRedPoint);
}

void MainLevelPresenter::OnUpdate(float) {
	ModeParts::HideBoxRewardOnPress(*this);
}

// The bosses are as high as the screen allows.
void MainLevelPresenter::RefreshScreen() {
	FillChapters();
}

void MainLevelPresenter::OnClosed() {
	VadoZavu::StrEventMgr().RemoveEvent(EventConfig::EventMainLevelBoxRedPoint, *this,
										&MainLevelPresenter::UpdateBoxBtnRedPoint);
}

// Chapters

engine::ui::List &MainLevelPresenter::Pages() const {
	return Child<engine::ui::List>("list_chapter");
}

void MainLevelPresenter::OpenRefreshView() {
	_chapters = ChapterPage::ChaptersInSight();
	FillChapters();
	if (_chapters.empty())
		return;
	SetChapter(std::clamp(ChapterToShow(), _chapters.front().ID, _chapters.back().ID));
	UpdateBoxBtnRedPoint();
}

int MainLevelPresenter::ChapterToShow() const {
	constexpr size_t levelPlace = 1, isNewPlace = 2;
	const bool isNewLevel = _openedWith.Get<bool>(isNewPlace, true);
	return isNewLevel ? _curChapter : CommonTools::GetCurChapter(_openedWith.Get<int>(levelPlace));
}

void MainLevelPresenter::FillChapters() {
	FillList("list_chapter", _chapters.size(), [this](int i, Pane page) { ChapterPage::Fill(page, _chapters[i]); });
}

void MainLevelPresenter::SetChapter(int chapter) {
	const auto found = std::ranges::find(_chapters, chapter, &MainChapterStruct::ID);
	if (found == _chapters.end())
		return;
	const int page = static_cast<int>(found - _chapters.begin());
	ShowPage(page);
	Pages().Scrolling().ScrollToPage(page, false);
}

// By a swipe, which is still under way.
void MainLevelPresenter::OnPageTurned() {
	const int page = Pages().Scrolling().Page();
	if (page == _curCptPage || page < 0 || page >= std::ssize(_chapters))
		return;
	ShowPage(page);
	Transition("turn").Play();
}

void MainLevelPresenter::ShowPage(int page) {
	const MainChapterStruct &chapter = _chapters[page];
	_curCptPage = page;
	_curChapter = chapter.ID;

	SetTitle("ribbon_chapter", chapter.Title);
	FillList("list_pages", _chapters.size(), [page](int i, Pane dot) { dot.SetPage("beSelected", i == page); });
	const auto current = std::ranges::find(chapter.Levels, CurrentLevel(), &XLevelCfg::ID);
	SelectLevel(current != chapter.Levels.end() ? **current : *chapter.Levels.front());
	UpdateSwitchBtn();
}

// Levels

void MainLevelPresenter::SelectLevel(const XLevelCfg &level) {
	SelectedLevel() = level.ID;
	SetPage("state", CampaignBattle::IsReached(level.ID) ? "open" : "locked");
	SetText("text_locked", CampaignBattle::UnlockHint(level.ID));
	SetText("chapter_level", MainLevelTool::GetLevelNumber(level.ID));
	SetText("com/title", Tr(level.Title));
	SetText("text_record", fmt::format("{}  [size=52][color=#ffffff]{}[/color][/size]", Tr("Chapter_Tip2"),
									   CommonTools::GetFormatTime(level.BossTime)));
	FillLevels();
	BoxStrip::Fill(Inside("group_boxes"), level);
}

void MainLevelPresenter::FillLevels() {
	const size_t count = _chapters[_curCptPage].Levels.size();
	SetPage("group_level/ListCount", std::min(static_cast<int>(count), WidestLevelRow));
	FillList("list_level", count, [this](int i, Pane item) { FillLevel(i, item); });
}

void MainLevelPresenter::FillLevel(int position, Pane item) {
	const MainChapterStruct &chapter = _chapters[_curCptPage];
	const XLevelCfg &level = *chapter.Levels[position];
	const EMainLevelState state = level.ID < CurrentLevel()			? EMainLevelState::Pass
								  : &level == chapter.Levels.back() ? EMainLevelState::Boss
																	: EMainLevelState::Normal;
	item.SetText("title", std::to_string(position + 1));
	item.SetIcon("icon", chapter.Boss);
	item.SetPage("state", static_cast<int>(state));
	item.SetPage("reach", CampaignBattle::IsReached(level.ID) ? "open" : "locked");
	item.SetPage("beSelected", level.ID == SelectedLevel());
	item.Content().onClick.Set([this, &level, item] {
		if (!CampaignBattle::IsReached(level.ID))
			return;
		item.Transition("bump").Play();
		SelectLevel(level);
	});
}

// Boxes

// The page buttons' dots: a level that was won, in a chapter on that side, still has a box.
void MainLevelPresenter::UpdateSwitchBtn() {
	const std::vector<const XLevelCfg *> &levels = _chapters[_curCptPage].Levels;
	bool isLeft = false, isRight = false;
	for (const MainLevelBoxStruct &box : MainLevelTool::GetCanGetBoxIndex().boxes) {
		const bool waits = box.State == EBoxState::Available && box.LevelId < CurrentLevel();
		isLeft |= waits && box.LevelId < levels.front()->ID;
		isRight |= waits && box.LevelId > levels.back()->ID;
	}
	SetVisible("btn_left/reddot", isLeft);
	SetVisible("btn_right/reddot", isRight);
}

// Also heard after every claim, so the strip's box opens with it.
void MainLevelPresenter::UpdateBoxBtnRedPoint(const Args &) {
	SetPage("btn_box/state", MainLevelTool::IsCanGetBoxReward() ? "ready" : "usual");
	if (const auto *level = VadoZavu::TableMgr().GetTable<XLevelCfg>().Find(SelectedLevel()))
		BoxStrip::Fill(Inside("group_boxes"), *level);
}

void MainLevelPresenter::ShowBoxReward(int index, std::vector<RewardShow> rewards, EBoxState state) {
	if (const engine::ui::Component *box = Child<engine::ui::List>("box_list").FindRow(index))
		ModeParts::ShowBoxReward(*this, *box, std::move(rewards),
								 static_cast<SystemDefine::TaskDefine::TaskBoxState>(state));
}

// Buttons

void MainLevelPresenter::RefreshPatrolBtn(SystemDefine::BtnState state) {
	const bool isShown = state != SystemDefine::BtnState::Hide && _curChapter == CommonTools::GetCurChapter();
	SetPage("state", isShown ? "patrol" : "open");
}

void MainLevelPresenter::OnCombatClick() {
	const int level = SelectedLevel();
	if (CampaignBattle::CheckCanStart(level) && CampaignBattle::Pay(level))
		VadoZavu::SceneMgr().LoadScene<DOvid::XScene>(Args(DOvid::CombatType::Main, level));
}

void MainLevelPresenter::OnBoxClick() {
	VadoZavu::UIMgr().ShowWindow<MainLevelRewardPresenter>(Args(SelectedLevel()));
}

void MainLevelPresenter::PatrolViewBtnClick() {
	VadoZavu::UIMgr().ShowWindow<MainLevelPatrolPresenter>();
}

void MainLevelPresenter::OnRankClick() {
	VadoZavu::UIMgr().ShowWindow<Q3RankPresenter>();
}

}
