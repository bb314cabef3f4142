/*
 * Fetches, claims, deletes and sends mails through the server, and turns failures into return
 * values. For the lists, no value means that the request failed, while an empty list is a valid
 * answer. Claiming and deleting differ only in their path and share ChangeMails, which sends all
 * the ids in one request.
 */
#include "services/server/mail_service.h"

#include <fmt/ranges.h>

#include "engine/core/exceptions.h"
#include "framework/jxlite_log.h"
#include "services/server/read_answer.h"
#include "ui/common/tip_hud_window.h"

using namespace JXLite;

namespace Main {

engine::Task<std::optional<std::vector<Mail>>> MailService::GetMails(std::string language) {
	const Parameters pars = {{"language", language}};
	try {
		const Json data = co_await Get("/mail/get", pars);
		std::vector<Mail> mails;
		// The letters are taken as raw JSON first and converted one by one under a guard, so that
		// one that can't be read doesn't cost the player the others.
		for (const Json &letter : ReadMember<std::vector<Json>>(data, "mail_list"))
			engine::Guarded("a letter", [&] { mails.push_back(ReadAnswer<Mail>(letter)); });
		co_return mails;
	} catch (const OfflineException &) {
		// Being offline counts as an empty mailbox, not a failure, and isn't logged. Handlers are
		// tried in order, so this one has to stand before the general one.
		co_return std::vector<Mail>();
	} catch (const std::exception &failure) {
		LogFailure(failure);
		co_return std::nullopt;
	}
}

engine::Task<MailService::Statuses> MailService::AwardMail(const std::vector<std::string> &uniqueIdList) {
	return ChangeMails("/mail/award", uniqueIdList);
}

engine::Task<MailService::Statuses> MailService::DelMail(const std::vector<std::string> &uniqueIdList) {
	return ChangeMails("/mail/del", uniqueIdList);
}

// The arguments are taken by value because the coroutine outlives the call: the caller's list may
// be gone while the request is still under way.
engine::Task<MailService::Statuses> MailService::ChangeMails(std::string path, std::vector<std::string> uniqueIdList) {
	// The ids "a1" and "b2" travel as the single text "a1,b2".
	const Parameters pars = {{"unique_id_list", fmt::format("{}", fmt::join(uniqueIdList, ","))}};
	try {
		const Json data = co_await Post(path, pars);
		co_return ReadMember<std::vector<MailStatus>>(data, "mail_status");
	} catch (const std::exception &failure) {
		LogFailure(failure);
		co_return std::nullopt;
	}
}

engine::Task<bool> MailService::SendLocalMail(std::string frid, LocalMail mail) {
	// The items travel as JSON text within one parameter, and the flag as the word True or False.
	const Parameters pars = {{"aim_frid", frid},
							 {"ts", mail.ts},
							 {"validTS", mail.valid_ts},
							 {"cap", mail.cap},
							 {"txt", mail.txt},
							 {"items", ToText(ToJson(mail.items))},
							 {"canDel", mail.canDel ? "True" : "False"}};
	// Being offline passes silently, a refusal by the server is only logged, and any other failure
	// also shows the player a hint. All three fall through to the false at the end.
	try {
		co_await Post("/mail/send_local_mail", pars);
		co_return true;
	} catch (const OfflineException &) {
		// The player didn't ask for this and can do nothing about it.
	} catch (const ServerException &refusal) {
		JXLiteLog::LogWarning(refusal.what());
	} catch (const std::exception &failure) {
		SimTools::ShowStringTipHud("NETWORK_PROMPT_NET_ERROR");
		JXLiteLog::LogWarning(failure.what());
	}
	co_return false;
}

}
