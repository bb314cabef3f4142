#pragma once

#include "services/server/service_base.h"

namespace JXLite {

// What testers read of the talk with the QA server. In other environments nothing of it is written.
void LogRequest(const engine::HttpRequest &request, const Parameters &pars);
void LogAnswer(const engine::HttpRequest &request, const engine::HttpAnswer &answer);

}
