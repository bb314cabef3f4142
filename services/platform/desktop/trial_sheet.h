#pragma once

#include <string>

#include "ui/base_presenter.h"

namespace JXLite::Desktop {

struct TrialQuestion {
	std::string page; // of the layout: "payment", "advert" or "account"
	std::string subject, price;
	std::string whenDismissed; // the answer when the sheet is closed, or goes with its scene
};

// What stands where a store or an account centre would: it says that this is a trial, and lets the player choose how it
// ends. Testers choose among more endings, and for adverts too. Use AskOnTrialSheet.
class TrialSheetPresenter : public Window<> {
public:
	TrialSheetPresenter() : Window("TrialSheetWin", UILayer::LoadingWin) {}

	void OnCreated() override;
	void OnOpened(const Args &args) override;
	const std::string &Choice() const { return _choice; }

private:
	std::string _choice;
};

// Goes on with the player's choice, in the words of Answers, once the sheet is gone. Questions take turns.
engine::Task<std::string> AskOnTrialSheet(TrialQuestion question);

}
