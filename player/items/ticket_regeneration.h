// Campaign tickets grow back, one in every period of the game clock, up to their limit; also while the game is closed.
// Everything follows from the count and from when the running period began, so there is no countdown to keep.
#pragma once

#include <cstdint>

namespace Main::TicketRegeneration {

// Gives the tickets that have grown, and never takes any. The item store calls it in every frame.
void Credit();

// For the resource bar to show. 0 while no ticket grows.
int64_t SecondsToNextTicket();

}
