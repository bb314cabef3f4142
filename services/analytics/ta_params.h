// The payloads of analytics events. Each is sent as a JSON object with its members' names in their order, so these are
// spelled as the dashboards expect them, not as the rest of the game would.
#pragma once

#include "services/analytics/params/activity_params.h"
#include "services/analytics/params/battle_params.h"
#include "services/analytics/params/economy_params.h"
#include "services/analytics/params/player_params.h"
