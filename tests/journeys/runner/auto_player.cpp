/*
 * Plays battles by tapping interface elements as a person would, and turns the script words pick,
 * autoplay and win into such play. AutoPlayer::Step is called between frames and does little per
 * call: it gives way to the tutorial, then answers an open window, then collects, then aims. It
 * reads the carried balls, the offer and the open page afresh each time, so a job of several
 * touches goes on from what the screen shows; only the settings, the random source, the tally and
 * the time to wait are kept between calls.
 */
#include "tests/journeys/runner/auto_player.h"

#include "battle/choices/ball_fusion.h"
#include "battle/choices/item_offer.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/map_system.h"
#include "battle/systems/selected_system.h"
#include "battle/windows/x_fusion_ball_window.h"
#include "battle/windows/x_tip_window.h"
#include "battle/windows/x_upgrade_attr_window.h"
#include "battle/windows/x_upgrade_select_window.h"
#include "data/records/progress/level_data.h"
#include "data/tables/hub_enums.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/world/node.h"
#include "hub/guide/guide_manager.h"
#include "hub/settlement/settlement_window.h"
#include "player/items/sim_data_manager.h"
#include "tests/journeys/runner/ball_plan.h"
#include "tests/journeys/runner/battle_steps.h"
#include "tests/journeys/runner/numbers.h"
#include "ui/ui_manager.h"

#include <fmt/ranges.h>

using namespace DOvid;

