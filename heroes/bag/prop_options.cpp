/*
 * Collects what a parcel's bags yield and fills the parts of a window that show the parcel and its
 * options.
 */
#include "heroes/bag/prop_options.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/rewards/reward_display.h"

namespace Main::PropOptions {

// Appends the rewards of each bag listed in TypePar, in table order, so one bag can add several
// options. An item without a table row gives an empty list, and SelectNum starts at 0.
std::vector<Prop> Roll(int itemId) {
	std::vector<Prop> props;
	if (const ItemsCfg *parcel = JXLite::VadoZavu::TableMgr().GetTableData<ItemsCfg>(itemId))
		for (const int bag : parcel->TypePar)
			for (const RewardShow &reward : RewardTools::RollOnce(bag))
				props.push_back({reward.Id, reward.Number});
	return props;
}

void SetMainItem(JXLite::Pane window, int itemId) {
	const RewardShow parcel = RewardTools::GetRewardShowById(itemId, 0);
	window.SetText("title_top", parcel.Name);
	RewardTools::SetRewardLabel(window.Inside("main"), parcel, false);
}

void SetOption(JXLite::Pane row, const Prop &prop) {
	const RewardShow reward = RewardTools::GetRewardShowById(prop.Id, prop.Num);
	RewardTools::SetRewardLabel(row.Inside("item"), reward);
	row.SetText("text_name", reward.Name);
}

}
