#include "engine/app/desktop.h"

#include "engine/core/log.h"

#include <SDL.h>

#include <memory>

namespace engine {
namespace {

template <class T> using SystemMemory = std::unique_ptr<T, decltype(&SDL_free)>;

}

Desktop::Desktop(bool isReal) : _isReal(isReal) {
	const SystemMemory<SDL_Locale> preferred(isReal ? SDL_GetPreferredLocales() : nullptr, &SDL_free);
	if (preferred && preferred->language)
		locale = {preferred->language, preferred->country ? preferred->country : ""};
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
