#pragma once

#include "data/records/hub/mail_data.h"
#include "ui/base_presenter.h"

namespace Main {

// The letters that wait in the mailbox, the oldest first. Those that are read and emptied can be cleared out together.
class MailListPresenter : public JXLite::Window<> {
public:
	MailListPresenter() : Window("MailListWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override { RefreshView(); }
	void OnSecond() override { ShowRows(); }

	void RefreshView();

private:
	void ShowRows();
	void OnMailItemClick(Mail mail);
	std::vector<std::string> DeletableIds() const;
	static engine::Task<> DeleteMails(std::vector<std::string> uniqueIds);

	std::vector<Mail> _mails; // a letter whose time runs out keeps its row until the next refresh
};

}
