// Draws one component of a layout into a PNG, so that it can be looked at without playing the game up to it:
//
//	show_layout content MainLevelWin level.png                 the component "Main", 1080 x 2340
//	show_layout content Common/ButtonAmber b.png 1920 chinese  at another height, in the other language
//	show_layout content CityWin c.png action/tab=1 open=0.2    with pages turned, or a transition at a moment

#include <algorithm>
#include <iostream>
#include <map>
#include <span>
#include <string>

#include "data/tables/row_reader.h"
#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/text_tree.h"

using namespace engine;

namespace {

using Texts = std::map<std::string, std::string, std::less<>>;

// From the plain tables, since the packed ones need the game to be read.
Texts ReadTexts(std::string_view language) {
	Texts texts;
	for (const auto &file : std::filesystem::directory_iterator(CONTENT_FOLDER "/tables")) {
		const std::string table = ReadFile(file).value_or("");
		JXLite::RowReader rows(table);
		if (!rows.Next())
			continue;
		const auto column = [&](std::string_view name) {
			return static_cast<size_t>(std::ranges::find(rows.Cells(), name) - rows.Cells().begin());
		};
		const size_t key = column("Key"), text = column(language);
		while (rows.Next() && std::max(key, text) < rows.Cells().size())
			texts.emplace(rows.Cells()[key], rows.Cells()[text]);
	}
	return texts;
}

// "state=done", "action/open=0.2"
void Apply(ui::Component &shown, std::string_view setting) {
	const auto sides = Split(setting, '=');
	const size_t slash = sides[0].rfind('/');
	const std::string_view name = sides[0].substr(slash + 1); // npos + 1 is 0
	ui::Component &owner = slash == setting.npos ? shown : shown.Child<ui::Component>(sides[0].substr(0, slash));
	if (ui::Controller *controller = owner.FindController(name))
		controller->SetPage(sides.back());
	else if (ui::Transition *transition = owner.FindTransition(name)) {
		transition->Play();
		transition->Update(ParseNumber(sides.back()).value_or(0));
	} else
		LogError("{} has neither a controller nor a transition {}", owner.name, name);
}

}

int main(int count, char **words) {
	if (count < 4) {
		std::cerr << "show_layout CONTENT PACKAGE[/COMPONENT] FILE.png [HEIGHT] [chinese] [CONTROLLER=PAGE] "
					 "[TRANSITION=SECONDS]\n";
		return 2;
	}
	int errors = 0;
	const LogListener listener([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
	EngineSettings settings;
	settings.assets = words[1];
	settings.screen = {"Layout", 1080, 2340, false};
	settings.hasSound = false;
	bool isChinese = false;
	std::vector<std::string_view> changes;
	for (const std::string_view word : std::span(words + 4, words + count))
		if (const auto height = ParseNumber(word))
			settings.screen.height = static_cast<int>(*height);
		else if (word == "chinese")
			isChinese = true;
		else
			changes.push_back(word);

	Engine engine(settings);
	engine.ui.translate = [texts = ReadTexts(isChinese ? "Chinese" : "English")](std::string_view key) {
		if (const auto found = texts.find(key); found != texts.end())
			return found->second;
		LogError("There is no text {}", key);
		return std::string(key);
	};
	engine.ui.GetLayouts().showsSamples = true;
	const std::string address = words[2];
	ui::Component &shown = engine.ui.Top().Add(
		engine.ui.GetLayouts().Create(address.find('/') == address.npos ? address + "/Main" : address));
	engine.Step(0); // virtual lists find their rows
	for (const std::string_view change : changes)
		Apply(shown, change);
	shown.SetPosition((engine.screen.RootSize() - shown.Size()) / 2.0f);
	engine.Draw();
	if (!engine.screen.SavePicture(words[3]))
		LogError("{} can't be written", words[3]);
	return errors ? 1 : 0;
}
