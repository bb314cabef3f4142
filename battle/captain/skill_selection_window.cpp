/*
 * Shows one offer after another and turns clicks, or time running out, into picks. OnOpened gets
 * the number of offers and RefreshSkills draws one; ClickSkill or AutoSelect gathers places,
 * SelectSkill hands them to the manager, and SelectComplete closes the window or draws the next.
 * Marks, cells and picks all speak of places in _selectableSkills, so a place means something only
 * until the next refresh. When that list is empty there is nothing to pick, and late clicks or
 * adverts do nothing.
 */
#include "battle/captain/skill_selection_window.h"

#include "battle/effects/x_common_tools.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/opponent/two_camps.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/turn_system.h"
#include "battle/windows/battle_window.h"
#include "engine/app/engine.h"
#include "engine/ui/list.h"
#include "framework/jxlite_log.h"
#include "player/data_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "services/analytics/params/battle_params.h"
#include "services/analytics/ta_events.h"
#include "services/analytics/ta_sdk.h"
#include "ui/common/advertisement_window.h"

using namespace JXLite;
using namespace Main;
namespace GlobalConfig = GameConfig::GlobalConfig;
using DOvid::BattleWindow::Battle;

namespace DOvid {
namespace {

constexpr double SelectInterval = 0.5; // seconds after a pick in which no extra is taken
constexpr int LongestCountdown = 98;
constexpr int OpeningMilliseconds = 200, CellMilliseconds = 150;

SkillSelectionManager &Skills() {
	return SkillSelectionManager::Of(Battle());
}

double Now() {
	return Battle().GetEngine().clock.Now(engine::TimeKind::Unscaled);
}

// Flattens the counts into pairs: skill 7 picked twice and skill 9 once give 7, 2, 9, 1.
std::vector<int> PicksOf(int playerInsID) {
	std::vector<int> pairs;
	for (const auto &[id, count] : Skills().GetSelectSkillList(playerInsID))
		pairs.insert(pairs.end(), {id, count});
	return pairs;
}

}

SkillSelectionPresenter::SkillSelectionPresenter() : Window("X_SkillSelectionWin", UILayer::PopWin, CacheTime::Max) {
	Offer("GetGuideSkillItem", [this](const Args &) { return std::any(&Cell(GuidePlace()).Child("loader_bg")); });
	// ClickSkill returns nothing, so the comma supplies the empty value that the caller expects.
	Offer("GetGuideSkillClick", [this](const Args &) { return ClickSkill(GuidePlace()), std::any(); });
}

void SkillSelectionPresenter::OnCreated() {
	_countdown = GlobalInt(GlobalConfig::Q3BattleSkillLimitTime);
	SetVisible("group_countdown", HasCountdown());
	SetText("countdown_text", std::to_string(_countdown));
	// The cells are made once and used for every offer, which is why the handler keeps the place
	// and not a skill. The buttons stay hidden until PlayListTransition deals them.
	FillList("list_skill", DOvidConfig::RandomItemNum, [this](int place, Pane cell) {
		cell.OnClick("btn_skill", [this, place] { ClickSkill(place); });
		cell.SetVisible("btn_skill", false);
	});
}

void SkillSelectionPresenter::OnOpened(const Args &args) {
	if (!args.Find<int>(0)) {
		JXLiteLog::LogError("升级参数有误");
		return Close();
	}
	_upgrade = args.Get<int>(0);
	RefreshSkills();
	StartWhileOpen(PlayListTransition(true).With(Battle().CancelTokens.Get()));
}

// The offer

void SkillSelectionPresenter::RefreshSkills() {
	// Emptied and stopped before the tests below, so that an early Close leaves neither skills to
	// click nor a running timer.
	_selectableSkills.clear();
	_isCounting = false;
	if (Battle().IsFinished())
		return Close();
	_selectableSkills = Skills().CalSeletableSkills(BattleWindow::Player().InsID);
	if (_selectableSkills.empty()) {
		JXLiteLog::LogError("技能数量为0");
		return Close();
	}
	_selectCount = Skills().PicksPerOffer(_selectableSkills);
	_selectedSet.clear();
	_countDownTimer = 0;
	_isCounting = true;
	SetSelectableSkill();
}

void SkillSelectionPresenter::SetSelectableSkill() {
	SetText("treasure_num_text", std::to_string(Skills().GetLeftTotalSkill()));
	for (int place = 0; const SelectableSkill &skill : _selectableSkills) {
		const Pane cell = Cell(place++);
		cell.SetVisible("btn_skill", false);
		cell.SetText("text_title", skill.Name);
		cell.SetText("text_skilldec", skill.Desc);
		cell.SetText("left_num_text", skill.Left);
		cell.SetIcon("loader_icon", skill.Icon);
		cell.SetIcon("loader_bg", skill.Bg);
		// The same cells showed the last offer, so each star's flash is rewound. No more than
		// MaxStar are shown: a Star of 5 still gives 3.
		cell.FillList("list_stars", static_cast<size_t>(std::min(skill.Star, skill.MaxStar)),
					  [](int, Pane star) { star.Transition("flash_yellow").Rewind(); });
	}
	ShowMarks();
}

void SkillSelectionPresenter::ShowMarks() {
	for (int place = 0; place < std::ssize(_selectableSkills); ++place)
		Cell(place).SetPage("select", _selectedSet.contains(place));
	SetText("des_text", _selectCount < 2 ? Tr("Q3_SkillChose_Tip1")
										 : fmt::format("{} :[color=#33ff00]{}[/color]/{}", Tr("Q3_SkillChose_Tip2"),
													   _selectedSet.size(), _selectCount));
}

// At the opening the cells appear after 200, 350 and 500 ms; for a later offer at 0, 150 and 300.
engine::Task<> SkillSelectionPresenter::PlayListTransition(bool waitsForOpening) {
	if (waitsForOpening)
		co_await engine::Milliseconds(OpeningMilliseconds);
	// The size is read anew after each wait, so the loop ends by itself if the offer has been
	// emptied meanwhile.
	for (int place = 0; place < std::ssize(_selectableSkills); ++place) {
		Cell(place).SetVisible("btn_skill", true);
		Cell(place).Transition("deal").Play();
		co_await engine::Milliseconds(CellMilliseconds);
	}
}

void SkillSelectionPresenter::PlayStarAnim(std::span<const int> stars) {
	for (int place = 0; place < std::min(std::ssize(stars), std::ssize(_selectableSkills)); ++place) {
		const auto &list = Cell(place).Child<engine::ui::List>("list_stars");
		// A star of 0, or one beyond the row of stars, leaves the cell alone; FindRow is only
		// asked for rows that exist.
		if (const int star = stars[static_cast<size_t>(place)]; star >= 1 && star <= list.Count())
			Pane(*list.FindRow(star - 1)).Transition("flash_yellow").Play(nullptr, engine::ui::Transition::ForEver);
	}
}

// Picking

void SkillSelectionPresenter::ClickSkill(int place) {
	// The buttons outlive the offer, so a click can still come when the list is empty.
	if (place >= std::ssize(_selectableSkills))
		return;
	// A click on a marked cell takes the mark off again: erase gives 0 only if there was none.
	if (_selectedSet.erase(place) == 0)
		_selectedSet.insert(place);
	// With one pick per offer the first click decides at once; with two, the second mark does. The
	// marks are emptied as they are handed over, since closing after the last offer doesn't clear
	// them.
	if (std::ssize(_selectedSet) < _selectCount)
		ShowMarks();
	else
		SelectSkill(std::exchange(_selectedSet, {}));
}

void SkillSelectionPresenter::SelectSkill(const std::set<int> &places) {
	for (const int place : places)
		Skills().SelectSkillList(_selectableSkills.at(static_cast<size_t>(place)).Id, BattleWindow::Player().InsID);
	// Has to stand between the picks and SelectComplete: the report counts these picks, and it
	// lists the offer that SelectComplete replaces or empties.
	TASkill(places);
	SelectComplete();
}

// Takes the whole offer whatever _selectCount says, and sends no report.
void SkillSelectionPresenter::SelectAll() {
	if (_selectableSkills.empty())
		return;
	for (const SelectableSkill &skill : _selectableSkills)
		Skills().SelectSkillList(skill.Id, BattleWindow::Player().InsID);
	SelectComplete();
}

void SkillSelectionPresenter::SelectComplete() {
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ClickTheButton);
	// Opened for 2, the first pick leaves 1 and brings another offer; the second leaves 0 and
	// closes.
	if (--_upgrade <= 0) {
		_selectableSkills.clear();
		return Close();
	}
	_lastPick = Now();
	RefreshSkills();
	StartWhileOpen(PlayListTransition(false).With(Battle().CancelTokens.Get()));
}

