/*
 * Flies the icons of gained items across a sheet above the other windows to the place where each
 * item is counted. ResAnimNew opens the sheet if need be and hands the flight to ShowAnim, which
 * settles the target and starts Fly. That coroutine takes icons from a pool, optionally bursts
 * them out, launches them one after another, and gives them back before it runs the callback.
 * Flights without a counter in sight share one warehouse picture, whose countdown runs in
 * OnUpdate. RewardsSeen lets other flows wait until this sheet and the reward windows are done.
 */
#include "ui/common/rewards/reward_anim_window.h"

#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/systems/ui_system.h"
#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "hub/city/city_presenter.h"
#include "modes/arena/q3_rank_trophy_anim_window.h"
#include "player/data_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "player/tools/world_tools.h"
#include "shop/showcase/senior_reward_window.h"
#include "ui/common/loading/loading_window.h"
#include "ui/common/rewards/burst.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/switch_scene_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using engine::TimeKind;
using engine::Vec2;
using engine::ui::Element;
using engine::ui::Graph;

namespace Main {
namespace {

namespace Anim = GameConfig::AddResAnim;
using namespace Burst;

template <class... Windows> bool IsAnyOnScreen() {
	return (VadoZavu::UIMgr().IsOnScreen<Windows>() || ...);
}

constexpr int MostIcons = 10;
constexpr float UsualStartScale = 2;
constexpr float SettleSeconds = 0.5f;
constexpr float WarehouseStaySeconds = 2;

engine::Milliseconds RealMilliseconds(double duration) {
	return engine::Milliseconds(duration, TimeKind::Unscaled);
}

bool IsExperience(int id) {
	return id == GlobalInt(GameConfig::GlobalConfig::PlayerExp);
}

// The counters along the top are in the same place on every screen of the hub; the bag's button may be covered.
std::optional<Vec2> FindInCity(int id) {
	// Gets its places from the city window, so without one there is no counter at all. The bag
	// counts only while the city view stands alone; otherwise the empty answer sends the icon to
	// the warehouse.
	const UIManager &windows = VadoZavu::UIMgr();
	const auto *city = windows.GetWindow<CityPresenter>();
	if (!city)
		return std::nullopt;
	if (id == GameConfig::Gold)
		return MiddleOf(city->Child("ResBar/Btn_Coin/icon"));
	if (id == GameConfig::Diamond)
		return MiddleOf(city->Child("ResBar/Btn_Diamord/icon"));
	if (IsExperience(id))
		return MiddleOf(city->Child("Btn_Level/n9"));
	if (windows.IsOnlyCityView())
		return city->GetBtnFlyPos("Bag");
	return std::nullopt;
}

// Where the player sees this item counted; nothing when that isn't on the screen.
std::optional<Vec2> FindCounter(const AnimStruct &flight) {
	switch (flight.Id) {
		case GameConfig::SevenDayActivity:
		case GameConfig::CarnivalItems:
		case GameConfig::RichActivity:
		case GameConfig::RichDice:
		// An end of (0, 0) counts as not given, so such a flight goes to the warehouse instead.
		case GameConfig::ActivityExp: return flight.EndPos == Vec2{0, 0} ? std::nullopt : std::optional(flight.EndPos);
		case GameConfig::CombatCoin:
			if (const DOvid::GameManager *game = DOvid::GameManager::Ins())
				return game->Battle().GetSystem<DOvid::UISystem>().GetCoinPos();
			return Vec2{0, 0};
		default: return FindInCity(flight.Id);
	}
}

}

// The pool only lends the icons: a returned one is hidden and stays a child of "icons", ready for
// the next flight. IsIdle relies on this, as it takes a visible child for one in flight.
RewardAnimPresenter::RewardAnimPresenter()
	: Window("RewardAnimWin", UILayer::RewardWin, CacheTime::Max, WindowRole::FloatsAboveAll),
	  _pool("RewardAnimPool", {.create = [this] { return MakeIcon(); },
							   .release = [](Icon *&icon) { icon->SetVisible(false); },
							   .destroy = [](Icon *&icon) { icon->Destroy(); }}) {}

void RewardAnimPresenter::OnCreated() {
	CommonTools::CreatEffect(Child<Graph>("clickEffect"), CommonTools::EffectPath("City/CityClick"));
	CommonTools::CreatEffect(Child<Graph>("landEffect"), "reward-lands", 0, true);
}

// The ripple only reads the pointer and consumes nothing. The same call counts down the
// warehouse's stay.
void RewardAnimPresenter::OnUpdate(float seconds) {
	if (const engine::Input &input = Content().GetRoot().GetEngine().input; input.WentDown())
		PlayAt("clickEffect", input.Pointer());
	UpdateWarehouse(seconds);
}

void RewardAnimPresenter::PlayAt(std::string_view graph, Vec2 place) {
	PutMiddle(Child(graph), place);
	CommonTools::ReplayEffect(Child<Graph>(graph));
}

// Flights

void RewardAnimPresenter::ShowAnim(const AnimStruct &animData) {
	// A copy, because the end is replaced by the place found here. It is settled once, before the
	// icons start, and isn't looked up again while they fly.
	AnimStruct flight = animData;
	const std::optional<Vec2> counter = FindCounter(flight);
	flight.EndPos = counter ? *counter : OfferWarehouse();
	Start(Fly(std::move(flight)));
}

// Takes the flight by value, since the coroutine goes on long after ShowAnim has returned. The
// waits run on unscaled time, like the tweens, so that a pause or slow motion can't pull the two
// apart.
engine::Task<> RewardAnimPresenter::Fly(AnimStruct flight) {
	std::vector<Flyer> flyers;
	if (flight.IsUpSpring) {
		flyers = co_await ShowExplode(flight);
		co_await RealMilliseconds(Anim::Delay);
	} else {
		flyers.push_back({&TakeIcon(flight), flight.StartPos});
	}
	for (const Flyer &flyer : flyers) {
		Launch(flyer, flight);
		co_await RealMilliseconds(Anim::FlayInterval);
	}
	// FlyTime is in seconds and the wait in milliseconds. The wait starts one interval after the
	// last launch, so the last icon has had its whole flight before the icons are recycled and the
	// callback runs.
	co_await RealMilliseconds(Anim::FlyTime * 1000);
	for (const Flyer &flyer : flyers)
		_pool.Recycle(flyer.icon);
	if (flight.callback)
		flight.callback();
}

// Adds one icon a frame, so the burst spreads over several frames. A Num of 25 asks for ten places
// and a Num of 3 for three. Each icon's resting place goes into its flyer, as Launch measures the
// way from there.
engine::Task<std::vector<RewardAnimPresenter::Flyer>> RewardAnimPresenter::ShowExplode(AnimStruct flight) {
	engine::Random &random = Content().GetRoot().GetEngine().visualRandom;
	const std::vector<Vec2> ring = GetRadiusPos(flight.StartPos, std::min(flight.Num, MostIcons), random);
	std::vector<Flyer> flyers;
	for (const Vec2 rest : ring) {
		flyers.push_back({&TakeIcon(flight), rest});
		Hop(*flyers.back().icon, flight.StartPos, rest, SettleSeconds);
		co_await engine::NextFrame();
	}
	co_return flyers;
}

// Everything that an earlier flight has changed must be set again here, since the icon may be a
// used one. An item without a table row flies with an empty picture, so the timing and the
// callback stay the same.
RewardAnimPresenter::Icon &RewardAnimPresenter::TakeIcon(const AnimStruct &flight) {
	const auto *item = VadoZavu::TableMgr().GetTableData<ItemsCfg>(flight.Id);
	Icon &icon = *_pool.GetObject();
	icon.SetUrl(item ? item->Icon : "");
	icon.SetScale(flight.ScaleValue > 0 ? flight.ScaleValue : UsualStartScale);
	// A used icon still carries the offset of its last flight, which would shift its new start.
	icon.motion = {};
	icon.SetVisible(true);
	PutMiddle(icon, flight.StartPos);
	return icon;
}

// Called by the pool when it needs another icon. The content owns the new one, and the pool keeps
// a bare pointer.
RewardAnimPresenter::Icon *RewardAnimPresenter::MakeIcon() {
	Icon &icon = Inside("icons").Content().Add(std::make_unique<Icon>(Content().GetRoot()));
	icon.SetSize(Vec2(Anim::IconSize.width, Anim::IconSize.height));
	return &icon;
}

// The way is laid on top of the icon's own place, so that one which is still drifting leaves in a curve.
void RewardAnimPresenter::Launch(const Flyer &flyer, const AnimStruct &flight) {
	Icon &icon = *flyer.icon;
	// The share runs from 0 to 1. From (100, 100) to (300, 500) the way is (200, 400), so a share
	// of 0.5 gives an offset of (100, 200), and a start scale of 2 has shrunk to 1.5. The ease
	// makes the icon leave slowly and arrive fast.
	const auto advance = [&icon, way = flight.EndPos - flyer.from, startScale = icon.scale.x](float share) {
		icon.motion.offset = way * share;
		icon.SetScale(std::lerp(startScale, 1.0f, share));
	};
	engine::Tweens &tweens = icon.GetRoot().GetEngine().tweens;
	tweens.Run(icon, Anim::FlyTime, advance, {.ease = engine::EaseType::QuartIn, .time = TimeKind::Unscaled})
		.OnDone([this, &icon, id = flight.Id, end = flight.EndPos] { Land(icon, id, end); });
}

// Hides the icon at once, though Fly recycles it only after its last wait. IsIdle can therefore be
// true shortly before the flight's callback runs.
void RewardAnimPresenter::Land(Icon &icon, int id, Vec2 place) {
	icon.SetVisible(false);
	PlayAt("landEffect", place);
	// The warehouse gulps for whatever lands within its area, so no flag has to travel with the
	// flight.
	if (Child("warehouse").RootArea().Contains(place))
		Transition("gulp").Play();
	using SystemDefine::SoundNameDefine;
	SoundManager::Ins().PlayBeside(IsExperience(id) ? SoundNameDefine::ExpAdd : SoundNameDefine::GetCoins);
}

// The warehouse

Vec2 RewardAnimPresenter::OfferWarehouse() {
	// Only a warehouse that isn't staying has to come in. It may be on its way out at this moment,
	// so "go" is rewound first; otherwise its end would hide the picture again.
	if (!_warehouseSeconds) {
		Transition("go").Rewind();
		SetVisible("img_warehouse", true);
		Transition("come").Play();
	}
	// Each new flight starts the two seconds afresh: an offer after 1.5 seconds keeps the
	// warehouse for 3.5 in all.
	_warehouseSeconds = WarehouseStaySeconds;
	return MiddleOf(Child("warehouse"));
}

void RewardAnimPresenter::UpdateWarehouse(float seconds) {
	// The subtraction is part of the test and runs only while a stay is counted.
	if (!_warehouseSeconds || (*_warehouseSeconds -= seconds) >= 0)
		return;
	// Cleared before the picture has left, so that an offer during "go" brings it back in. The
	// picture stays visible until "go" ends, and IsIdle is false until then.
	_warehouseSeconds.reset();
	Transition("go").Play([this] { SetVisible("img_warehouse", false); });
}

bool RewardAnimPresenter::IsIdle() const {
	return std::ranges::none_of(Inside("icons").Content().Children(), &Element::IsVisible) &&
		   !Child("img_warehouse").IsVisible();
}

void UIRewardUtility::ResAnimNew(const AnimStruct &animData) {
	UIManager &windows = VadoZavu::UIMgr();
	auto *sheet = windows.GetWindow<RewardAnimPresenter>();
	(sheet ? *sheet : windows.ShowWindow<RewardAnimPresenter>()).ShowAnim(animData);
}

engine::Task<> UIRewardUtility::RewardsSeen() {
	co_await engine::NextFrame(); // most features show a reward only after they have given it
	// All conditions must hold at the same moment. A scene without the sheet counts as idle, since
	// nothing can fly there.
	co_await engine::Until([] {
		const auto *sheet = VadoZavu::UIMgr().GetWindow<RewardAnimPresenter>();
		return CommonTools::GetCurScene() == CommonDefine::ESceneType::City && (!sheet || sheet->IsIdle()) &&
			   !IsAnyOnScreen<RewardPopPresenter, SeniorRewardPresenter, Q3RankTrophyAnimPresenter,
							  SwitchScenePresenter, LoadingPresenter>();
	});
}

}
