#pragma once

#include <functional>
#include <vector>

#include "ui/base_presenter.h"

namespace Main {
struct CardCfg;
}

namespace DOvid {

// The spoils of a round: one card out of each offer, until there are enough or none is left to offer. Its argument, a
// Callback, gets them in the order in which they were taken, after the named event OnSelectEnd.
class XBootySelectionPresenter : public JXLite::Window<> {
public:
	using Cards = std::vector<const Main::CardCfg *>;
	using Callback = std::function<void(const Cards &)>;

	XBootySelectionPresenter() : Window("X_BootySelectionWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	Cards Pool; // what offers are drawn from. No table says: it is for a mode to fill

	void OnOpened(const JXLite::Args &args) override;

private:
	Cards GetRandomCards(size_t count) const;
	void SetCards(const Cards &cards);
	void OnCardSelected(const Main::CardCfg &card);
	void Finish();

	Cards _selectedCards;
	Callback _callback;
};

}
