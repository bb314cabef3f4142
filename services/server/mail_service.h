#pragma once

#include <optional>

#include "data/records/hub/mail_data.h"
#include "services/server/service_base.h"

namespace Main {

// What came of claiming or deleting one mail.
struct MailStatus {
	std::string unique_id;
	bool status = false; // it was done
	int fail_reason = 0;
};
BOOST_DESCRIBE_STRUCT(MailStatus, (), (unique_id, status, fail_reason))

// A mail that the game itself writes to a player.
struct LocalMail {
	int64_t ts = 0, valid_ts = 0;
	std::string cap, txt;
	std::vector<Item> items;
	bool canDel = false;
};

// The player's mailbox on the server. Nothing here throws: a failure is logged and yields nothing.
class MailService : public JXLite::ServiceBase {
public:
	using Statuses = std::optional<std::vector<MailStatus>>;

	engine::Task<std::optional<std::vector<Mail>>> GetMails(std::string language); // empty without a server
	engine::Task<Statuses> AwardMail(const std::vector<std::string> &uniqueIdList);
	engine::Task<Statuses> DelMail(const std::vector<std::string> &uniqueIdList);
	// False when it wasn't sent; the player hears of it when the network is at fault.
	engine::Task<bool> SendLocalMail(std::string frid, LocalMail mail);

private:
	engine::Task<Statuses> ChangeMails(std::string path, std::vector<std::string> uniqueIdList);
};

}
