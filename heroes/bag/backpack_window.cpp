/*
 * Filters the player's items down to those a bag shows, sorts them and draws them in a grid of
 * whole rows. Each opening rebuilds the grid from SimDataManager, and a tap leads to the item's
 * pop-up.
 */
#include "heroes/bag/backpack_window.h"

#include <algorithm>

#include "data/tables/shared_rows.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_display.h"
#include "ui/common/pop_up_tools.h"

using Main::GameConfig::ResourceType;

namespace Main {
namespace {

constexpr size_t Columns = 5, LeastSlots = 25; // empty ones fill up the bag

bool IsChoice(const ItemsCfg &item) {
	return ResourceType{item.Type} == ResourceType::SelectDrop;
}

// Sorts by lower Sort, higher Quality, rows with parameters before rows without, larger first
// parameter, then lower ID. The empty() flag also keeps the substitute 0 from mixing with real
// parameters.
auto PlaceOf(const ItemsStruct &item) {
	const ItemsCfg &row = *item.Config;
	return std::tuple(row.Sort, -row.Quality, row.TypePar.empty(), row.TypePar.empty() ? 0 : -row.TypePar[0], row.ID);
}

}

bool BackpackPresenter::GetShowFromType(const ItemsCfg &item) {
	const ResourceType type{item.Type};
	// The range relies on the order of the enumerators: one inserted between these two joins the
	// bag.
	return (type >= ResourceType::Production && type <= ResourceType::HeroUpgrade) || IsChoice(item);
}

std::vector<ItemsStruct> BackpackPresenter::Slots() {
	std::vector<ItemsStruct> slots;
	for (const ItemsStruct &item : SimDataManager::Ins().GetAllItems())
		if (item.Num > 0 && item.Config && GetShowFromType(*item.Config))
			slots.insert(slots.end(), item.Config->Overlay ? 1 : item.Num, item);
	std::ranges::sort(slots, {}, PlaceOf);
	return slots;
}

void BackpackPresenter::RefreshView() {
	const std::vector<ItemsStruct> slots = Slots();
	SetVisible("empty", slots.empty());
	// Rounds up to full rows: 27 entries give (27 + 4) / 5 * 5 = 30 slots, while 3 entries give
	// the least, 25.
	const size_t count = std::max(LeastSlots, (slots.size() + Columns - 1) / Columns * Columns);
	FillList("list_content", count, [this, slots](int i, Pane slot) {
		slot.SetVisible("item", i < std::ssize(slots));
		if (i >= std::ssize(slots))
			return;
		const ItemsStruct &item = slots[i];
		RewardShow show = RewardTools::GetRewardShowById(item.Id, item.Config->Overlay ? item.Num : 0);
		show.RedDot = IsChoice(*item.Config);
		RewardTools::SetRewardLabel(slot.Inside("item"), show, false);
		slot.OnClick("item", [this, item] { OnClickItem(item); });
	});
}

void BackpackPresenter::OnClickItem(const ItemsStruct &item) {
	if (IsChoice(*item.Config))
		Close();
	PopUpTools::ShowPopUp(item.Id, item.Num);
}

}
