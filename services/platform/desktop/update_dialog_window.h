#pragma once

#include "ui/base_presenter.h"

namespace JXLite::Desktop {

// Says that this version is too old to go on. There is no store to send the player to, so all it offers is to leave.
class UpdateDialogPresenter : public Window<> {
public:
	UpdateDialogPresenter() : Window("UpdateDialogWin", UILayer::LoadingWin) {}

	void OnCreated() override;
};

}
