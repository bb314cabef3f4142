// The numbers by which analytics tell this build's channel from others. Ids and addresses are boot settings.
#pragma once

#include "services/server/service_constant.h"

namespace JXLite::SDKConstant {

namespace PackageConfig {
constexpr int QACps = 10001, CpsRelease = 10002;
constexpr int GetCID() {
	return 1;
}
inline int GetCPS_ID() {
	return ServiceConstant::IsRelease() ? CpsRelease : QACps;
}
}

namespace PSConfig {
constexpr float NTL_TIME = 60; // seconds between two probes of the network's latency
}

}
