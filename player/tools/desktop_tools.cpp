/*
 * Passes links, clipboard texts and locale questions on to the desktop object of the running
 * game's engine. It is looked up anew at each call, so a game must be current by then.
 */
#include "player/tools/desktop_tools.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "services/platform/sdk_utils.h"

namespace Main::CommonTools {
namespace {

engine::Desktop &Desktop() {
	return JXLite::Game::Current().engine.desktop;
}

}

void OpenURL(const std::string &url) {
	Desktop().OpenUrl(url);
}
void OpenStorePage() {
	OpenURL(std::string("market://details?id=") + JXLite::SDKUtils::PackageId);
}
void CopyToClipboard(const std::string &text) {
	Desktop().SetClipboard(text);
}
std::string GetLocaleLanguage() {
	return Desktop().locale.language;
}
std::string GetLocaleCountry() {
	return Desktop().locale.country;
}

}
