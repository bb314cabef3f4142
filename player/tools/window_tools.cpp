/*
 * Finds a window by name and calls an operation of its view by name. An operation that the view
 * doesn't offer is logged, but the call is still passed on to the view.
 */
#include "player/tools/window_tools.h"

#include "framework/jxlite_log.h"
#include "ui/ui_manager.h"

namespace Main {

std::any CommonTools::CallClassFunc(const std::string &className, const std::string &methodName,
									const JXLite::Args &paras) {
	const JXLite::BasePersenter *window = JXLite::VadoZavu::UIMgr().GetWindowWithName(className);
	if (!window)
		return {};
	if (!window->GetView().Offers(methodName))
		JXLite::JXLiteLog::LogError("检查方法名--注意使用public ", className, ".", methodName);
	return window->GetView().Call(methodName, paras);
}

}
