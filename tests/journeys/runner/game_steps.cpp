#include "tests/journeys/runner/numbers.h"

#include <chrono>
#include <cmath>
#include <sstream>

namespace journeys {
namespace {

// "IsOpenGuide=false Language=1"
nlohmann::json ReadSettings(const engine::TextLine &line) {
	nlohmann::json settings = nlohmann::json::object();
	for (const auto &[name, value] : line.values) {
		settings[name] = nlohmann::json::parse(value, nullptr, false);
		if (settings[name].is_discarded())
			settings[name] = value;
	}
	return settings;
}

// "new-player", "greeted"
void ReadWelcome(Player &player, const engine::TextLine &line) {
	player.isGuided |= line.Word(1) == "new-player";
	player.isGreeted |= player.isGuided || line.Word(1) == "greeted";
}

}

double ReadTime(const std::string &text) {
	std::tm parts{};
	std::istringstream stream(text);
	stream.imbue(std::locale::classic());
	constexpr int length = 20;
	if (text.size() != length || !(stream >> std::ws) || !strptime(text.c_str(), "%Y-%m-%dT%H:%M:%SZ", &parts))
		throw Surprise(text + " is no time such as 2026-01-05T23:59:50Z");
	return static_cast<double>(timegm(&parts));
}

void AddGameSteps(Steps &steps) {
	auto settings = std::make_shared<nlohmann::json>(nlohmann::json::object());
	steps["start"] = [settings](Player &player, const engine::TextLine &line) {
		*settings = ReadSettings(line);
		ReadWelcome(player, line);
		player.Start(*settings);
	};
	steps["restart"] = [settings](Player &player, const engine::TextLine &line) {
		settings->update(ReadSettings(line));
		ReadWelcome(player, line);
		player.Stop();
		player.Start(*settings);
	};
	steps["without"] = [](Player &player, const engine::TextLine &line) { player.TakeAway(line.Word(1)); };
	steps["skip"] = [](Player &player, const engine::TextLine &line) {
		if (line.Word(1) != "announcement")
			throw Surprise("only the announcement can be skipped");
		player.skipsAnnouncement = true;
	};
	steps["stop"] = [](Player &player, const engine::TextLine &) { player.Stop(); };
	steps["kill"] = [](Player &player, const engine::TextLine &) { player.Kill(); };
	steps["clock"] = [](Player &player, const engine::TextLine &line) { player.SetWallTime(ReadTime(line.Word(1))); };
	steps["midnight"] = [](Player &player, const engine::TextLine &line) {
		constexpr double day = 24 * 60 * 60, secondsLeft = 3;
		const double today = std::floor((player.Engine().clock.WallNow() + secondsLeft) / day);
		player.SetWallTime((today + engine::ParseNumber(line.Word(1)).value_or(1)) * day - secondsLeft);
	};
	steps["locale"] = [](Player &player, const engine::TextLine &line) {
		player.locale = {line.Word(1), line.Word(2)};
	};
	steps["renderer"] = [](Player &player, const engine::TextLine &line) { player.renderer = line.Word(1); };
	steps["minimise"] = steps["restore"] = [](Player &player, const engine::TextLine &line) {
		player.Engine().sight.SetLost(line.Word(0) == "minimise");
		player.Frame();
	};
	steps["live"] = [](Player &player, const engine::TextLine &line) {
		const bool isOff = line.Word(1) == "off";
		player.SetLive(isOff ? std::nullopt : std::optional<uint64_t>(NumberAt(line, 1)));
	};
	steps["wait"] = [](Player &player, const engine::TextLine &line) {
		player.Wait(engine::ParseNumber(line.Word(1)).value_or(0));
	};
}

}
