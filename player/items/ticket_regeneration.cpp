/*
 * Turns time on the game clock into tickets: Credit pays out whole periods, and
 * SecondsToNextTicket tells what remains of the running one. Both stop early when no ticket is
 * missing. The start of the period is shared with the item store, which resets it when a ticket is
 * spent.
 */
#include "player/items/ticket_regeneration.h"

#include "data/records/progress/level_data.h"
#include "player/items/sim_data_manager.h"
#include "player/time/time_manager.h"
#include "services/analytics/change_reasons.h"

#include <algorithm>

namespace Main::TicketRegeneration {
namespace {

constexpr int PeriodSeconds = GameConfig::RefreshTime;

int MissingTickets() {
	return GameConfig::TicketLimit - SimDataManager::Ins().GetResItemNum(GameConfig::Ticket);
}

}

// A new player's period began at 0, long ago: they start with all tickets.
void Credit() {
	const int missing = MissingTickets();
	if (missing <= 0)
		return;
	LevelData &level = SimDataManager::Ins().LevelDB();
	const int64_t now = TimeManager::GetCurSeconds();
	const int64_t periods = (now - level.Timing) / PeriodSeconds;
	if (periods <= 0)
		return;
	// Moves on by whole periods, so the rest isn't lost: after two periods and 10 seconds, the new
	// one is 10 seconds old.
	level.UpdateTiming(level.Timing + periods * PeriodSeconds);
	SimDataManager::Ins().TicketChanged(static_cast<int>(std::min<int64_t>(periods, missing)),
										JXLite::TAEvents::NewResChangeReason::TimeAddTicket);
}

int64_t SecondsToNextTicket() {
	if (MissingTickets() <= 0)
		return 0;
	const int64_t due = SimDataManager::Ins().LevelDB().Timing + PeriodSeconds;
	return std::max<int64_t>(due - TimeManager::GetCurSeconds(), 0);
}

}
