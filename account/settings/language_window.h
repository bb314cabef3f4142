#pragma once

#include "player/language/language_manager.h"
#include "ui/base_presenter.h"

namespace Main {

// Lets the player choose the language. A new one loads the hub anew, so that every window is written in it.
class SetLanguagePresenter : public JXLite::Window<> {
public:
	SetLanguagePresenter() : Window("SelectLangWin", JXLite::UILayer::PopWin) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

private:
	void Select(LanguageEnum language);
	void OnSubmit();

	LanguageEnum _selected = LanguageEnum::English;
};

}
