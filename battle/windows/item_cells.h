// Fills the parts of the package "XCommon" from the running battle.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "data/attr_type.h"
#include "ui/pane.h"

namespace DOvid {

class CombatEntity;

struct AttrShowItem {
	AttrType Id{};
	std::string AttrName, AttrIcon;
	float CurValue = 0, AddValue = 0;
};

namespace ItemCells {

std::string FrameOf(int battleItemId);
void FillSlot(JXLite::Pane slot, int battleItemId, int level, std::string_view icon = "icon");
// The lists "list_ball" and "list_prop". A tap on a filled slot opens its detail.
void FillCarried(JXLite::Pane window, std::string_view icon, std::function<void()> onBallTap = nullptr);

// What is carried, each at its level. Filled anew, a shelf lets all land that has come or risen since `before`.
using Levels = std::map<int, int>;
Levels CarriedLevels();
void ShowLanding(JXLite::Pane shelf, const Levels &before);
engine::ui::Component *SlotOf(JXLite::Pane shelf, int battleItemId); // nothing for what has no place there

std::vector<AttrShowItem> ShownAttributes(CombatEntity &hero); // in the table's order
std::string ValueText(AttrType id, float value);
void FillAttribute(JXLite::Pane row, const AttrShowItem &attribute);

// The list "list_statis": every carried ball, above those of which it was made.
void FillStatistics(JXLite::Pane window);

// Few rows leave no hole in the window; many scroll.
void FitList(JXLite::Pane window, std::string_view path, float mostHeight);

}

}
