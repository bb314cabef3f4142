#pragma once

#include <string>

#include "engine/async/task.h"
#include "ui/base_presenter.h"

namespace Main {

// Texts are given in the player's language.
struct ConfirmQuestion {
	std::string title, text;
	bool onlyConfirm = false; // a notice: there is nothing to refuse
	bool hasCheckBox = false, isChecked = false;
	std::string checkBoxTitle;
};

struct ConfirmAnswer {
	bool isConfirmed = false;
	bool isChecked = false; // only together with a yes
};

// Asks a question. Use ShowConfirmDialog.
class ConfirmDialogPresenter : public JXLite::Window<> {
public:
	ConfirmDialogPresenter() : Window("ConfirmDialogWin", JXLite::UILayer::LoadingWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	const ConfirmAnswer &Answer() const { return _answer; }

private:
	bool IsChecked() const;
	void Decide(bool isConfirmed);

	ConfirmAnswer _answer;
};

// Asks the player and goes on with the answer once the dialog is gone. A question that comes while another one is on
// the screen waits for its turn. A dialog that disappears with its scene counts as a no; one whose caller is
// cancelled closes by itself.
engine::Task<ConfirmAnswer> ShowConfirmDialog(ConfirmQuestion question);

}
