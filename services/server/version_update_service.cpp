#include "services/server/version_update_service.h"

#include "services/server/read_answer.h"

namespace JXLite {

engine::Task<std::optional<SysInitConfig>> VersionUpdateService::SysInit() {
	try {
		const Json data = co_await Get("/config/sys_init");
		co_return ReadAnswer<SysInitConfig>(data);
	} catch (const std::exception &) {
		co_return std::nullopt;
	}
}

}