namespace journeys {
namespace {

constexpr double SecondsBetweenTouches = 0.5;
constexpr float WidestAim = 70; // degrees

// Those that take touches: beneath its lid a window has yet to be read.
template <class Window> Window *Shown() {
	Window *window = JXLite::VadoZavu::UIMgr().GetWindow<Window>();
	if (!window || !window->GetIsLoadDone())
		return nullptr;
	// A window without a lid counts as readable; one with a lid does once the lid's alpha has come
	// down to 0.
	const engine::ui::Element *lid = window->Content().FindChild("lid");
	return lid && lid->motion.alpha > 0 ? nullptr : window;
}

void Tap(Player &player, const std::string &path) {
	const Vec2 point = player.Find(path).RootArea().Center();
	player.Press(point);
	player.Release(point);
}

void TapCard(Player &player, std::ptrdiff_t place) {
	Tap(player, fmt::format("X_UpgradeSelectWin/list_select_item/{}", place));
}

SelectedSystem &Carried(Player &player) {
	return BattleOf(player).GetSystem<SelectedSystem>();
}

// The slots stand in the order of the candidates. Each call puts right the first slot whose
// selection is wrong, and presses merge only when none is. With candidates 7, 4, 9, a recipe of 4
// and 9 and slot 0 selected, successive calls tap slot 0, slot 1, slot 2 and then the button.
void Fuse(Player &player, const Recipe &recipe) {
	const std::vector<int> candidates = BallFusion(Carried(player)).GetMergeCandidates();
	for (size_t place = 0; place < candidates.size(); ++place) {
		const std::string slot = fmt::format("X_FusionBallWin/Action_Merge/ball_{}", place);
		const bool isChosen = player.Find(slot + "/text_selected").IsShown();
		if (isChosen != (candidates[place] == recipe.first || candidates[place] == recipe.second))
			return Tap(player, slot);
	}
	Tap(player, "X_FusionBallWin/Action_Merge/btn_merge");
}

bool CanBuyNewOffer(Player &player) {
	// Shown is used without a null check, so this may be called only while the choice of cards is
	// open.
	const std::string &state = Shown<XUpgradeSelectPresenter>()->Controller("Button_Refresh/state").PageName();
	return player.Find("X_UpgradeSelectWin/Button_Refresh").IsShown() && (state == "free" || state == "affordable");
}

// Where to aim: at the monster, or at its flank as a wall mirrors it; the nearer one, if a ball fits between.
Vec2 WayTo(const MonsterEntity &monster) {
	const Vec2 place = monster.HitPoint();
	if (monster.GetAttValue(AttrType::FrontShieldHp) == 0)
		return place;
	const MapSystem &map = monster.Battle.GetSystem<MapSystem>();
	const float wall = (place.x < 0 ? map.LeftWall : map.RightWall)->WorldPosition().x;
	// The root of the cell count takes the shape for a square: 4 cells are 2 wide, so half of that
	// is 1 cell.
	const float halfWidth = map.Tilemap().cellSize.x * std::sqrt(static_cast<float>(monster.Shape.size())) / 2;
	const bool hasRoom = std::abs(wall - place.x) > 2 * halfWidth;
	const float mirror = hasRoom ? wall : -wall;
	// Mirrors the flank that faces the wall. With walls at 5 and -5, half a width of 0.5 and the
	// monster at 2, there is room and the aim is 10 - 2.5 = 7.5; at 4.5 there is none, so the far
	// wall gives -10 - 4 = -14. This takes the walls to stand evenly around 0.
	return {2 * mirror - (place.x + std::copysign(halfWidth, mirror)), place.y};
}

// A step on the field waits until the windows over it are answered.
bool StandsAside(Player &player, int guideId) {
	const auto *row = JXLite::VadoZavu::TableMgr().GetTable<Main::GuideConfigCfg>().Find(guideId);
	const engine::ui::Element *step = player.TryFind("GuideWin/step");
	return row && Main::GuideType{row->Type} == Main::GuideType::Map && !(step && step->IsShown());
}

// Goes past a boost to the offer, and waits until its cards lie still.
const std::vector<int> &ReachOffer(Player &player) {
	constexpr int mostFrames = 180;
	// The frame is advanced in the loop's head, so continue lets one pass too; 180 frames are 3
	// seconds at 60 a second.
	for (int frame = 0; frame < mostFrames; ++frame, player.Frame()) {
		if (player.Engine().ui.GetQuickTaps().AreGoingOn())
			continue;
		if (const auto *window = Shown<XUpgradeSelectPresenter>())
			return window->Offered();
		if (Shown<XUpgradeAttrPresenter>())
			Tap(player, "X_UpgradeAttrWin/btn_next");
	}
	throw Surprise("nothing is offered");
}

void PickStep(Player &player, const engine::TextLine &line) {
	const std::vector<int> &offer = ReachOffer(player);
	if (line.Word(1) == "none") {
		JXLite::VadoZavu::UIMgr().HideWindow<XUpgradeSelectPresenter>();
		return player.Wait(0.5);
	}
	// An item that isn't offered gives the offer's size as its place and is caught by the check
	// below, like a number past the end. Places count from 0.
	const auto place =
		line.Word(1) == "item" ? std::ranges::find(offer, NumberAt(line, 2)) - offer.begin() : NumberAt(line, 1);
	if (place >= std::ssize(offer))
		throw Surprise(fmt::format("the offer is {}", fmt::join(offer, ", ")));
	TapCard(player, place);
	player.Wait(0.1);
}

void AutoplayStep(Player &player, const engine::TextLine &line) {
	// The old keeper goes first, so off needs nothing more, and an unknown option leaves no keeper
	// running.
	player.afterFrame = nullptr;
	if (line.Word(1) == "off")
		return;
	AutoPlayer::Settings settings{.seed = player.seed};
	for (const auto &[name, value] : line.values) {
		if (name == "prefer")
			settings.preferredBall = std::stoi(value);
		else if (name == "guide" && value == "follow")
			settings.followsGuide = true;
		else if (name == "aim" && (value == "never" || value == "random"))
			settings.aiming = value == "never" ? AutoPlayer::Aiming::Never : AutoPlayer::Aiming::Random;
		else
			throw Surprise(fmt::format("autoplay knows no {}={}", name, value));
	}
	// The keeper lives inside the function, so its wait and tally last from frame to frame;
	// mutable lets Step change it.
	player.afterFrame = [&player, keeper = AutoPlayer(settings)]() mutable { keeper.Step(player); };
}

// Level after level, each entered only when the one before has opened it.
void WinStep(Player &player, const engine::TextLine &line) {
	constexpr int mostFrames = 10 * 60 * 60;
	for (int level = NumberAt(line, 1); level <= NumberAt(line, 2); ++level) {
		if (const int open = Main::SimDataManager::Ins().LevelDB().CurrentLevel; open != level)
			throw Surprise(fmt::format("the campaign stands at level {}, not {}", open, level));
		EnterBattle(player, level);
		SetAttributes(FighterOf(player, "hero"), line);
		// A new keeper for each level starts from the same seed, with an empty tally and no wait.
		AutoPlayer keeper({.seed = player.seed});
		for (int frame = 0; frame < mostFrames && !Shown<Main::SettlementPresenter>(); ++frame) {
			player.Frame();
			keeper.Step(player);
		}
		// Running out of the 36000 frames, ten minutes at 60 a second, ends up here too, since the
		// state isn't Win then.
		if (const MainBattle &battle = BattleOf(player); battle.GetBattleState() != EBattleState::Win)
			throw Surprise(fmt::format("level {} isn't won, in wave {}", level, battle.GetCurrTurnNum()));
		player.Wait(1);
		Tap(player, "X_SettlementWin/btn_exit");
		player.Wait(3);
	}
}

}

void AutoPlayer::Step(Player &player) {
	// Unscaled time goes on while the battle is paused, so windows that hold it are still
	// answered.
	_secondsToWait -= player.Engine().clock.UnscaledDelta();
	// The checks go from scene to manager to battle, as each is needed to ask the next.
	if (_secondsToWait > 0 || !player.HasScene() || !GameManager::Ins() || !BattleOf(player).InBattle())
		return;
	_secondsToWait = SecondsBetweenTouches;
	if (const int guideId = Main::GuideManager::Ins().CurGuideId; guideId != 0 && !StandsAside(player, guideId)) {
		const engine::ui::Element *hole = player.TryFind("GuideWin/action_btn");
		if (_settings.followsGuide && hole && hole->IsShown())
			Tap(player, "GuideWin/action_btn");
		return;
	}
	const bool isHeld = GameManager::Ins()->GetCurTimeSpeedState() == TimeSpeedState::Pause;
	if (isHeld && player.Engine().ui.GetQuickTaps().AreGoingOn()) {
		_secondsToWait = 0; // there is something to read first
		return;
	}
	if (AnswerWindows(player) || isHeld)
		return;
	if (!Collect(player))
		TakeAim(player);
}

bool AutoPlayer::AnswerWindows(Player &player) {
	if (Shown<XTipPresenter>())
		Tap(player, "X_TipWin/btn_sure");
	else if (Shown<XUpgradeAttrPresenter>())
		Tap(player, "X_UpgradeAttrWin/btn_next");
	else if (Shown<XUpgradeSelectPresenter>())
		Pick(player);
	else if (Shown<XFusionBallPresenter>())
		SpendFlame(player);
	else
		return false;
	return true;
}

void AutoPlayer::Pick(Player &player) {
	const std::vector<int> &offer = Shown<XUpgradeSelectPresenter>()->Offered();
	const ItemOffer rules(Carried(player));
	const std::vector<int> balls = rules.GetBallRandomPool();
	const bool lacksPair = Carried(player).SelectedBalls.size() < 2;
	const BallPlan plan(_settings.goal, Carried(player));
	const auto liking = [&](int id) {
		const bool isCarried = rules.CheckHasEquipContainLv(id) > 0;
		const bool servesPair = std::ranges::count(balls, id) > 0 && (isCarried || lacksPair);
		// Tuples compare from the left, so an earlier point outweighs all later ones. Without a
		// goal and with one ball carried, a second ball from the pool scores (0, 1, 0, 1, 0) and
		// beats a carried item outside the pool, (0, 1, 0, 0, 1); once two are carried, a new ball
		// drops to (0, 1, 0, 0, 0) and loses. On a tie the first card wins.
		return std::tuple(plan.Needs(id), !plan.IsHinderedBy(id), id == _settings.preferredBall, servesPair, isCarried);
	};
	_tally.offered.insert(offer.begin(), offer.end());
	const auto best = std::ranges::max_element(offer, {}, liking);
	// A new offer is bought only if the pool still holds something the plan needs and the best
	// card isn't needed. It doesn't count as a pick.
	if (!plan.Needs(*best) && std::ranges::any_of(balls, [&](int id) { return plan.Needs(id); }) &&
		CanBuyNewOffer(player))
		return Tap(player, "X_UpgradeSelectWin/Button_Refresh");
	TapCard(player, best - offer.begin());
	++_tally.picks;
}

// One touch at a time, by the page that is open.
void AutoPlayer::SpendFlame(Player &player) {
	const std::string window = "X_FusionBallWin/";
	const std::string &page = Shown<XFusionBallPresenter>()->Controller("state").PageName();
	const BallFusion rules(Carried(player));
	std::vector<Recipe> merges = rules.GetMerges();
	const BallPlan plan(_settings.goal, Carried(player));
	// Filtering before the pages are told apart keeps them agreed: the main page opens the merge
	// only if a recipe is left, and the fusing page then takes the first of the same list.
	std::erase_if(merges, [&](const Recipe &recipe) { return plan.IsHinderedBy(recipe.result); });
	if (page == "growing") {
		Tap(player, window + "Action_Evolution/list/0");
	} else if (page == "fusing") {
		Fuse(player, merges.front());
	} else if (page == "grown") {
		Tap(player, window + "Action_Evolution_Success/btn_sure");
		++_tally.grown;
	} else if (page == "fused") {
		Tap(player, window + "Action_Merge_Success/btn_sure");
		++_tally.fused;
	} else if (page == "shared") {
		Tap(player, window + "Action_Split_Success/btn_sure");
		++_tally.shared;
	} else if (!rules.GetEvolutions().empty()) {
		Tap(player, window + "btn_evolution");
	} else if (!merges.empty()) {
		Tap(player, window + "Action_Main/btn_merge");
	} else {
		Tap(player, window + (rules.GetSplitNum(false) > 0 ? "btn_split" : "btn_coin"));
	}
}

void AutoPlayer::TakeAim(Player &player) {
	if (_settings.aiming == Aiming::Never)
		return;
	if (_settings.aiming == Aiming::Random)
		return Aim(player, _chance.Real(-WidestAim, WidestAim));
	// The dead are passed over, and among equals in height the first found stays. With none alive
	// the aim isn't touched.
	MonsterEntity *lowest = nullptr;
	for (MonsterEntity *monster : BattleOf(player).Entities().Monsters())
		if (!monster->IsDead() && (!lowest || monster->Position().y < lowest->Position().y))
			lowest = monster;
	if (lowest)
		AimAt(player, WayTo(*lowest));
}

void AddChoiceSteps(Steps &steps) {
	steps["pick"] = PickStep;
	steps["autoplay"] = AutoplayStep;
	steps["win"] = WinStep;
}

}
