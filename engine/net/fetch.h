#pragma once

#include <limits>

#include "engine/async/task.h"
#include "engine/net/http.h"

namespace engine {

class Clock;

// How long a request is kept at.
struct Patience {
	int retries = 0;											   // after the first try
	double delaySeconds = 2;									   // from a failure to the next try
	double limitSeconds = std::numeric_limits<double>::infinity(); // for all tries together

	// Hears of every failed try that another one is to follow, counted from 1.
	std::function<void(int retry, const HttpAnswer &failure)> onRetry;
};

// A request as a step of a flow: the first good answer, or the last failure. Its delays and limits run on the game's
// unscaled time, and the transfer ends with the flow. Plain http goes to this machine only.
Task<HttpAnswer> Fetch(Http &http, const Clock &clock, HttpRequest request, Patience patience = {});

}
