#pragma once

#include "engine/async/task.h"
#include "framework/singleton.h"

namespace Main {

// Compares the game's version with the file that is published beside the downloads. The boot settings say where that
// lies, and whether it is asked at all.
class VersionManager : public JXLite::Singleton<VersionManager> {
public:
	// Whether this is the current version. A failure is no answer: the player is asked to try again until there is one.
	engine::Task<bool> CheckVersion();

	// Asleep: the game calls none of these.
	bool IsSameVersion() const { return _isSameVersion; } // as last heard

private:
	bool _isSameVersion = false;
};

}
