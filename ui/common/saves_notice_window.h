#pragma once

#include <filesystem>
#include <string>

#include "engine/async/task.h"
#include "ui/base_presenter.h"

namespace Main {

// What is wrong with the saves, where they lie, and what the player can do. The texts are keys of the language table.
struct SavesNotice {
	std::string text;
	std::filesystem::path folder;
	std::string firstChoice, secondChoice; // there may be no second one
	std::string subject = "";			   // what the text speaks of as {0}
};

// Use ShowSavesNotice.
class SavesNoticePresenter : public JXLite::Window<> {
public:
	SavesNoticePresenter() : Window("SavesNoticeWin", JXLite::UILayer::LoadingWin) {}
	void OnOpened(const JXLite::Args &args) override;
};

// True for the first choice. Only a tap answers: a notice that disappears with its scene comes again in the next.
engine::Task<bool> ShowSavesNotice(SavesNotice notice);

// The saves are out of reach for now. Goes on when the player wants another try; otherwise the game ends.
engine::Task<> AskToRetrySaves(std::filesystem::path folder);

// Ends the game, and with it the flow that awaits this.
engine::Task<> QuitGame();

}
