#pragma once

#include "ui/base_presenter.h"

namespace DOvid {

// Raises one of the hero's attributes as it opens, however many levels were gained, and leads on to the offer. Its
// arguments are the offer's.
class XUpgradeAttrPresenter : public JXLite::Window<> {
public:
	XUpgradeAttrPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

private:
	void RefreshAttrView();
	void Next();

	JXLite::Args _offerArgs;
};

}
