#include "tests/journeys/runner/player.h"

#include <fmt/ranges.h>

namespace journeys {
namespace {

using engine::AudioLayer;

std::optional<std::string> Among(const std::vector<std::string> &all, const std::string &wanted,
								 std::string_view what) {
	if (wanted == "none" ? all.empty() : std::ranges::count(all, wanted) > 0)
		return std::nullopt;
	return fmt::format("{}: {}", what, all.empty() ? "none" : fmt::to_string(fmt::join(all, ", ")));
}

// By the names of their scores.
std::vector<std::string> Playing(Player &player, std::initializer_list<AudioLayer> layers) {
	std::vector<std::string> names;
	for (const AudioLayer layer : layers)
		for (const std::string &location : player.Engine().audio.Playing(layer))
			names.push_back(location.substr(location.rfind('/') + 1));
	return names;
}

std::optional<std::string> MuteDiffers(Player &player, const std::string &what, bool wanted) {
	if (what != "music" && what != "sound")
		throw Surprise("only music and sound can be muted");
	const bool isMuted = player.Engine().audio.IsMuted(what == "music" ? AudioLayer::Music : AudioLayer::Sound);
	return isMuted == wanted ? std::nullopt : std::optional(what + (isMuted ? " is muted" : " is heard"));
}

}

void AddDesktopQuestions(Questions &questions) {
	using Line = const engine::TextLine &;
	using Word = const std::string &;
	questions["music"] = [](Player &player, Line, Word name) {
		return Among(Playing(player, {AudioLayer::Music}), name, "playing");
	};
	questions["sound"] = [](Player &player, Line, Word name) {
		return Among(Playing(player, {AudioLayer::Sound, AudioLayer::Skill, AudioLayer::Interface}), name, "playing");
	};
	questions["muted"] = [](Player &player, Line, Word what) { return MuteDiffers(player, what, true); };
	questions["heard"] = [](Player &player, Line, Word what) { return MuteDiffers(player, what, false); };
	questions["ended"] = [](Player &player, Line, Word) {
		return player.IsRunning() ? std::optional<std::string>("the game runs on") : std::nullopt;
	};
	questions["opened"] = [](Player &player, Line line, Word) {
		return Among(player.Engine().desktop.OpenedUrls(), line.text.value_or("none"), "opened");
	};
	questions["clipboard"] = [](Player &player, Line line, Word) {
		return Among({player.Engine().desktop.Clipboard()}, line.text.value_or(""), "the clipboard holds");
	};
}

}
