/*
 * Runs the window of the seven evenings: it tracks which days are open, shows the chosen day's
 * tasks or pack, and keeps the marks bar and the red dots up to date. Opening first works out
 * _unlockDays, on which the choice of the first page and the locks of the day buttons rest. From
 * then on page changes go through ShowPage. A claimed task reports back through OnTaskClaimed and
 * a bought pack through UpdateGift, and both refresh the dots. OnUpdate moves the bar and the
 * pause between switches, while OnSecond renews the countdowns.
 */
#include "tasks/seven_evenings/seven_day_window.h"

#include "data/event_ids.h"
#include "data/player_system_unlock.h"
#include "data/tables/shop_rows.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "hub/city/city_countdowns.h"
#include "hub/city/city_presenter.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "player/rewards/reward_stages.h"
#include "player/time/time_tools.h"
#include "player/tools/effect_tools.h"
#include "services/analytics/ta_sdk.h"
#include "shop/gift_packs/pack_sale.h"
#include "shop/purchases/pay_tool.h"
#include "tasks/rules/task_manager.h"
#include "tasks/seven_evenings/seven_day_gift.h"
#include "ui/common/rewards/reward_anim_window.h"
#include "ui/common/rewards/reward_pop_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

constexpr SubTaskType List = SubTaskType::SevenDayTask;

int Marks() {
	return SimDataManager::Ins().GetResItemNum(GameConfig::SevenDayActivity);
}

// From one day upwards only whole days are told, rounded down: 90000 seconds read as 1 day. Below
// that it is a clock time, and a negative rest shows as zero.
std::string EndsIn(int64_t seconds) {
	return Tr("Common_Left_Time3") + (seconds >= SecondsPerDay
										  ? Tr("Task7Day3", seconds / SecondsPerDay)
										  : CommonTools::Time2String(std::max<int64_t>(seconds, 0)));
}

// They take turns above and below the bar; the last and largest stands at its end.
MarksBar::Place PlaceOfChest(int index, int count) {
	// With five chests the first stands at 0.2 of the bar, 65 above it, the second at 0.4, 55
	// below it, and the fifth at 1.
	const float share = static_cast<float>(index + 1) / static_cast<float>(count);
	if (index + 1 == count)
		return {.share = share, .offset = {50, 0}, .scale = 1.8f};
	return {.share = share, .offset = {0, index % 2 == 0 ? -65 : 55}};
}

}

void SevenDayTaskPresenter::OnCreated() {
	PlayerManager::Ins().ResetSevenActivityShowTime();
	_tasks.emplace(Child<engine::ui::List>("list_task"), std::bind_front(&SevenDayTaskPresenter::OnTaskClaimed, this));
	_marks.emplace(*this);
	CommonTools::CreatEffect(Child<engine::ui::Graph>("starEffect"), "prize-glitter");
	CloseOn({"btn_close"});
	OnClick("btn_mod1", [this] { ClickSwitchBtn(_day, Page::Tasks); });
	OnClick("btn_mod2", [this] { ClickSwitchBtn(_day, Page::Gift); });
	// Buy gets a copy, because an item payment comes back through UpdateGift within the same call,
	// and SetGift then replaces _curGift.
	OnClick("btn_gift", [this] {
		if (_curGift)
			SevenDayGift::Buy(GiftStruct(*_curGift));
	});
}

void SevenDayTaskPresenter::OnOpened(const Args &) {
	Listen(EventConfig::DailyChange, [this] {
		SetUnlock();
		RefreshRed();
	});
	// The pause starts as already over, so the first tap after opening counts. SetUnlock has to
	// run before InitSwitch, which looks no further than _unlockDays.
	_tagTimer = SwitchPauseSeconds;
	SetUnlock();
	InitSwitch();
	RefreshMarks();
}

void SevenDayTaskPresenter::OnUpdate(float seconds) {
	_tagTimer += seconds;
	_marks->UpdateProgress();
}

void SevenDayTaskPresenter::OnSecond() {
	SetText("text_timer", EndsIn(CityCountdowns::GetSevenResidueTime()));
	UpdateGiftCountDown();
}

void SevenDayTaskPresenter::OnClosed() {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>()) {
		city->RefreshSevenDayBtnShow(true);
		city->RefreshSystemShowState(CityPresenter::Feature::Task7Day);
	}
}

// Days and pages

void SevenDayTaskPresenter::SetUnlock() {
	// Nothing passed yet gives day 1, and nine days passed still give the last evening.
	_unlockDays = std::clamp(TaskManager::SevenDaysPassed() + 1, 1, TaskManager::Evenings);
}

