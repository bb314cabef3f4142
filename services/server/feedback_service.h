#pragma once

#include "services/server/service_base.h"

namespace Main {

// Hands a player's message to the makers. Failures reach the caller.
class FeedbackService : public JXLite::ServiceBase {
public:
	engine::Task<> Report(std::string content, std::string email);
};

}
