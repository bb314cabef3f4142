#include "player/tools/desktop_tools.h"

#include <algorithm>
#include <memory>

#include <SDL.h>

#include "engine/app/engine.h"
#include "framework/game.h"

using JXLite::JXLiteLog;

namespace Main::CommonTools {
namespace {

// Links come from tables that can be downloaded, and the desktop would as gladly open a file or start a program.
constexpr std::string_view LinkSchemes[] = {"https://", "http://", "market://"};

std::string PreferredLocale(const char *SDL_Locale::*part) {
	const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
	return locales && (*locales).*part ? (*locales).*part : "";
}

}

void OpenURL(const std::string &url) {
	if (std::ranges::none_of(LinkSchemes, [&](std::string_view scheme) { return url.starts_with(scheme); })) {
		JXLiteLog::LogError("This is no link that the game opens: ", url);
		return;
	}
	engine::LogInfo("Opening {}", url);
	if (JXLite::Game::Current().engine.settings.screen.isVisible && SDL_OpenURL(url.c_str()) != 0)
		JXLiteLog::LogWarning("The link can't be opened: ", SDL_GetError());
}

void CopyToClipboard(const std::string &text) {
	if (SDL_SetClipboardText(text.c_str()) != 0)
		JXLiteLog::LogWarning("The clipboard can't be written: ", SDL_GetError());
}

std::string GetLocaleLanguage() {
	return PreferredLocale(&SDL_Locale::language);
}
std::string GetLocaleCountry() {
	return PreferredLocale(&SDL_Locale::country);
}

}