void SkillSelectionPresenter::TASkill(const std::set<int> &places) const {
	const TwoCamps &camps = TwoCamps::Of(Battle());
	TAParams::CaptainLevelUp report{.battle_mode = static_cast<int>(Battle().BattleData.BattleType),
									.captain_up_price = Skills().UpgradePrice,
									.round_num = Battle().GetSystem<TurnSystem>().CurrentTurnIndex + 1,
									.ai_captain_up_skill_list = PicksOf(camps.TopPlayerDataInsID),
									.captain_up_skill_list = PicksOf(camps.BottomPlayerDataInsID)};
	// Goes through the whole offer as pairs of id and 0 or 1: of 7, 8 and 9 with the middle one
	// taken, it sends 7, 0, 8, 1, 9, 0.
	for (int place = 0; const SelectableSkill &skill : _selectableSkills)
		report.captain_up_skill.insert(report.captain_up_skill.end(), {skill.Id, places.contains(place++)});
	TASDK::Track(TAEvents::CaptainLevelUp, report, true);
}

// Who has let the time run out once isn't hurried at the next offer.
void SkillSelectionPresenter::OnUpdate(float seconds) {
	if (!HasCountdown() || !_isCounting || Battle().IsFinished())
		return;
	_countDownTimer += seconds;
	const float left = std::max(static_cast<float>(_countdown) - _countDownTimer, 0.0f);
	// Rounded up, so 0.8 seconds still show as 1 and 0 appears only when the time is up.
	SetText("countdown_text", std::to_string(static_cast<int>(std::ceil(left))));
	if (left > 0)
		return;
	AutoSelect();
	// Must come after AutoSelect, because the RefreshSkills within it sets the flag for the next
	// offer.
	_isCounting = false;
}

