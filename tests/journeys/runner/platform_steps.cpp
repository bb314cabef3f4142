/*
 * Connects journeys with the desktop platform through files in the player's data folder. Answers
 * are laid down there for the game to find, and the reports of its last run are read back from
 * there. The two comparisons give nothing when the reports hold what was expected, and otherwise a
 * text for the failure.
 */
#include "tests/journeys/runner/player.h"

#include <fnmatch.h>

#include <fmt/ranges.h>

#include "services/platform/desktop/answers.h"
#include "services/platform/desktop/folder.h"
#include "services/platform/desktop/report_log.h"

using namespace JXLite::Desktop;

namespace journeys {

void Player::Answer(const std::string &question, const std::string &answer) {
	// Needs only the data folder, so an answer can be chosen before the game is started.
	Answers::Choose(FolderIn(_data), question, answer);
}

std::vector<std::string> Player::Reports() const {
	return ReportLog::ReadLastRun(FolderIn(_data));
}

std::vector<std::string> Player::Events() const {
	std::vector<std::string> events;
	// The name is the second word of a report that begins with "track"; what follows it is left
	// out.
	for (const std::string &report : Reports())
		if (report.starts_with("track "))
			events.emplace_back(engine::Split(report, ' ')[1]);
	return events;
}

// "*" stands for any number of events.
std::optional<std::string> EventsDiffer(Player &player, const engine::TextLine &line, const std::string &) {
	const std::vector<std::string> events = player.Events();
	// Each name has a blank on either side, so only whole names match. Expecting "start * win"
	// gives the pattern " start * win ", which fits " start  lose  win " and, with nothing for the
	// star, " start  win ".
	const std::string seen = fmt::format(" {} ", fmt::join(events, "  "));
	const std::string expected = line.text.value_or("");
	std::string pattern;
	for (const std::string_view name : engine::Split(expected, ' '))
		pattern += name == "*" ? "*" : fmt::format(" {} ", name);
	if (fnmatch(pattern.c_str(), seen.c_str(), 0) == 0)
		return std::nullopt;
	return fmt::format("the events were: {}", fmt::join(events, " "));
}

// A journey's texts can't hold double quotes, so those of the JSON are left out.
std::optional<std::string> ReportDiffers(Player &player, const engine::TextLine &line, const std::string &) {
	for (std::string report : player.Reports()) {
		std::erase(report, '"');
		if (report.find(line.text.value_or("")) != report.npos)
			return std::nullopt;
	}
	return "nothing like it was reported";
}

void AddPlatformSteps(Steps &steps) {
	steps["platform"] = [](Player &player, const engine::TextLine &line) {
		for (const auto &[question, answer] : line.values)
			player.Answer(question, answer);
	};
}

}
