#pragma once

#include <functional>
#include <optional>
#include <string>

#include "ui/base_presenter.h"

namespace JXLite {
class AdvertReceiver;
}

namespace Main {

enum class EAdConfirmType { WatchAd = 0, Cancel = 1, BuyCard = 2 };
using AdChoiceCallback = std::function<void(EAdConfirmType)>;

// Asks before an advert, and offers the card that does away with them. Use ADTool::CheckOrShowAdConfirmDialog; the
// arguments are the question and an AdChoiceCallback.
class AdvertisementPresenter : public JXLite::Window<> {
public:
	AdvertisementPresenter() : Window("ADWin", JXLite::UILayer::TopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	void Choose(EAdConfirmType choice);
	engine::Task<> OnAdCardBtnClick();

	AdChoiceCallback _callback;
	std::optional<EAdConfirmType> _choice;
};

namespace ADTool {

// How every feature offers an advert. `info` is the question, in the player's language. The reward is granted in the
// listener, never in the callback: that only hears the choice. Neither a card's owner is asked, nor who has once heard
// that no advert comes. Nobody is called once the listener is gone.
void CheckOrShowAdConfirmDialog(std::string info, JXLite::AdvertReceiver listener, AdChoiceCallback callback = nullptr);

}
}