// It opens on the first thing that waits for the player, or else on tonight.
void SevenDayTaskPresenter::InitSwitch() {
	// Earlier days win over later ones, and within a day a task to claim wins over the pack.
	for (int day = 1; day <= _unlockDays; ++day) {
		if (TaskManager::Ins().HasSevenDayClaim(day))
			return ShowPage(day, Page::Tasks, false);
		if (SevenDayGift::AsksForALook(day))
			return ShowPage(day, Page::Gift, false);
	}
	ShowPage(_unlockDays, Page::Tasks, false);
}

void SevenDayTaskPresenter::ClickSwitchBtn(int day, Page page) {
	// A locked day is answered before the pause is checked, so the tip comes at each tap. With
	// three days open, a tap on day 5 tells that 2 are missing.
	if (day > _unlockDays)
		return SimTools::ShowStringTipHud(
			Tip{.Content = Tr("Task7Day5", day - _unlockDays), .LanguageId = "Task7Day5"});
	if ((day == _day && page == _page) || _tagTimer < SwitchPauseSeconds)
		return;
	_tagTimer = 0;
	ShowPage(day, page, _page == Page::Tasks); // from the pack's page there are no rows to see off
}

void SevenDayTaskPresenter::ShowPage(int day, Page page, bool isAnim) {
	_day = day;
	_page = page;
	SetPage("action/page", static_cast<int>(page));
	// The chosen button gets page 0 of "selected" and the other one page 1, hence the reversed
	// comparison.
	SetPage("btn_mod1/selected", page != Page::Tasks);
	SetPage("btn_mod2/selected", page != Page::Gift);
	if (page == Page::Gift)
		SetGift();
	else if (isAnim)
		_tasks->ShowListAnim(List, TaskManager::Ins().GetSevenDayTaskData(day));
	else
		_tasks->Show(List, TaskManager::Ins().GetSevenDayTaskData(day));
	// The dots come last, because SetGift has just noted the pack as shown, and AsksForALook
	// depends on that.
	RefreshRed();
}

void SevenDayTaskPresenter::RefreshRed() {
	FillList("list_btn", TaskManager::Evenings, [this](int index, Pane button) {
		const int day = index + 1;
		const bool isOpen = day <= _unlockDays;
		button.SetText("text_date", std::to_string(day));
		button.SetPage("seven", day == TaskManager::Evenings);
		button.SetPage("state", !isOpen ? "locked" : day == _day ? "chosen" : "open");
		button.SetVisible("loader_reddot",
						  isOpen && (TaskManager::Ins().HasSevenDayClaim(day) || SevenDayGift::AsksForALook(day)));
		// Set replaces the handler of the last refresh instead of adding one. _page is read at the
		// tap, so changing the day keeps the page.
		button.Content().onClick.Set([this, day] { ClickSwitchBtn(day, _page); });
	});
	SetPage("btn_mod1/state", TaskManager::Ins().HasSevenDayClaim(_day));
	SetPage("btn_mod2/state", SevenDayGift::AsksForALook(_day));
}

// Marks and chests

void SevenDayTaskPresenter::OnTaskClaimed(const TaskItem &task, Pane row) {
	// Cells are matched to rewards by position, as TaskList filled them from the same list. The
	// flight starts from where the cell stands, so this has to run before the row slides away.
	int place = 0;
	for (const RewardShow &reward : task.RewardList) {
		const engine::ui::Element &cell = *row.Child<engine::ui::List>("list_reward").FindRow(place++);
		if (reward.Id == GameConfig::SevenDayActivity)
			UIRewardUtility::ResAnimNew({.StartPos = cell.RootArea().Center(),
										 .EndPos = _marks->IconPos(),
										 .Id = reward.Id,
										 .Num = reward.Number,
										 .IsUpSpring = true});
	}
	TASDK::Track(TAEvents::Task7DayFinish, TAParams::Task7DayFinish{task.TaskId, _unlockDays}, true);
	TASDK::Track(TAEvents::Task7DayActivity, TAParams::Task7DayActivity{Marks(), _unlockDays}, true);
	RefreshMarks();
	RefreshRed();
}

// If 1.5 of three stages are reached, the bar is half full. Without chests it stays at 0, which
// also avoids dividing by zero.
float SevenDayTaskPresenter::GetBoxProgress(const std::vector<TaskChest> &chests, int marks) {
	const double reached = StagesReached(chests, &TaskChest::threshold, marks);
	return chests.empty() ? 0 : static_cast<float>(reached / static_cast<double>(chests.size()));
}

void SevenDayTaskPresenter::RefreshMarks() {
	const std::vector<TaskChest> chests = TaskTool::GetActivityRewards(List);
	_marks->SetProgressValue(List, GetBoxProgress(chests, Marks()));
	_marks->SetActivityBox(
		List, [&](int index) { return PlaceOfChest(index, static_cast<int>(chests.size())); },
		[this](int index) { ClickBox(index); });
}

