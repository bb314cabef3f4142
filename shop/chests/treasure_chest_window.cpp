/*
 * Draws the day's chest slots and, once a second, the number still free and the time until they
 * are emptied.
 */
#include "shop/chests/treasure_chest_window.h"

#include "player/language/language_manager.h"
#include "player/time/time_tools.h"
#include "shop/chests/treasure_chest_manager.h"

using namespace JXLite;

namespace Main {
namespace {
constexpr const char *Panels[] = {"box_reward", "win_reward"};
}

void TreasureChestPresenter::OnCreated() {
	Child("pop_action").onPress.Set([this] { SetVisible("pop_action", false); });
}

void TreasureChestPresenter::OnSecond() {
	// Before the redraw, so that the first tick of a new day already shows empty slots.
	TreasureChestManager::Ins().CheckDailyChange();
	RefreshView();
}

void TreasureChestPresenter::RefreshView() {
	const TreasureChestManager &chests = TreasureChestManager::Ins();
	// Chests may outnumber the slots: 5 in 4 slots would leave -1, which is shown as 0.
	const int slots = chests.GetMaxBoxNum(), free = std::max<int>(slots - std::ssize(chests.GetChests()), 0);
	FillList("list_chest", slots, [this, &chests](int i, Pane slot) {
		// Rows count from 0, slots from 1.
		slot.SetPage("state", chests.GetChests().contains(i + 1) ? "held" : "empty");
		slot.Content().onClick.Set([this] { SetVisible("pop_action", true); });
	});
	for (const char *name : Panels) {
		const Pane panel = Inside(name);
		panel.SetPage("state", chests.IsTreasureChestFull());
		panel.SetText("text_challengeTime", Tr("ChestSlots_Free", free, slots));
		panel.SetText("text_refreshTime",
					  Tr("Common_Refresh_Time") + CommonTools::GetRemainFormatTime(TimeManager::GetSeconds2NextDay()));
	}
}

}
