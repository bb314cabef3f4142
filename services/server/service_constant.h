#pragma once

#include <string>
#include <string_view>

// The game server of the environment that the boot settings choose. Addresses are boot settings, salts the build's
// keys.
namespace JXLite::ServiceConstant {

bool IsRelease();
const std::string &Host();
std::string_view Appkey();

// No server is named. Features that would ask it of their own accord don't, and tell the player nothing.
bool IsOffline();

}
