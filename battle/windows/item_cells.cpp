#include "battle/windows/item_cells.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/entities/combat_entity.h"
#include "battle/systems/selected_system.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/x_entity_detail_window.h"
#include "data/enum_names.h"
#include "data/tables/battle_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "engine/ui/list.h"
#include "framework/jxlite_log.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid::ItemCells {
namespace {

void FillCarriedSlot(Pane slot, EEntityDetailType type, int place, std::string_view icon, std::function<void()> onTap) {
	const SelectedSystem &carried = BattleWindow::Carried();
	const auto &items = type == EEntityDetailType::Ball ? carried.SelectedBalls : carried.SelectedProps;
	const bool isFilled = place < std::ssize(items);
	slot.SetPage("state", isFilled);
	slot.Content().SetTouchable(isFilled);
	if (!isFilled)
		return slot.Content().onClick.Clear();
	const EquipedItem &item = *items[static_cast<size_t>(place)];
	FillSlot(slot, item.BattleItemId, item.Level, icon);
	slot.Content().onClick.Set([detail = Args(static_cast<int>(type), item.BattleItemId, item.Level), onTap] {
		VadoZavu::UIMgr().ShowWindow<XEntityDetailPresenter>(detail);
		if (onTap)
			onTap();
	});
}

void Land(Pane slot, bool isNew) {
	slot.Transition(isNew ? "come" : "rise").Play([slot] {
		slot.Transition("land").Play();
		SoundManager::Ins().PlayBeside(SystemDefine::SoundNameDefine::BattleEndDrag);
	});
}

// A row has a layout for a plain ball, and one for each further pair that went into it.
size_t StatisticsLayout(size_t balls) {
	constexpr size_t mostBalls = 7;
	if (balls % 2 == 1 && balls <= mostBalls)
		return balls / 2;
	JXLiteLog::LogError("检查合成结果");
	return 0;
}

// In the middle of the last line above `most`: a list that is cut between two lines looks complete.
float EndWithinALine(const engine::ui::List &list, float most) {
	float end = most;
	for (int index = 0; index < list.Count(); ++index) {
		const Pane row = *list.FindRow(index);
		const int layout = row.Controller("type").Page();
		for (const auto &line : row.Inside(fmt::format("com_type{}", layout)).Content().Children())
			if (const float middle = row.Content().Y() + line->Y() + line->Height() / 2; middle <= most)
				end = middle;
	}
	return end;
}

}

std::string FrameOf(int battleItemId) {
	return fmt::format("{}ball_bg_{}", CommonDefine::PathDF::XCommon, XBallTools::Row(battleItemId).Type);
}

void FillSlot(Pane slot, int battleItemId, int level, std::string_view icon) {
	const bool isEvolved = XBallTools::CheckBallIsEvolve(battleItemId);
	slot.SetText("text_num", isEvolved ? fmt::format("[color=#EC82FF]{0}[/color]", level) : std::to_string(level));
	slot.SetText("text_name", std::to_string(battleItemId));
	slot.SetIcon(icon, XBallTools::IconOf(battleItemId));
	slot.SetIcon("icon_bg", FrameOf(battleItemId));
}

void FillCarried(Pane window, std::string_view icon, std::function<void()> onBallTap) {
	using namespace DOvidConfig;
	window.FillList("list_ball", BALL_MAX_NUM, [icon, onBallTap](int index, Pane slot) {
		FillCarriedSlot(slot, EEntityDetailType::Ball, index, icon, onBallTap);
	});
	window.FillList("list_prop", PROP_MAX_NUM, [icon](int index, Pane slot) {
		FillCarriedSlot(slot, EEntityDetailType::Prop, PROP_MAX_NUM - 1 - index, icon, nullptr);
	});
}

Levels CarriedLevels() {
	Levels levels;
	for (const auto *items : {&BattleWindow::Carried().SelectedBalls, &BattleWindow::Carried().SelectedProps})
		for (const auto &item : *items)
			levels[item->BattleItemId] = item->Level;
	return levels;
}

void ShowLanding(Pane shelf, const Levels &before) {
	for (const auto &[id, level] : CarriedLevels()) {
		const auto shown = before.find(id);
		if (auto *slot = SlotOf(shelf, id); slot && (shown == before.end() || shown->second < level))
			Land(*slot, shown == before.end());
	}
}

engine::ui::Component *SlotOf(Pane shelf, int battleItemId) {
	const SelectedSystem &carried = BattleWindow::Carried();
	const bool isProp = XBallTools::KindOf(battleItemId) == EBattleItemType::PassiveProp;
	const auto &items = isProp ? carried.SelectedProps : carried.SelectedBalls;
	const auto item =
		std::ranges::find(items, battleItemId, [](const auto &carriedItem) { return carriedItem->BattleItemId; });
	const int place = static_cast<int>(item - items.begin());
	return shelf.Child<engine::ui::List>(isProp ? "list_prop" : "list_ball")
		.FindRow(isProp ? DOvidConfig::PROP_MAX_NUM - 1 - place : place);
}

std::vector<AttrShowItem> ShownAttributes(CombatEntity &hero) {
	std::vector<AttrShowItem> shown;
	for (const AttributeCfg &row : VadoZavu::TableMgr().GetTable<AttributeCfg>())
		if (const AttrType id{row.ID}; row.IfShow != 0)
			shown.push_back({id, Tr(row.Key), std::string(CommonDefine::PathDF::XCommon) + row.Icon,
							 static_cast<float>(hero.AttrComponent.GetValue(id))});
	return shown;
}

std::string ValueText(AttrType id, float value) {
	const AttributeCfg &row = *VadoZavu::TableMgr().GetTableData<AttributeCfg>(static_cast<int>(id));
	return PeripheryAttrTool::ValueText(row, static_cast<int>(value));
}

void FillAttribute(Pane row, const AttrShowItem &attribute) {
	row.SetText("text_attrName", attribute.AttrName);
	row.SetText("text_value", ValueText(attribute.Id, attribute.CurValue));
	row.SetIcon("attr_icon", attribute.AttrIcon);
}

void FillStatistics(Pane window) {
	SelectedSystem &carried = BattleWindow::Carried();
	window.Child("list_statis").Parent()->SetVisible(!carried.SelectedBalls.empty());
	window.FillList("list_statis", carried.SelectedBalls.size(), [&carried](int index, Pane row) {
		const auto tree = carried.GetEquipCount(carried.SelectedBalls[static_cast<size_t>(index)]);
		const size_t layout = StatisticsLayout(tree.size());
		row.SetPage("type", static_cast<int>(layout));
		for (size_t place = 0; place <= 2 * layout; ++place) {
			const EquipedItem &ball = *tree[place];
			const Pane line = row.Inside(fmt::format("com_type{}/ball{}", layout, place));
			line.SetIcon("icon", XBallTools::IconOf(ball.BattleItemId));
			line.SetText("text_name", Tr(XBallTools::Row(ball.BattleItemId).Name));
			line.SetText("text_attack_num", std::to_string(ball.ShootNum));
			line.SetText("text_damage", std::to_string(ball.Damage));
		}
	});
	constexpr float restOfWindow = 1480;
	const float most = window.Content().Height() - restOfWindow;
	auto &list = window.Child<engine::ui::List>("list_statis");
	list.FitToRows();
	if (list.Height() > most)
		list.SetHeight(EndWithinALine(list, most));
}

void FitList(Pane window, std::string_view path, float mostHeight) {
	auto &list = window.Child<engine::ui::List>(path);
	list.FitToRows();
	list.SetHeight(std::min(list.Height(), mostHeight));
}

}
