#pragma once

#include <string>
#include <vector>

namespace engine {

// What lies around the game on the player's machine: the browser, the clipboard, the language that it is set to.
// A game that nobody sees leaves all that alone and only remembers what was asked of it.
class Desktop {
public:
	struct Locale {
		std::string language, country; // "zh", "CN"; the country may be empty
	};

	explicit Desktop(bool isReal);

	// Only links of the web and the store: they come from downloads, and the system would as gladly start a program.
	bool OpenUrl(const std::string &url);
	const std::vector<std::string> &OpenedUrls() const { return _openedUrls; }

	void SetClipboard(const std::string &text);
	std::string Clipboard() const;

	Locale locale{"en", "US"};

private:
	bool _isReal;
	std::vector<std::string> _openedUrls;
	std::string _clipboard; // where the system has none
};

}
