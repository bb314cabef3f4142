#include "heroes/bag/box_reward_window.h"

#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "engine/world/figure.h"
#include "framework/jxlite_log.h"
#include "heroes/display/hero_labels.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "ui/guide_hooks.h"

using namespace JXLite;
using engine::ui::Graph;

namespace Main {
namespace {

constexpr int LidMilliseconds = 400, FlightMilliseconds = 300;

struct Light {
	int quality, effect;
	const char *holder;
};
constexpr Light Lights[] = {{4, 49, "effect_light_purple"}, {5, 52, "effect_light_gold"}};

void FillCell(Pane cell, const RewardShow &reward, const ShopPopItem &card) {
	const Pane label = cell.Inside("hero_lab");
	const CardProgress cards{card.CurChipNum, card.NeedChipNum};
	RewardTools::SetRewardLabel(label.Inside("reward_lab"), reward, false);
	label.SetText("text_name", reward.Name);
	label.SetPage("type", card.Type == ShopPopItem::Hero);
	label.SetPage("progress", card.ProgressType);
	label.SetText("progress_text", HeroTool::ProgressText(cards));
	HeroTool::SetCardBar(label, "progress", cards);
	for (const Light &light : Lights)
		cell.SetVisible(light.holder, false);
	cell.Content().alpha = 0;
}

void LightUp(Pane cell, int heroId) {
	const HeroCardCfg *hero = VadoZavu::TableMgr().GetTable<HeroCardCfg>().Find(heroId);
	const Light *light = hero ? std::ranges::find(Lights, hero->Quality, &Light::quality) : std::end(Lights);
	if (light == std::end(Lights))
		return;
	if (const EffectCfg *effect = VadoZavu::TableMgr().GetTableData<EffectCfg>(light->effect))
		CommonTools::CreatEffect(cell.Child<Graph>(light->holder), effect->Path);
	cell.SetVisible(light->holder, true);
}

}

BoxRewardPresenter::BoxRewardPresenter() : Window("BoxRewardWin", UILayer::PopWin) {
	Offer("GetSuperBoxExitGuide", FindHook(*this, "loader_bg"));
	Offer("SuperBoxExitClickGuide", [](const Args &) { return std::any(); }); // the tutorial's tap is any tap
}

void BoxRewardPresenter::OnCreated() {
	CommonTools::CreatEffect(Child<Graph>("graph_eft"), CommonTools::EffectPath("City/effect_ui_chouka"));
	Child("loader_bg").onPress.Set([this] {
		if (Child("text_exit").IsVisible())
			Close();
	});
}

void BoxRewardPresenter::OnOpened(const Args &args) {
	if (args.Count() == 0) {
		JXLiteLog::LogError("宝箱奖励id为空");
		return Close();
	}
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::openbox);
}

void BoxRewardPresenter::OnClosed() {
	Child<Graph>("graph_pet").ClearContent();
	SetVisible("text_exit", false);
}

void BoxRewardPresenter::SetBox(std::string_view location) {
	Child<Graph>("graph_pet").SetContent(Content().GetRoot().GetEngine().templates.Instantiate(location));
}

void BoxRewardPresenter::SetRewards(int gold, const std::vector<RewardShow> &rewards) {
	SetVisible("graph_eft", false);
	SetVisible("text_exit", false);
	SetText("text_title", Tr("Q3RankBoxTip10", gold));
	SetVisible("gold", true);
	std::vector<ShopPopItem> cards;
	for (const RewardShow &reward : rewards)
		cards.push_back(GetShopPopItem(reward.Id, reward.Number));
	FillList("reward_list", cards.size(), [=](int i, Pane cell) { FillCell(cell, rewards[i], cards[i]); });
	StartWhileOpen(Present(std::move(cards)));
}

engine::Task<> BoxRewardPresenter::Present(std::vector<ShopPopItem> cards) {
	co_await OpenChest();
	for (int i = 0; i < std::ssize(cards); ++i) {
		const engine::Ref<engine::ui::Component> cell = Child<engine::ui::List>("reward_list").FindRow(i);
		if (!cell)
			break;
		FlyOut(*cell);
		co_await engine::Milliseconds(FlightMilliseconds);
		// unless it is a plain item, the showcase of a rare hero is awaited here
		LightUp(*cell, cards[i].HeroID);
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
	co_await engine::Milliseconds(LidMilliseconds);
	if (chest)
		chest->Loop("open_idle");
	SetVisible("graph_eft", true);
}

void BoxRewardPresenter::FlyOut(engine::ui::Element &cell) {
	const engine::Vec2 way = Child("graph_eft").RootArea().Center() - cell.RootArea().Center();
	const auto fly = [&cell, way](float part) {
		cell.motion.offset = way * (1 - part);
		cell.motion.scale = engine::Vec2(0.3f + 0.7f * part);
	};
	cell.alpha = 1;
	fly(0);
	Content().GetRoot().GetEngine().tweens.Change<float>(cell, 0, 1, FlightMilliseconds / 1000.0, fly,
														 {.ease = engine::Ease::OutCubic});
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::BattleStartDrag);
}

}
