#pragma once

#include "ui/common/notes_window.h"

namespace Main {

// What is new in this version, with a reward once for each major.minor. Its button in the settings is hidden.
class VersionPreviewPresenter : public NotesWindow {
public:
	VersionPreviewPresenter();

	void OnCreated() override;
	void OnClosed() override;

private:
	bool CanReceive() const override;
	void NoteReceived() override;
};

}
