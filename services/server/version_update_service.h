#pragma once

#include "services/server/hot_fix_manager.h"
#include "services/server/service_base.h"

namespace JXLite {

// Asks what the server wants of this client and this account.
class VersionUpdateService : public ServiceBase {
public:
	// Asleep: the game calls none of these.
	engine::Task<std::optional<SysInitConfig>> SysInit(); // nothing, and no word, when that fails
};

}
