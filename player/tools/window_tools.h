// Reaching a window by the names that a table gives, as the tutorial does.
#pragma once

#include <any>
#include <string>

#include "framework/args.h"

namespace Main::CommonTools {

// The result of an operation that the open window offers: ("City", "GetGuideBtn"). Nothing while the window is closed;
// nothing and an error in the log when it has no such operation.
std::any CallClassFunc(const std::string &className, const std::string &methodName, const JXLite::Args &paras = {});

}