// What is marked stays, and the best fill up the rest.
void SkillSelectionPresenter::AutoSelect() {
	if (_selectableSkills.empty())
		return;
	// With two to take, place 2 marked and 0 and 1 chosen, places 0 and 2 are picked. A choice
	// that is already marked adds nothing.
	for (const int place : Skills().AutoChoice(_selectableSkills, _selectCount))
		if (std::ssize(_selectedSet) < _selectCount)
			_selectedSet.insert(place);
	SelectSkill(std::exchange(_selectedSet, {}));
}

// Extras

void SkillSelectionPresenter::ClickSelectAll(bool isCounted) {
	if (HasJustPicked())
		return;
	// Uncounted, it takes everything at once and leaves ResidueGetAllTimes as it is.
	if (!isCounted)
		SelectAll();
	else if (Skills().ResidueGetAllTimes > 0)
		Ask(Extra::GetAll);
}

void SkillSelectionPresenter::ClickRefresh() {
	if (!HasJustPicked() && Skills().ResidueRefreshTimes > 0)
		Ask(Extra::Refresh);
}

void SkillSelectionPresenter::Ask(Extra extra) {
	if (!XCommonTools::CheckCombatAd())
		return Grant(extra);
	// Kept because the reward callback doesn't say which extra it is for; it hands this one to
	// Grant.
	_adType = extra;
	ADTool::CheckOrShowAdConfirmDialog(Tr(extra == Extra::GetAll ? "AD_WATCH_GetAll" : "AD_WATCH_Refresh"), *this);
}

// The allowance is lowered here and not in Ask, so an advert that brings no reward costs nothing.
void SkillSelectionPresenter::Grant(Extra extra) {
	if (_selectableSkills.empty()) // the last pick was made during the advert
		return;
	if (extra == Extra::GetAll) {
		--Skills().ResidueGetAllTimes;
		SelectAll();
	} else if (extra == Extra::Refresh) {
		--Skills().ResidueRefreshTimes;
		RefreshSkills();
		StartWhileOpen(PlayListTransition(false).With(Battle().CancelTokens.Get()));
	}
}

// Before the first pick there is nothing to wait for. Only the extras ask this; ordinary clicks
// aren't held up.
bool SkillSelectionPresenter::HasJustPicked() const {
	return _lastPick && Now() - *_lastPick < SelectInterval;
}

// A time of 0, or of 99 and more, switches the countdown off.
bool SkillSelectionPresenter::HasCountdown() const {
	return _countdown >= 1 && _countdown <= LongestCountdown;
}

// The place must be that of an existing row, as the result of FindRow is used without a test.
Pane SkillSelectionPresenter::Cell(int place) const {
	return *Child<engine::ui::List>("list_skill").FindRow(place);
}

// For a list of 11, 12, 13 and a choice of 12 this is place 1. A choice that isn't listed gives 0,
// and a place past the last cell is drawn back to it.
int SkillSelectionPresenter::GuidePlace() const {
	const std::vector<int> ids = GlobalInts(GlobalConfig::Q3GuideSkillList);
	const auto found = std::ranges::find(ids, GlobalInt(GlobalConfig::Q3GuideSkillChose));
	return found == ids.end() ? 0 : std::min(static_cast<int>(found - ids.begin()), DOvidConfig::RandomItemNum - 1);
}

}
