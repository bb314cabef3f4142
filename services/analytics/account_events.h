// What analytics hear about the player's coming: who logged in, and which advert brought them.
#pragma once

#include <string>

namespace JXLite::TAUtils {

// The first log-in on a device registers it as well.
void TrackLogin(const std::string &uid, bool isNewAccount);

// `link` is the one through which the game was installed: "jxvr://host/TAG". Others are left alone.
void TrackAdTag(const std::string &link);

}
