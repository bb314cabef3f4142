#pragma once

#include "ui/base_presenter.h"

namespace Main {

// Tells of a merge: a cell for each hero that came of it. Its arguments are the ids (std::vector<std::string>) and
// their SynthesisType. It can't be closed while it is still popping up.
class MixTipPresenter : public JXLite::Window<> {
public:
	MixTipPresenter() : Window("MixTipWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
};

}
