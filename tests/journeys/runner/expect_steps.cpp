#include "tests/journeys/runner/player.h"

#include <algorithm>

#include "data/records/local_data_manager.h"
#include "engine/ui/list.h"
#include "player/heroes/hero_role_manager.h"
#include "tests/support/folders.h"

namespace journeys {
namespace {

std::optional<std::string> Seen(bool holds, const std::string &instead) {
	return holds ? std::nullopt : std::optional(instead);
}

bool HasLine(const std::vector<std::string> &lines, const std::string &part) {
	return std::any_of(lines.begin(), lines.end(),
					   [&](const std::string &line) { return line.find(part) != line.npos; });
}

// A window by its name, or by that of its package.
std::optional<std::string> WindowDiffers(Player &player, const std::string &name) {
	const engine::ui::Element *window = player.TryFind(name);
	return Seen(window && window->IsShown(), window ? name + " is hidden" : "no window " + name + " is open");
}

std::optional<std::string> RecordDiffers(Player &player, const engine::TextLine &line, const std::string &name) {
	player.Game(); // which must be running
	JXLite::DataBlock *record = JXLite::VadoZavu::DBMgr().GetDataBlockByName(name);
	if (!record)
		return "the game has loaded no record " + name;
	const JXLite::Json stored = JXLite::Json::parse(record->GetJSONString());
	for (const auto &[member, wanted] : line.values) {
		const JXLite::Json value = stored.value(member, JXLite::Json());
		if ((value.is_string() ? value.get<std::string>() : value.dump()) != wanted)
			return fmt::format("{} is {}", member, value.dump());
	}
	return std::nullopt;
}

std::optional<std::string> LineupDiffers(Player &player, const engine::TextLine &, const std::string &count) {
	player.Game();
	const size_t placed = Main::HeroRoleManager::Ins().GetAllHeroWithLocation().size();
	return Seen(std::to_string(placed) == count, fmt::format("{} heroes stand in the lineup", placed));
}

Questions AllQuestions() {
	Questions questions = {
		{"window",
		 [](Player &player, const engine::TextLine &, const std::string &path) { return WindowDiffers(player, path); }},
		{"nowindow",
		 [](Player &player, const engine::TextLine &, const std::string &path) {
			 return Seen(WindowDiffers(player, path).has_value(), path + " is open");
		 }},
		{"item", ItemDiffers},
		{"record", RecordDiffers},
		{"lineup", LineupDiffers},
		{"text",
		 [](Player &player, const engine::TextLine &line, const std::string &path) {
			 const std::string shown = player.Find(path).ShownText();
			 return Seen(shown == line.text.value_or(""), fmt::format("{} reads \"{}\"", path, shown));
		 }},
		{"says",
		 [](Player &player, const engine::TextLine &line, const std::string &) {
			 return Seen(Says(player.Engine().ui.Top(), line.text.value_or("")), "nothing on the screen says so");
		 }},
		{"page",
		 [](Player &player, const engine::TextLine &line, const std::string &path) {
			 auto &component = dynamic_cast<engine::ui::Component &>(player.Find(path));
			 const engine::ui::Controller *controller = component.FindController(line.Word(3));
			 if (!controller)
				 return std::optional(path + " has no controller " + line.Word(3));
			 return Seen(
				 controller->Page() == controller->FindPage(line.Word(4)),
				 fmt::format("{} stands on page {} {}", line.Word(3), controller->Page(), controller->PageName()));
		 }},
		{"visible", [](Player &player, const engine::TextLine &,
					   const std::string &path) { return Seen(player.Find(path).IsShown(), path + " is hidden"); }},
		{"hidden",
		 [](Player &player, const engine::TextLine &, const std::string &path) {
			 const engine::ui::Element *element = player.TryFind(path);
			 return Seen(!element || !element->IsShown(), path + " is visible");
		 }},
		{"apart",
		 [](Player &player, const engine::TextLine &line, const std::string &path) {
			 const std::string other(line.Word(3));
			 return Seen(!player.Find(path).RootArea().Overlaps(player.Find(other).RootArea()),
						 path + " overlaps " + other);
		 }},
		{"count",
		 [](Player &player, const engine::TextLine &line, const std::string &path) {
			 const auto *list = dynamic_cast<engine::ui::List *>(&player.Find(path));
			 if (!list)
				 return std::optional(path + " is no list");
			 return Seen(std::to_string(list->Count()) == line.Word(3), fmt::format("it has {} rows", list->Count()));
		 }},
		{"log",
		 [](Player &player, const engine::TextLine &line, const std::string &) {
			 return Seen(HasLine(player.Log(), line.text.value_or("")), "the log doesn't say so");
		 }},
		{"events", EventsDiffer},
		{"report", ReportDiffers},
		{"errors",
		 [](Player &player, const engine::TextLine &, const std::string &count) {
			 return Seen(std::to_string(player.Errors().size()) == count,
						 fmt::format("{} errors", player.Errors().size()));
		 }},
		{"nolog",
		 [](Player &player, const engine::TextLine &line, const std::string &path) {
			 if (path == "error")
				 return Seen(player.Errors().empty(),
							 player.Errors().empty() ? "" : "error: " + player.Errors().front());
			 return Seen(!HasLine(player.Log(), line.text.value_or("")), "the log does say so");
		 }},
	};
	AddDesktopQuestions(questions);
	AddBattleQuestions(questions);
	AddDiskQuestions(questions);
	AddServerQuestions(questions);
	return questions;
}

}

std::optional<std::string> Differs(Player &player, const engine::TextLine &line) {
	static const Questions questions = AllQuestions();
	const auto question = questions.find(line.Word(1));
	if (question == questions.end())
		throw Surprise("nothing is known about \"" + line.Word(1) + "\"");
	return question->second(player, line, line.Word(2));
}

void AddExpectSteps(Steps &steps) {
	steps["expect"] = [](Player &player, const engine::TextLine &line) {
		if (const auto instead = Differs(player, line))
			throw Surprise(*instead);
	};
	// The last word is the number of seconds to wait at most.
	steps["until"] = [](Player &player, const engine::TextLine &line) {
		const bool hasSubject = !line.text && (line.values.empty() || line.Word(1) == "monster");
		const bool hasLimit = line.words.size() > (hasSubject ? 3 : 2);
		const double most = hasLimit ? engine::ParseNumber(line.words.back()).value_or(10) : 10;
		std::string instead;
		for (double passed = 0; passed <= most;) {
			std::optional<std::string> seen;
			try {
				seen = Differs(player, line);
			} catch (const Surprise &surprise) { // what is asked about may still come
				seen = surprise.what();
			}
			if (!seen)
				return;
			instead = *seen;
			passed += player.Frame();
		}
		throw Surprise(fmt::format("{} after {} s", instead, most));
	};
	steps["screenshot"] = [](Player &player, const engine::TextLine &line) {
		player.Engine().Draw();
		player.Engine().screen.SavePicture(folders::Shots() / line.Word(1));
	};
}

}
