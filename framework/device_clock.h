#pragma once

#include <cstdint>

// The machine's clock, as it stands in for the server's.
namespace JXLite::DeviceClock {

constexpr int64_t FirstDay = 1767225600; // 2026-01-01, the game's first: a clock that shows an earlier one is wrong

bool IsRight();
int64_t Now(); // seconds since 1970-01-01 UTC; while it is wrong, the last minute that the game has stamped

}
