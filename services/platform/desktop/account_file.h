#pragma once

#include "engine/async/task.h"
#include "services/platform/desktop/folder.h"

namespace JXLite::Desktop {

// This machine's own account. Its id names the folder of the saves, so a file that is lost, damaged or changed would
// hide them: the player is then asked whether to go on with the saved game that is there. Waits for as long as the
// file can't be written.
engine::Task<KeptId> FindOwnAccount();

}
