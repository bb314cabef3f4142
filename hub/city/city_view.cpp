#include "hub/city/city_view.h"

#include "data/tables/mode_rows.h"
#include "data/ui_paths.h"
#include "engine/app/engine.h"
#include "engine/ui/graph.h"
#include "engine/ui/list.h"
#include "modes/arena/arena_tools.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/tools/effect_tools.h"
#include "ui/common/res_bar.h"

using namespace JXLite;
using engine::Vec2;
using engine::ui::Component;

namespace Main {
namespace {

constexpr double FlightSeconds = 1;

std::string CommonUrl(std::string_view picture) {
	return std::string(CommonDefine::PathDF::Common).append(picture);
}

}

void CityView::OnCreated() {
	_resBar = &ResourcesBar::Host(*this);
}

void CityView::RefreshScreen() {
	FitColumn(ECityListType::Left);
	FitColumn(ECityListType::Right);
}

// The lists

engine::ui::List &CityView::ListOf(ECityListType type) const {
	return Child<engine::ui::List>(type == ECityListType::Left		 ? "list_left_btn_system"
								   : type == ECityListType::RightTop ? "list_rightTop_btn_system"
																	 : "list_right_btn_system");
}

void CityView::RefreshBtnList(const std::vector<BtnItem> &items, ECityListType type) {
	engine::ui::List &list = ListOf(type);
	list.render = [items](int index, Component &button) {
		const BtnItem &item = items.at(static_cast<size_t>(index));
		button.name = item.Id;
		button.onClick.Set([item] { CityButtons::Open(BtnItem(item)); }); // a copy: opening may draw the list anew
		button.SetIcon(item.IconUrl);
		button.SetTitle(item.Title);
		button.GetController("status").SetPage("plain");
		button.GetController("shows").SetPage("name");
		engine::ui::Transition &anim = button.GetTransition("anim");
		if (item.PlayAnim)
			anim.Play(nullptr, engine::ui::Transition::ForEver);
		else
			anim.Rewind();
	};
	list.SetCount(static_cast<int>(items.size()));
	if (type != ECityListType::RightTop)
		FitColumn(type);
}

// A column is as long as its buttons, so that it takes no taps below them. What doesn't fit the screen scrolls.
void CityView::FitColumn(ECityListType type) {
	engine::ui::List &list = ListOf(type);
	if (!list.Parent() || !list.Parent()->Parent()) // the stand-in for one that the layout lacks
		return;
	Component &column = *list.Parent();
	const float rim = column.Height() - list.Height();
	const float wanted = static_cast<float>(list.Count()) * list.RowSize().y + rim;
	column.SetHeight(std::min(wanted, column.Parent()->Height()));
	SetVisible(type == ECityListType::Left ? "loader_left" : "loader_right", list.Count() > 0);
}

Component *CityView::FindBtn(std::string_view id) const {
	for (const ECityListType type : {ECityListType::Left, ECityListType::Right, ECityListType::RightTop})
		for (const auto &button : ListOf(type).Children())
			if (button->name == id)
				return static_cast<Component *>(button.get());
	return nullptr;
}

void CityView::RefreshBtnState(std::string_view id, BtnState state) {
	if (Component *button = FindBtn(id))
		button->GetController("status").SetPage(static_cast<int>(state));
}

void CityView::RefreshBtnTitle(std::string_view id, std::string_view text) {
	if (Component *button = FindBtn(id))
		button->SetTitle(text);
}

void CityView::RefreshBtnTimer(std::string_view id, std::string_view text) {
	if (Component *button = FindBtn(id)) {
		button->SetTitle(text);
		button->GetController("shows").SetPage("time");
	}
}

Component *CityView::GetBtnByName(int index, ECityListType type) const {
	const engine::ui::List &list = ListOf(type);
	return index >= 0 && index < list.Count() ? list.FindRow(index) : nullptr;
}

Vec2 CityView::GetBtnPos(int index, ECityListType type) const {
	engine::ui::List &list = ListOf(type);
	const int axis = list.flow.Growth();
	const Vec2 size = list.RowSize();
	Vec2 middle = size / 2.0f;
	middle[axis] += size[axis] * static_cast<float>(index);
	return list.ToRoot(middle + list.ScrollOffset());
}

engine::Task<> CityView::EffectFlyToBtn(Vec2 start, Vec2 end) {
	auto &light = Child<engine::ui::Graph>("effect_fly_graph");
	CommonTools::CreatEffect(light, CommonTools::BattleEffectPath("Battle/eff_guangqiu"));
	light.SetPosition(start);
	light.SetVisible(true);
	SetVisible("mask", true);
	const engine::Tween flight = light.GetRoot().GetEngine().tweens.Change<Vec2>(
		light, start, end, FlightSeconds, [&light](Vec2 place) { light.SetPosition(place); });
	const engine::Ref<CityView> view = this; // the flow is its caller's, and may outlive the window
	co_await flight;
	if (!view)
		co_return;
	light.SetVisible(false);
	SetVisible("mask", false);
}

// The player

void CityView::SetPlayerInfoView(std::string_view avatar, std::string_view frame, bool hasRedDot) {
	SetIcon("com_avator/avatar", CommonUrl(avatar));
	SetIcon("com_avator/frame", CommonUrl(frame));
	SetPage("com_avator/reddot", hasRedDot);
	SetText("text_nickname", PlayerManager::Ins().GetPlayerName());
}

void CityView::SetTrophyView(const ArenaRankCfg &rank, int cups) {
	SetIcon("loader_level", CommonUrl(ArenaTools::TierTitle(rank)));
	SetText("text_trophy_num", std::to_string(cups));
}

// Arena, season and activities

void CityView::ShowState(std::string_view part, BtnState state) {
	SetVisible(part, state != BtnState::Hide);
	if (state != BtnState::Hide)
		Inside(part).SetPage("status", static_cast<int>(state));
}

void CityView::RefreshArenaSeasonPassState(BtnState state, int needed, int current, int level) {
	constexpr int64_t percent = 100;
	const Pane pass = Inside("Btn_ArenaSeasonPass");
	if (state <= BtnState::Lock)
		ShowState("Btn_ArenaSeasonPass", state == BtnState::Lock ? BtnState::Hide : state);
	pass.Child<engine::ui::Text>("text_name").SetVariable("TITLE", Tr("SeasonPass_tag6"));
	pass.SetBar("probar", needed > 0 ? static_cast<double>(current * percent / needed) : 0, percent);
	pass.SetText("text_value", fmt::format("{}/{}", current, needed));
	pass.SetText("text_lv", std::to_string(level));
}

// The button keeps the look of the first group that it has shown.
void CityView::ShowActivity(std::string_view button, const std::optional<Activity> &activity) {
	Component &holder = Child<Component>(button);
	holder.SetVisible(activity.has_value());
	if (!activity)
		return;
	if (!holder.FindChild("active"))
		holder.Add(holder.GetRoot().GetLayouts().Create("CityWin", activity->component)).name = "active";
	const Pane active = Pane(holder).Inside("active");
	active.SetPage("status", static_cast<int>(activity->state));
	active.Child<engine::ui::Text>("text_name")
		.SetVariable("TITLE", activity->titleKey.empty() ? "" : Tr(activity->titleKey));
	active.SetVisible("timer", false);
}

void CityView::ShowActivityTime(std::string_view button, std::string_view time) {
	const Pane holder = Inside(button);
	if (!holder.Content().IsVisible() || !holder.Content().FindChild("active"))
		return;
	holder.SetVisible("timer", true);
	holder.SetText("text_time", time);
}

}
