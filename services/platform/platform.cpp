/*
 * Fills each slot of the platform with a desktop kit. The four reporting kits are given one shared
 * log, so it has to be made before them; the others need nothing.
 */
#include "services/platform/platform.h"

#include "services/platform/desktop/desktop_kits.h"
#include "services/platform/desktop/report_log.h"

namespace JXLite {

Platform::Platform() {
	const auto log = std::make_shared<Desktop::ReportLog>();
	analytics = Desktop::MakeTAKit(log);
	campaigns = Desktop::MakeCampaignKit(log);
	performance = Desktop::MakePerformanceKit(log);
	crashes = Desktop::MakeCrashKit(log);
	game = Desktop::MakeJXGKit();
	device = Desktop::MakeDeviceKit();
	adverts = Desktop::MakeISKit();
	network = Desktop::MakeNetworkKit();
}

}
