#include "battle/windows/x_entity_detail_window.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/item_cells.h"
#include "data/tables/battle_rows.h"
#include "player/language/language_manager.h"

using namespace JXLite;

namespace DOvid {

void XEntityDetailPresenter::OnCreated() {
	Child("btn_mask").onPress.Set([this] { Close(); });
}

void XEntityDetailPresenter::OnOpened(const Args &args) {
	BattleWindow::HoldTime(*this);
	const int type = args.Get<int>(0), id = args.Get<int>(1), level = args.Get<int>(2);
	const bool isBall = EEntityDetailType{type} == EEntityDetailType::Ball;
	SetPage("type", type);
	const Pane card = Inside(isBall ? "action_ball" : "action_item");
	ItemCells::FillSlot(card.Inside("item"), id, level);
	card.SetText("text_name", Main::Tr(XBallTools::Row(id).Name));
	card.SetText("text_des", BattleWindow::Describe(id, level, false));
	if (!isBall)
		return;
	SetRecipes("group_canmix", "list_equip_can_mix", XBallTools::GetFusionListWithId(id));
	SetRecipes("group_pass_mix", "list_equip_pass_mix", XBallTools::GetMaterialsListWithId(id));
}

void XEntityDetailPresenter::SetRecipes(std::string_view group, std::string_view list, std::vector<Recipe> recipes) {
	SetVisible(group, !recipes.empty());
	FillList(list, recipes.size(), [recipes](int index, Pane row) {
		const Recipe &recipe = recipes[static_cast<size_t>(index)];
		row.SetIcon("n0", XBallTools::IconOf(recipe.first));
		row.SetIcon("n1", XBallTools::IconOf(recipe.second));
		row.SetIcon("n2", XBallTools::IconOf(recipe.result));
	});
}

void XEntityDetailPresenter::OnClosed() {
	BattleWindow::ReleaseTime(*this);
}

}
