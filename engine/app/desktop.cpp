#include "engine/app/desktop.h"

#include "engine/core/log.h"

#include <SDL.h>

#include <algorithm>
#include <memory>
#include <string_view>

namespace engine {
namespace {

template <class T> using SystemMemory = std::unique_ptr<T, decltype(&SDL_free)>;

// "zh_CN.UTF-8", or the first of "zh_CN:en_GB"
Desktop::Locale ParseLocale(std::string_view name) {
	name = name.substr(0, name.find_first_of(".@:"));
	const size_t languageEnd = std::min(name.find('_'), name.size());
	return {std::string(name.substr(0, languageEnd)), std::string(name.substr(std::min(languageEnd + 1, name.size())))};
}

// As other programs choose it: LANGUAGE, a list, counts most, but not for those who have asked for plain C.
Desktop::Locale ReadLocale() {
	std::string_view asked = "en_US";
	for (const char *name : {"LANG", "LC_MESSAGES", "LC_ALL"})
		if (const char *value = SDL_getenv(name); value && *value)
			asked = value;
	const char *list = SDL_getenv("LANGUAGE");
	return ParseLocale(list && *list && asked != "C" ? list : asked);
}

}

Desktop::Desktop(bool isReal) : _isReal(isReal) {
	if (isReal)
		locale = ReadLocale();
}

bool Desktop::OpenUrl(const std::string &url) {
	if (!url.starts_with("https://") && !url.starts_with("http://") && !url.starts_with("market://")) {
		LogError("This is no link that the game opens: {}", url);
		return false;
	}
	LogInfo("Opening {}", url);
	if (_isReal && SDL_OpenURL(url.c_str()) != 0) {
		LogWarning("{} can't be opened: {}", url, SDL_GetError());
		return false;
	}
	_openedUrls.push_back(url);
	return true;
}

void Desktop::SetClipboard(const std::string &text) {
	_clipboard = text;
	if (_isReal && SDL_WasInit(SDL_INIT_VIDEO))
		SDL_SetClipboardText(text.c_str());
}

std::string Desktop::Clipboard() const {
	if (!_isReal || !SDL_WasInit(SDL_INIT_VIDEO))
		return _clipboard;
	const SystemMemory<char> text(SDL_GetClipboardText(), &SDL_free);
	return text ? text.get() : "";
}

}
