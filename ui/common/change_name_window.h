#pragma once

#include "ui/base_presenter.h"

namespace engine::ui {
class TextInput;
}

namespace Main {

// Gives the player a new name: the first for nothing, every further one for diamonds. The name is kept as it was
// typed, so whoever shows it must switch mark-up off.
class ChangeNamePresenter : public JXLite::Window<> {
public:
	ChangeNamePresenter() : Window("ChangeNameWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	engine::ui::TextInput &NameInput() const;
	void NameInputChanged();
	void OnSubmitClick(const std::string &text);
};

}
