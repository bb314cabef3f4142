#include "hub/campaign/main_level_reward_window.h"

#include "data/event_ids.h"
#include "data/records/progress/level_data.h"
#include "engine/ui/list.h"
#include "framework/events/event_controller.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/reward_tools.h"
#include "services/analytics/change_reasons.h"
#include "shop/showcase/show_senior_reward_tool.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/guide_hooks.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr float MiddleGrowth = 0.24f, MiddleRise = 50;
constexpr double JumpMilliseconds = 200;

const char *PageOf(EBoxState state) {
	return state == EBoxState::Available ? "ready" : state == EBoxState::Opened ? "opened" : "shut";
}

std::string ProgressText(const MainLevelBoxStruct &box) {
	return fmt::format("{}%", box.Progress);
}

// 1 in the middle, 0 where its neighbours stand.
float NearnessToMiddle(const engine::ui::List &carousel, const engine::ui::Element &item) {
	const float place = carousel.FromRoot(item.RootArea().Center()).x;
	return 1 - std::abs(place - carousel.Width() / 2) / item.Width();
}

// The first that waits, else the first that is still to be earned.
int NextBox(const MainLevelTool::CampaignBoxes &campaign, int otherwise) {
	for (const int box : {campaign.firstAvailable, campaign.firstDeficiency})
		if (box != campaign.None)
			return box;
	return otherwise;
}

}

MainLevelRewardPresenter::MainLevelRewardPresenter() : Window("MainLevelReward", UILayer::PopWin) {
	Offer("GetGuideReceive", FindHook(*this, "btn_confirm"));
	Offer("OnGuideBoxReceive", ClickHook(*this, "btn_confirm"));
	Offer("GetGuideReturn", FindHook(*this, "btn_close"));
	Offer("OnGuideBoxReturn", ClickHook(*this, "btn_close"));
}

void MainLevelRewardPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	OnClick("btn_confirm", [this] { GetReward(); });
	Child("btn_confirm").hearsQuickTaps = true; // one box after the other, through what each has held
	Carousel().Scrolling().onScroll.Add(*this, [this] { DoSpecialEffect(); });
	Carousel().onRowClick.Add(*this, [this](int box, engine::ui::Component &) {
		if (IsInSight(box))
			TurnTo(box, true);
	});
}

void MainLevelRewardPresenter::OnOpened(const Args &args) {
	_curConditionIndex = -1;
	SetConditionList();
	TurnTo(NextBox(_campaign, LevelData::LevelBoxId(args.Get<int>(0, 1), 0)), false);
}

engine::ui::List &MainLevelRewardPresenter::Carousel() const {
	return Child<engine::ui::List>("list_condition");
}

void MainLevelRewardPresenter::SetConditionList() {
	_campaign = MainLevelTool::GetCanGetBoxIndex();
	FillList("list_condition", _campaign.boxes.size(), [this](int i, Pane item) {
		const MainLevelBoxStruct &box = _campaign.boxes[i];
		item.SetText("level_desc", Tr("ClearReward_01", box.Title));
		item.SetText("reward_title", ProgressText(box));
		item.SetPage("state", PageOf(box.State));
	});
}

// Three are in view, so its left neighbour comes first.
void MainLevelRewardPresenter::TurnTo(int box, bool isAnimated) {
	if (const int count = Carousel().Count(); count > 0)
		Carousel().ScrollToRow((box - 1 + count) % count, isAnimated);
	DoSpecialEffect();
}

void MainLevelRewardPresenter::DoSpecialEffect() {
	engine::ui::List &carousel = Carousel();
	int middle = _curConditionIndex;
	for (const auto &item : carousel.Children()) {
		const float nearness = NearnessToMiddle(carousel, *item);
		item->SetScale(1 + MiddleGrowth * std::max(nearness, 0.f));
		item->motion.offset.y = -MiddleRise * nearness;
		if (nearness > 0.5f)
			middle = carousel.RowIndex(*item);
	}
	if (std::exchange(_curConditionIndex, middle) != middle)
		SetRewardList();

	for (const auto &item : carousel.Children())
		item->alpha =
			IsInSight(carousel.RowIndex(*item)) ? 1 : std::clamp(2 * NearnessToMiddle(carousel, *item), 0.f, 1.f);
}

// The row goes round, but the last box is no neighbour of the first: it appears only as it takes the middle.
bool MainLevelRewardPresenter::IsInSight(int box) const {
	return std::abs(box - _curConditionIndex) <= 1;
}

void MainLevelRewardPresenter::SetRewardList() {
	const MainLevelBoxStruct &box = _campaign.boxes.at(_curConditionIndex);
	RewardTools::SetRewardList(*this, "list_reward",
							   RewardTools::CommonItemDict2RewardShowList(RewardTools::CalDropByBagIDNew(box.DropId)));
	SetText("condition_desc", Tr("ClearReward_02", ProgressText(box)));
	SetTitle("btn_confirm", Tr(box.State == EBoxState::Opened ? "Common_Geted" : "Common_Get"));
	SetPage("btn_confirm/colour", box.State == EBoxState::Opened ? "steel" : "amber");
	SetPage("claim", PageOf(box.State));
}

void MainLevelRewardPresenter::GetReward() {
	const MainLevelBoxStruct box = _campaign.boxes.at(_curConditionIndex);
	if (box.State != EBoxState::Available)
		return;
	SimDataManager::Ins().LevelDB().UpdateLevelBox(box.BoxId);
	const RewardMap rewards = RewardTools::GetCommonItemDictByDropsNew({{box.DropId, 1}}, true);
	RewardTools::ReceiveCommonItemDict(rewards, TAEvents::ResChangeReason::FightMainBox);
	SetConditionList();
	DoSpecialEffect();
	SetRewardList();
	VadoZavu::StrEventMgr().Notify(EventConfig::EventMainLevelBoxRedPoint);
	const std::vector<RewardShow> shown = RewardTools::CommonItemDict2RewardShowList(rewards);
	StartWhileOpen(JumpNextBoxAsync(RewardPopPresenter::Show(shown)));
	for (const RewardShow &reward : shown)
		if (reward.Type == SystemDefine::RewardType::Hero)
			ShowSeniorRewardTool::ShowSeniorRewardWarp(reward.Id, false);
}

engine::Task<> MainLevelRewardPresenter::JumpNextBoxAsync(engine::Task<> rewardsSeen) {
	co_await rewardsSeen;
	co_await engine::Milliseconds(JumpMilliseconds);
	TurnTo(NextBox(_campaign, Carousel().Count() - 1), true);
}

}