void SevenDayTaskPresenter::ClickBox(int index) {
	const TaskChest chest = TaskTool::GetActivityRewards(List).at(static_cast<size_t>(index));
	// The content is looked up before the claim, and the report and the popup both use this one
	// result.
	const std::vector<RewardShow> rewards = TaskManager::Ins().Preview(chest.bag);
	TAParams::Task7DayBox report{.task7day_box_step = index + 1, .task7day_daylock = _unlockDays};
	for (const RewardShow &reward : rewards)
		report.task7day_reward.push_back({reward.Id, reward.Number});
	TASDK::Track(TAEvents::Task7DayBox, report, true);
	TaskManager::Ins().GetSevenDayReward(_marks->GetBoxPos(index), index, PackageName(), MarksBar::ChestButton);
	// The chests' tap handlers keep the state they were bound with, so the claimed chest needs new
	// ones at once.
	RefreshMarks();
	if (chest.icon == 1)
		RewardPopPresenter::Show(rewards);
}

// The pack

void SevenDayTaskPresenter::UpdateGift() {
	// An advert's reward may arrive after the player has turned to the tasks. The pack is then
	// left alone, and only the dots change.
	if (_page == Page::Gift)
		SetGift();
	RefreshRed();
}

void SevenDayTaskPresenter::SetGift() {
	// The pack is read again on each call, so the number left is that of now. A day without a pack
	// hides the group, and the empty _curGift stops the countdown and the button.
	_curGift = SevenDayGift::OfDay(_day);
	SetVisible("group_gift", _curGift.has_value());
	if (!_curGift)
		return;
	const ShopGiftPackCfg &pack = *_curGift->Config;
	// From here the pack counts as shown, even if the player buys nothing.
	PlayerManager::Ins().UpdateOldGift(pack.ID);
	if (!_curGift->RwdDic.empty()) {
		// Only the last reward of the pack is pictured and gives it its name; it is ticked once
		// none are left.
		RewardShow reward =
			RewardTools::GetRewardShowById(_curGift->RwdDic.back().first, _curGift->RwdDic.back().second);
		reward.Selected = _curGift->ResidueNum <= 0;
		RewardTools::SetRewardLabel(Inside("lab_gift"), reward);
		SetText("text_gift_name", reward.Name);
	}
	SetText("text_gift_title", Tr(pack.Name));
	SetText("text_gift_times", Tr("Common_Forever_Limit_Buy", _curGift->ResidueNum));
	SetVisible("text_gift_times", _curGift->ResidueNum > 0);
	SetVisible("discount", !pack.Discount.empty());
	if (!pack.Discount.empty())
		SetText("text_title_discount", fmt::format("[size=60][color=#ffe78a]{}[/color][/size]<br>[color=#ff97b8]{}",
												   Tr(pack.Discount), Tr("chapter_gift_value")));
	SetVisible("former", !pack.OldPrice.empty());
	// A money price shows the first entry behind a dollar sign, another price the last entry as a
	// bare number.
	if (!pack.OldPrice.empty())
		SetText("text_original_price", PackSale::PriceKind(pack) == PackSale::ForMoney
										   ? fmt::format("${}", pack.OldPrice.front())
										   : std::to_string(pack.OldPrice.back()));
	UpdateGiftCountDown();
}

// The button too, since the pack may expire while it is looked at.
void SevenDayTaskPresenter::UpdateGiftCountDown() {
	// OnSecond comes here on the tasks page too, where a pack may not have been looked up yet.
	if (!_curGift)
		return;
	const ShopGiftPackCfg &pack = *_curGift->Config;
	const int64_t left = SevenDayGift::SecondsLeft(pack);
	SetText("text_gift_countdown", left < 1 ? "[color=#FF0000]" + Tr("Tips_times_out_1") : EndsIn(left));

	const int kind = PackSale::PriceKind(pack), value = PackSale::PriceValue(pack);
	const bool isOnSale = _curGift->ResidueNum > 0 && left >= 1;
	// Being over wins here, while the button's title looks at the number left first: a pack both
	// bought out and expired shows the page "over" with the title for sold out.
	SetPage("action/offer", left < 1 ? "over" : isOnSale ? "open" : "gone");
	SetGrey("btn_gift", !isOnSale);
	SetVisible("btn_gift/icon", isOnSale && kind != PackSale::ForMoney);
	if (!isOnSale)
		return SetTitle("btn_gift", Tr(_curGift->ResidueNum > 0 ? "Common_Expired" : "Common_Sold_Out"));
	if (kind == PackSale::ForMoney)
		return SetTitle("btn_gift", PayTool::PriceText(value));
	// An advert reads as free beside its own icon; otherwise the kind is the item to pay with, and
	// the title is its amount.
	SetTitle("btn_gift", kind == PackSale::ForAdvert ? Tr("Common_Free") : std::to_string(value));
	SetIcon("btn_gift", kind == PackSale::ForAdvert ? "icon-advert" : RewardTools::IconOf(kind));
}

}
