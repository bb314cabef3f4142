/*
 * Logs a warning that names the feature and shows the player a fixed toast.
 */
#include "ui/common/not_built.h"

#include "framework/jxlite_log.h"
#include "ui/common/tip_hud_window.h"

void Main::SimTools::ShowNotBuilt(std::string_view what) {
	JXLite::JXLiteLog::LogWarning(what, " isn't built yet");
	ShowStringTipHud("Tips_unlock_error_1");
}
