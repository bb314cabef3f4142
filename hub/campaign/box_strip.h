// The boxes of one level, strung on a bar that shows how many of its waves the player has held.
#pragma once

#include "ui/pane.h"

namespace Main {

struct XLevelCfg;

namespace BoxStrip {
void Fill(JXLite::Pane strip, const XLevelCfg &level);
}

}
