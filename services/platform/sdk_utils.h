// What start-up asks of the machine.
#pragma once

#include <string>

#include "engine/async/task.h"

namespace JXLite::SDKUtils {

constexpr const char *PackageId = "com.morvik.q7";

// Tells the player that this version is too old to go on.
void ShowUpdateDialog(const std::string &packageId = PackageId);

// When the kit stays silent for some seconds, the id that it gave last serves; it is empty if it never gave one.
engine::Task<std::string> GetDeviceId();

}
