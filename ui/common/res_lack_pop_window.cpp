/*
 * Fills the pop-up from the two arguments, the item's id and the missing number. An item without a
 * table row closes it at once, before any control is filled.
 */
#include "ui/common/res_lack_pop_window.h"

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "ui/common/pop_up_tools.h"

using namespace JXLite;

namespace Main {
namespace {

std::string_view TitleKeyOf(int itemId) {
	switch (itemId) {
		case GameConfig::Diamond: return "Tips_diamond_error_1";
		case GameConfig::Gold: return "Tips_coin_error_1";
		default: return "item_lack_title";
	}
}

}

void ResLackPopPresenter::OnOpened(const Args &args) {
	const ItemsCfg *item = VadoZavu::TableMgr().GetTableData<ItemsCfg>(args.Get<int>(0));
	if (!item)
		return Close();
	const std::string name = Tr(item->NameKey);
	// A missing number of 20 becomes "[color=#db0000]20[/color]", which the text shows in red.
	const std::string missing = fmt::format("[color=#db0000]{}[/color]", args.Get<int>(1));
	SetText("title_top", Tr(TitleKeyOf(item->ID)));
	SetText("title_content", Tr("item_lack_100001", name, missing, name));
	SetIcon("icon_award", item->Icon);
	SetIcon("icon_floor", SimTools::GetFloorQualityBgIcon(item->Quality));
	// The buttons in these rows run PopUpTools::OnSkipType, which may close this window on the way
	// to the shop.
	PopUpTools::SetObtainList(*this, "list", item->Obtain);
}

}
