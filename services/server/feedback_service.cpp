/*
 * Posts a player's message and contact address, and ignores whatever the server answers on
 * success.
 */
#include "services/server/feedback_service.h"

namespace Main {

engine::Task<> FeedbackService::Report(std::string content, std::string email) {
	const JXLite::Parameters pars = {{"connect_us", content}, {"connect_email", email}};
	co_await Post("/Feedback/report", pars);
}

}
