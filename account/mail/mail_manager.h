#pragma once

#include "engine/core/format_text.h"
#include "framework/base_manager.h"
#include "services/server/mail_service.h"

#include <memory>

namespace Main {

// The mailbox: the server's letters, which are fetched whenever the hub is entered and never kept, and those that the
// game writes itself, which are saved. It grants nothing; whoever claims a letter does.
//
//	MailManager::Ins().CreateLocalMailFromID(row.EmailID, items, {rank});
class MailManager : public BaseManager<MailManager> {
public:
	// A server letter of this kind was sent by another player's game. Its caption is a key, its text
	// "key|first|second".
	static constexpr std::string_view ID_LocalMailID = "676a81c3e1cd7e6a300ddf55";
	static constexpr char ID_LocalMailSplit = '|';
	static constexpr int ID_LimitNet_MailID = 10000;

	static constexpr int NewStatus = 1, ClaimedStatus = 2; // of a Mail
	static constexpr int NothingToClaim = 104;			   // the fail_reason of a claim that is refused here

	MailManager() : BaseManager(27) {}

	void Init() override;
	void EnterScene(JXLite::BaseScene *scene) override;

	engine::Task<> RefreshMailList();			 // the mailbox is empty until the server has answered
	std::vector<Mail> GetUnexpiredMails() const; // the oldest first

	void AddSeenMail(const std::string &uniqueId);
	bool IsMailSeen(const std::string &uniqueId) const;
	static bool HasUnclaimedItems(const Mail &mail);
	bool IsWaiting(const Mail &mail) const { return !IsMailSeen(mail.unique_id) || HasUnclaimedItems(mail); }
	bool CheckRedDot() const; // expired letters of the server count as well

	engine::Task<std::optional<MailStatus>> AwardMail(std::string uniqueId); // nothing when the request failed
	engine::Task<> DelMail(std::vector<std::string> uniqueIds);				 // they leave with the next refresh

	// Writing. The letter is in the mailbox after the next refresh; an id without a row in Email.txt writes none.
	void CreateLocalMailFromID(int mailID, std::vector<Item> items, std::initializer_list<engine::TextValue> args = {});
	void CreateLocalMail(Mail mail); // it gets a unique_id of its own
	// To another player, who reads it in their own language. It needs two arguments.
	static void CreateOnlineMailFromID(std::string frid, int mailID, std::vector<Item> items,
									   const std::vector<std::string> &args);

	// Asleep: the game calls none of these.
	void SendLimitNetMail() { CreateLocalMailFromID(ID_LimitNet_MailID, {}); }

private:
	static void ProcessLocalMail(Mail &mail);
	void RefreshLocalMail();
	bool ClaimLocalMail(const Mail &mail);

	// Each refresh fills a list of its own, so that one which is overtaken adds nothing to the newer.
	std::shared_ptr<std::vector<Mail>> _mails = std::make_shared<std::vector<Mail>>();
	MailData *_mailData = nullptr; // the database's
};

}
