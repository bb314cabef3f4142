/*
 * Plays the opening of a chest as a chain of coroutines. SetRewards lays out transparent cards and
 * starts Present, which awaits OpenChest, then flies out and lights up one card after another. The
 * visibility of "text_exit" is also the state that permits closing, so it appears only once
 * Present is through. OpenChest looks for the figure in "graph_pet", which is why SetBox has to
 * come first.
 */
#include "heroes/bag/box_reward_window.h"

#include "data/tables/shared_rows.h"
#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "engine/world/figure.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "shop/boxes/prize_cell.h"
#include "shop/boxes/shop_pop_item.h"
#include "shop/showcase/show_senior_reward_tool.h"
#include "ui/guide_hooks.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

constexpr int LidMilliseconds = 400, FlightMilliseconds = 300;

}

BoxRewardPresenter::BoxRewardPresenter() : Window("BoxRewardWin", UILayer::PopWin) {
	Offer("GetSuperBoxExitGuide", FindHook(*this, "loader_bg"));
	Offer("SuperBoxExitClickGuide", [](const Args &) { return std::any(); }); // the tutorial's tap is any tap
}

void BoxRewardPresenter::OnCreated() {
	CommonTools::CreatEffect(Child<Graph>("graph_eft"), CommonTools::EffectPath("City/effect_ui_chouka"));
	Child("loader_bg").onPress.Set([this] {
		// A press during the show does nothing, because the text is still hidden.
		if (Child("text_exit").IsVisible())
			Close();
	});
}

void BoxRewardPresenter::OnOpened(const Args &args) {
	if (args.Count() == 0) {
		JXLiteLog::LogError("宝箱奖励id为空");
		return Close();
	}
	SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::openbox);
}

void BoxRewardPresenter::OnClosed() {
	// The next opening then starts without the old chest, and a press can't close it before its
	// show has run.
	Child<Graph>("graph_pet").ClearContent();
	SetVisible("text_exit", false);
}

void BoxRewardPresenter::SetBox(std::string_view location) {
	Child<Graph>("graph_pet").SetContent(Content().GetRoot().GetEngine().templates.Instantiate(location));
}

void BoxRewardPresenter::SetRewards(int gold, const std::vector<RewardShow> &rewards) {
	// An earlier OpenChest may have left the effect visible; it belongs to the open lid.
	SetVisible("graph_eft", false);
	SetVisible("text_exit", false);
	SetText("text_title", Tr("Q3RankBoxTip10", gold));
	SetVisible("gold", true);
	std::vector<ShopPopItem> cards;
	for (const RewardShow &reward : rewards)
		cards.push_back(GetShopPopItem(reward.Id, reward.Number));
	// The lambda copies the cards before they are moved into Present below. Each cell starts at
	// alpha 0, and FlyOut makes it visible.
	FillList("reward_list", cards.size(), [=](int i, Pane cell) {
		PrizeCell::Fill(cell, cards[i]);
		cell.Content().alpha = 0;
	});
	StartWhileOpen(Present(std::move(cards)));
}

// Takes the vector by value, so it lives in the coroutine's frame; a reference would dangle once
// SetRewards returns.
engine::Task<> BoxRewardPresenter::Present(std::vector<ShopPopItem> cards) {
	co_await OpenChest();
	for (int i = 0; i < std::ssize(cards); ++i) {
		// A missing row ends the loop, yet "text_exit" is still shown, so the window can be
		// closed.
		const engine::Ref<engine::ui::Component> cell = Child<engine::ui::List>("reward_list").FindRow(i);
		if (!cell)
			break;
		// FlyOut only starts the tween; the wait below lasts as long as the flight, so cards come
		// one at a time.
		FlyOut(*cell);
		co_await engine::Milliseconds(FlightMilliseconds);
		if (cards[i].Type != ShopPopItem::Plain)
			co_await ShowSeniorRewardTool::ShowSeniorRewardWarp(cards[i].HeroID, false);
		PrizeCell::LightUp(*cell, cards[i]);
	}
	SetVisible("text_exit", true);
}

engine::Task<> BoxRewardPresenter::OpenChest() {
	while (!Child("graph_pet").IsShown()) // a figure forgets its clip as it comes into sight
		co_await engine::NextFrame();
	co_await engine::NextFrame();
	engine::Node *node = Child<Graph>("graph_pet").Content();
	const engine::Ref<engine::Figure> chest = node ? node->Get<engine::Figure>() : nullptr;
	if (chest)
		chest->PlayOnce("open");
	// The pause runs without a figure too, so the effect and the cards follow at the same pace.
	co_await engine::Milliseconds(LidMilliseconds);
	if (chest)
		chest->Loop("open_idle");
	SetVisible("graph_eft", true);
}

void BoxRewardPresenter::FlyOut(engine::ui::Element &cell) {
	// Leads from the cell's place to the effect's centre. At part 0 the card sits there at scale
	// 0.3, at part 0.5 it is halfway at 0.65, and at part 1 it rests in its cell at full size.
	const engine::Vec2 way = Child("graph_eft").RootArea().Center() - cell.RootArea().Center();
	const auto fly = [&cell, way](float part) {
		cell.motion.offset = way * (1 - part);
		cell.motion.scale = engine::Vec2(0.3f + 0.7f * part);
	};
	cell.alpha = 1;
	// Puts the card at its start at once, so it isn't seen in its final place before the tween's
	// first step.
	fly(0);
	Content().GetRoot().GetEngine().tweens.Change<float>(cell, 0, 1, FlightMilliseconds / 1000.0, fly,
														 {.ease = engine::EaseType::CubicOut});
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::BattleStartDrag);
}

}
