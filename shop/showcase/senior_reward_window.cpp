/*
 * Plays a queue of rewards one by one, driven by a state. OnUpdate starts ShowNext when the state
 * is Empty and something waits; ShowNext goes through Arriving to Closable, and a tap then leads
 * back to Empty. The window closes on that tap only if the queue has run dry.
 */
#include "shop/showcase/senior_reward_window.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "heroes/display/hero_figure.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/reward_tools.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

// The hero cheers after 400 ms, and the remaining 600 make up the full second before a tap counts.
constexpr int CheerMilliseconds = 400, LeastMilliseconds = 1000;

}

void SeniorRewardPresenter::OnCreated() {
	CommonTools::CreatEffect(Child<Graph>("image_light"), "prize-glitter", 0, true);
	CommonTools::CreatEffect(Child<Graph>("graph_confetti"), "confetti", 0, true);
	OnClick("action", [this] { OnTap(); });
}

// Asked every frame, since a reward may also come while the window is closing.
void SeniorRewardPresenter::OnUpdate(float) {
	if (_state == State::Empty && !_seniorItems.empty())
		StartWhileOpen(ShowNext());
}

// On unscaled time: it must become closable in a paused battle, too.
engine::Task<> SeniorRewardPresenter::ShowNext() {
	// Set before the first wait, so that OnUpdate doesn't start another reward on the next frame.
	_state = State::Arriving;
	SetView(_seniorItems.front());
	_seniorItems.pop_front();
	SetVisible("close_info", false);
	Transition("action/arrive").Play();
	CommonTools::ReplayEffect(Child<Graph>("graph_confetti"));
	SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::BattleSummon);
	co_await engine::Milliseconds(CheerMilliseconds, engine::TimeKind::Unscaled);
	HeroTool::PlayOnce(Child<Graph>("graph_hero"), "win");
	co_await engine::Milliseconds(LeastMilliseconds - CheerMilliseconds, engine::TimeKind::Unscaled);
	SetVisible("close_info", true);
	_state = State::Closable;
}

void SeniorRewardPresenter::SetView(int rewardId) {
	const RewardShow reward = RewardTools::GetRewardShowById(rewardId, 1);
	const HeroCfg *hero = VadoZavu::TableMgr().GetTable<HeroCfg>().Find(rewardId);
	// The pages count from 0 and the quality from 1. Quality 4 gives page 3 and background 2,
	// while 1 and 2 share background 0. The clamp keeps other values within these pages and the
	// four name texts.
	const int quality = std::clamp(reward.Quality, 1, 4);
	const Pane stage = Inside("action");
	stage.SetPage("info_type", hero != nullptr);
	stage.SetPage("bg_color", std::max(quality - 2, 0));
	stage.SetPage("quality", quality - 1);
	stage.SetPage("s", reward.Rarity == ShiningRarity);
	SetText("text_skill", hero ? Tr(hero->HeroName) : reward.Name);
	SetText("text_des", hero ? Tr(hero->HeroDes) : reward.Desc);
	SetText("text_name", Tr(fmt::format("Q3_HeroQuality_Tip{}", quality)));
	HeroTool::ShowHero(Child<Graph>("graph_hero"), hero);
	if (!hero)
		SetIcon("loader_item", reward.Icon);
}

void SeniorRewardPresenter::OnTap() {
	if (_state != State::Closable)
		return;
	// With more in the queue the window stays open, and the next OnUpdate brings the following
	// reward.
	_state = State::Empty;
	if (_seniorItems.empty())
		Close();
}

}
