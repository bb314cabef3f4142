#pragma once

#include "data/records/hub/mail_data.h"
#include "ui/base_presenter.h"

namespace Main {

// One letter, opened, with what is enclosed. Its argument is the Mail.
class MailPresenter : public JXLite::Window<> {
public:
	MailPresenter() : Window("MailWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override { CloseOn({"btn_close", "btn_sure", "btn_mask"}); }
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	static engine::Task<> ReceiveReward(Mail mail);
};

}
