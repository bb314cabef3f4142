#pragma once

#include <cstdint>

#include "framework/singleton.h"

namespace JXLite {

// The seconds for which the game has been in the foreground, over all its runs. They are added up only when somebody
// asks, so the last stretch before a pause is left out.
class OnlineTimeCount : public Singleton<OnlineTimeCount> {
public:
	static constexpr const char *Key = "online_time";

	OnlineTimeCount() { Resume(); }

	void Resume(); // counts from now
	int GetOnlineTime() const;
	int UpdateOnlineTime();

private:
	int64_t _resumeTime = 0; // by the device's clock
};

}
