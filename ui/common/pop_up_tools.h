// Where a tap leads when the player wants to know what a reward is, or lacks what something costs.
//
//	if (PopUpTools::PayOrTell({GameConfig::Diamond, price}, reason))
//		Grant();
#pragma once

#include <string>
#include <vector>

#include "data/items_struct.h"
#include "engine/async/task.h"
#include "engine/core/ordered_map.h"
#include "ui/pane.h"

namespace Main::PopUpTools {

// The window or the toast that explains a reward of its kind.
void ShowPopUp(int fromId, int num);

// True when it has opened the pop-up that tells what is missing and where to get it. False also for a lacking item
// that can be had nowhere: it doesn't say that the player can pay.
bool CheckResLackPop(int itemId, int needNum);
bool CheckResLackPop(const engine::OrderedMap<int, int> &needs); // for the first of them that it would open for
// Takes the price. A player who can't pay gets that pop-up instead, and the toast if one is named.
[[nodiscard]] bool PayOrTell(const ItemsStruct &price, std::string_view reason, std::string_view toastKey = {});
std::string PriceMarkup(int number, bool isEnough); // rose when it isn't

// Fills a list of "ObtainWay" rows from an item's `Obtain`. Their buttons lead there.
void SetObtainList(JXLite::Pane pane, std::string_view list, const std::vector<int> &obtain);
// Follows one of an item's ways into the shop. It closes the window that asked, so it must not be bound to that.
engine::Task<> OnSkipType(int type);
// Selects the campaign's tab and closes all that isn't part of the hub.
void BackToMainView();

// Asleep: the game calls none of these.
bool IsResPopOpen();

}
