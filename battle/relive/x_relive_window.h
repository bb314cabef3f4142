#pragma once

#include <functional>

#include "services/adverts/is_sdk.h"
#include "ui/base_presenter.h"

namespace DOvid {

// Offers a second life for an advert or for diamonds; for nothing where the battle has no adverts yet. Its arguments
// are two std::function<void()>: what runs when the life is taken, and what when it is refused.
class XRelivePresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo {
public:
	XRelivePresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override { Relive(); }

private:
	void Ad();
	void Dimond();
	void Relive();
	void Hide();

	std::function<void()> _reliveCallBack, _closeCallBack;
	bool _isDecided = false;
};

}
