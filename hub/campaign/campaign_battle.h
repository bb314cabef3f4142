// The way from the hub into a battle of the campaign: what it asks of the player, and what it costs.
#pragma once

#include <string>

namespace Main::CampaignBattle {

constexpr int TicketCost = 5;

bool IsReached(int levelId);
std::string UnlockHint(int levelId); // "Opens after level 1-8"

// Whether the level is reached, somebody is in the lineup, and the tickets are there. A toast tells what is missing.
bool CheckCanStart(int levelId);
// Takes the tickets, counts the battle and reports it. With too few tickets nothing happens.
[[nodiscard]] bool Pay(int levelId);

}
