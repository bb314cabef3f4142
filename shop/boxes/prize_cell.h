// The card that comes out of a chest: the part "Prize" of BoxRewardWin.
#pragma once

#include "shop/boxes/shop_pop_item.h"
#include "ui/pane.h"

namespace Main::PrizeCell {

void Fill(JXLite::Pane cell, const ShopPopItem &card);	  // still without its light
void LightUp(JXLite::Pane cell, const ShopPopItem &card); // only the best heroes have one

}
