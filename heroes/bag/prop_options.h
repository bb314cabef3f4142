// What a parcel of choice offers. Its two pop-ups show that alike.
#pragma once

#include <vector>

#include "ui/pane.h"

namespace Main {

struct Prop {
	int Id = 0;
	int Num = 0;	   // for one parcel
	int SelectNum = 0; // how many parcels the player has put on it
};

namespace PropOptions {

std::vector<Prop> Roll(int itemId); // each of the parcel's bags once, granting nothing
void SetMainItem(JXLite::Pane window, int itemId);
void SetOption(JXLite::Pane row, const Prop &prop);

}
}
