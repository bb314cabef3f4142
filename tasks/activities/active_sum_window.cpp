/*
 * Shows a group of activities as one page of buttons. The constructor takes the layout from the
 * tapped group; opening collects the group's calendar rows, sorts them and keeps one for each
 * kind, and RefreshView ties these to btn_0, btn_1 and so on. The remaining time is rewritten in
 * OnSecond, and a loop started on creation flies an effect across layouts that have a place for
 * it.
 */
#include "tasks/activities/active_sum_window.h"

#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/ui_paths.h"
#include "engine/ui/graph.h"
#include "framework/game.h"
#include "player/language/language_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/effect_tools.h"
#include "player/tools/random_tools.h"
#include "tasks/activities/activity_window.h"
#include "ui/common/common_rules_window.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;
using engine::Vec2;

namespace Main {
namespace {

using Activities = OperationActivityManager;

// A draw of 75 gives 0.75.
float Percent(int least, int most) {
	return static_cast<float>(CommonTools::RandomRange(least, most + 1)) / 100;
}

// A copy, since the manager rebuilds its groups and a pointer to one would dangle. The fallback is
// no group, so OnOpened finds no rows for it and closes.
ActivityShow TappedGroup() {
	const ActivityShow *group = Activities::Ins().GetActivityWithGroupId(Activities::Ins().ClickGroupId);
	return group ? *group : ActivityShow{.GroupUI = "ActiveSum_Group"};
}

}

ActiveSumPresenter::ActiveSumPresenter() : _group(TappedGroup()) {
	Use(_group.GroupUI + "Win", UILayer::ActiveSum);
}

void ActiveSumPresenter::OnCreated() {
	CloseOn({"button_return"});
	OnClick("btn_notice", [this] {
		VadoZavu::UIMgr().ShowWindow<CommonRulesPresenter>(Args(Tr(_group.GroupSumTitle), Tr(_group.GroupRule)));
	});
	ActivityWindow::CreateEffects(*this, _group.GroupUI);
	if (Content().FindChild("graph_anim_fly"))
		Start(AnimPlay());
}

void ActiveSumPresenter::OnOpened(const Args &) {
	_group = TappedGroup();
	std::vector<const ActiveCenterCfg *> rows;
	// Goes through the whole calendar and not just what runs, which is how ended activities get a
	// button.
	for (const ActiveCenterCfg &row : VadoZavu::TableMgr().GetTable<ActiveCenterCfg>())
		if (_group.IsGroup && Activities::GroupOf(row) == _group.GroupId)
			rows.push_back(&row);
	if (rows.empty())
		return Close();
	std::ranges::stable_sort(rows, {}, [](const ActiveCenterCfg *row) { return Activities::SortOf(*row); });
	_allData.clear();
	// Of two rows of one kind, the one sorted later stays.
	for (const ActiveCenterCfg *row : rows)
		_allData[EActivityType{row->ActiveType}] = row;
	Child<engine::ui::Text>("text_title").SetVariable("TITLE", Tr(_group.GroupSumTitle));
	RefreshView();
}

void ActiveSumPresenter::OnSecond() {
	const int left = Activities::Ins().GetRemainTimeWithGroupId(_group.GroupId);
	// With 1 second left it shows 0, then nothing.
	SetText("text_time", left < 1 ? "" : CommonTools::GetRemainFormatTime(left - 1));
}

void ActiveSumPresenter::RefreshView() {
	int number = 0;
	for (const auto &[kind, row] : _allData) {
		// The number grows even if the layout lacks that button: without btn_1 the second activity
		// is left out, and the third still gets btn_2.
		const std::string name = fmt::format("btn_{}", number++);
		if (!Content().FindChild(name))
			continue;
		const bool isEnd = Activities::Ins().GetRemainTimeWithType(kind) < 1;
		const Pane entry = Inside(name);
		entry.Content().SetVisible(true);
		entry.SetPage("state", Activities::Ins().GetBtnStateWithType(kind) == SystemDefine::BtnState::ShowRedPonit);
		entry.SetVisible("text_end", isEnd);
		entry.SetIcon("icon", std::string(CommonDefine::PathDF::City) + row->ActiveIcon);
		entry.Child<engine::ui::Text>("title").SetVariable("TITLE", Tr(row->ActiveName));
		// The tap goes by isEnd as it was at this refresh, so an ending needs another RefreshView
		// to reach the button.
		OnClick(name, [isEnd, type = kind] {
			isEnd ? SimTools::ShowStringTipHud("Common_End") : Activities::Ins().EnterActivityWithType(type);
		});
	}
}

// Now and then something crosses the page, from low on one side to high on the other.
engine::Task<> ActiveSumPresenter::AnimPlay() {
	constexpr float beyondEdge = 200;
	auto &graph = Child<engine::ui::Graph>("graph_anim_fly");
	CommonTools::CreatEffect(graph, fmt::format("Effects/Combat/{}_Anim", _group.GroupUI));
	while (true) {
		const Vec2 page = Content().Size();
		Vec2 from{-beyondEdge, page.y * Percent(50, 100)};
		Vec2 to{page.x + beyondEdge, page.y * Percent(0, 50)};
		// Only the sides are swapped, so the flight still climbs.
		if (CommonTools::RandomRange(0, 2) == 1)
			std::swap(from.x, to.x);
		graph.SetPosition(from);
		// As y grows downwards, 300 to the right and 300 up gives -45 degrees.
		graph.rotation = glm::degrees(std::atan2(to.y - from.y, to.x - from.x));
		graph.SetScale(Percent(50, 120));
		CommonTools::ReplayEffect(graph);
		Game::Current().engine.tweens.Change(graph, from, to, 1, [&graph](Vec2 at) { graph.SetPosition(at); },
											 {.ease = engine::EaseType::Linear});
		// At least 8 seconds against a flight of one, so flights don't overlap.
		co_await engine::Milliseconds(CommonTools::RandomRange(8000, 20000));
	}
}

}
