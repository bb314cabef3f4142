#include "shop/boxes/box_reveal.h"

#include "engine/async/scheduler.h"
#include "engine/ui/graph.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "shop/boxes/prize_cell.h"
#include "shop/showcase/show_senior_reward_tool.h"

using namespace JXLite;
using engine::Milliseconds;
using engine::ui::Graph;
using Main::SystemDefine::SoundNameDefine;

namespace Main {
namespace {

constexpr int Cells = 10;
constexpr int LandingMilliseconds = 300, RattleMilliseconds = 300, CardMilliseconds = 180;
constexpr const char *Films[] = {"down", "rattle", "open"};

std::string CellName(int index) {
	return fmt::format("label{}", index + 1);
}

const char *LookOf(BoxReveal::BoxType type) {
	using enum SystemDefine::TreasureBoxType;
	return type == Merge_S ? "crown" : type == Normal || type == Merge_Normal ? "wooden" : "iron";
}

}

BoxReveal::BoxReveal(Pane panel) : Pane(panel) {
	CommonTools::CreatEffect(Child<Graph>("graph_eft"), CommonTools::EffectPath("City/effect_ui_chouka"));
	CommonTools::CreatEffect(Child<Graph>("graph_coins"), "chest-coins");
	CommonTools::CreatEffect(Child<Graph>("starEffect"), "prize-glitter");
	OnClick("loader_bg", [this] { OnTap(); });
}

void BoxReveal::Begin(BoxType type) {
	Hide();
	_sequence = std::make_unique<engine::Living>();
	_isAnimFinished = false;
	SetPage("box", LookOf(type));
	SetPage("phase", "closed");
	Content().SetVisible(true);
}

void BoxReveal::Hide() {
	_sequence.reset();
	for (const char *film : Films)
		Transition(film).Stop();
	Content().SetVisible(false);
}

void BoxReveal::ShowOne(const ShopPopItem &card, BoxType type, Manner manner) {
	Begin(type);
	const RewardShow reward = card.Describe();
	SetText("text_title", reward.Name);
	SetPage("quality", std::clamp(reward.Quality, 1, 4) - 1);
	PrizeCell::Fill(Inside("lab_hero"), card);
	RevealOne(card, manner).BoundTo(*_sequence);
}

void BoxReveal::ShowTen(const std::vector<ShopPopItem> &cards, BoxType type, Manner manner) {
	Begin(type);
	for (int i = 0; i < Cells; ++i) {
		SetVisible(CellName(i), i < std::ssize(cards));
		if (i < std::ssize(cards))
			PrizeCell::Fill(Inside(CellName(i)), cards[i]);
	}
	RevealTen(cards, manner).BoundTo(*_sequence);
}

engine::Task<> BoxReveal::BreakOpen(bool drops) {
	if (drops) {
		const engine::Completion<> down = Transition("down").Show();
		co_await Milliseconds(LandingMilliseconds);
		SoundManager::Ins().Play("chest-lands");
		co_await down;
	}
	SoundManager::Ins().PlayBeside(SoundNameDefine::openbox);
	Transition("rattle").Play();
	co_await Milliseconds(RattleMilliseconds);
	Transition("rattle").Stop();
	SetPage("phase", "open");
}

engine::Task<> BoxReveal::RevealOne(ShopPopItem card, Manner manner) {
	co_await BreakOpen(manner.drops);
	co_await Transition("open").Show();
	PrizeCell::LightUp(Inside("lab_hero"), card);
	SetPage("phase", manner.offersAgain ? "again" : "done");
	_isAnimFinished = true;
	if (card.Type != ShopPopItem::Plain || manner.showcasesAll)
		ShowSeniorRewardTool::ShowSeniorRewardWarp(card.RewardId, false);
}

engine::Task<> BoxReveal::RevealTen(std::vector<ShopPopItem> cards, Manner manner) {
	co_await BreakOpen(manner.drops);
	engine::ui::Transition &flight = Transition("open");
	flight.Play();
	co_await Milliseconds(CardMilliseconds);
	for (int i = 0; i < std::min<int>(Cells, std::ssize(cards)); ++i) {
		if (cards[i].Type != ShopPopItem::Plain) {
			flight.SetPaused(true);
			co_await ShowSeniorRewardTool::ShowSeniorRewardWarp(cards[i].HeroID, false);
			flight.SetPaused(false);
		}
		co_await Milliseconds(CardMilliseconds);
		PrizeCell::LightUp(Inside(CellName(i)), cards[i]);
		SoundManager::Ins().PlayEft(SoundNameDefine::BattleStartDrag);
	}
	SetPage("phase", "done");
	_isAnimFinished = true;
	if (manner.showcasesAll)
		for (const ShopPopItem &card : cards)
			ShowSeniorRewardTool::ShowSeniorRewardWarp(card.RewardId, false);
}

void BoxReveal::OnTap() {
	if (_isAnimFinished) {
		Hide();
		SoundManager::Ins().PlayEft(SoundNameDefine::ClickOnOpenSpace);
	} else if (Transition("open").IsPlaying()) {
		Transition("open").Stop();
	}
}

}
