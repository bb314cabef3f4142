#pragma once

#include "ui/common/notes_window.h"

namespace Main {

// The town crier's news, shown at the day's first start and from the settings. Whoever has come over from an older
// version gets a reward for reading to the end, once a version. It lies above the loading screen, which waits for it.
class AnnouncementPresenter : public NotesWindow {
public:
	AnnouncementPresenter();

	void OnClosed() override;

private:
	bool CanReceive() const override;
	bool HasRewards() const override;
	void NoteReceived() override;
};

}
