// What the player hears when something is wrong with the saves, and what comes of the answer.
#pragma once

#include "engine/async/task.h"

namespace Main {

// Goes on once the saves of the user who has logged in are open. Playing without them would mean an empty profile of
// which nothing is kept.
engine::Task<> OpenSaves(bool isNewAccount);

// Goes on at once unless they are another player's, or a later version's, of which this one would lose a part. Nothing
// of them has been written by then.
engine::Task<> AskAboutStrangeSaves();

// From then on, for as long as `owner` lives: tells of records that were lost, and of writes that keep failing.
void WatchSaves(engine::Living &owner);

}
