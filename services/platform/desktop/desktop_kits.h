// The platform on a desktop, where there is no store and no advert network: the account is an id in a file, payments
// and adverts are trials that cost nothing, and reports go into a log that never leaves the machine.
#pragma once

#include <memory>

#include "services/platform/kits.h"

namespace JXLite::Desktop {

class ReportLog;

std::unique_ptr<JXGKit> MakeJXGKit();
std::unique_ptr<DeviceKit> MakeDeviceKit();
std::unique_ptr<ISKit> MakeISKit();
std::unique_ptr<NetworkKit> MakeNetworkKit();

std::unique_ptr<TAKit> MakeTAKit(std::shared_ptr<ReportLog> log);
std::unique_ptr<CampaignKit> MakeCampaignKit(std::shared_ptr<ReportLog> log);
std::unique_ptr<PerformanceKit> MakePerformanceKit(std::shared_ptr<ReportLog> log);
std::unique_ptr<CrashKit> MakeCrashKit(std::shared_ptr<ReportLog> log);

}
