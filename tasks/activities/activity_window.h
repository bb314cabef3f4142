// What the windows of activities share. Their layouts are named by the calendar, so each edition may have its own.
#pragma once

#include <string>

#include "data/records/hub/operation_activity_data.h"
#include "ui/pane.h"

namespace Main::ActivityWindow {

// Fills those of "graph_1" to "graph_4" that the layout has with the effects named after it.
void CreateEffects(JXLite::Pane window, std::string_view ui);
std::string TimeLeft(EActivityType type); // empty once it is over

}
