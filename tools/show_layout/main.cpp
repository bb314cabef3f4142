// Draws one component of a layout into a PNG, so that it can be looked at without playing the game up to it:
//
//	show_layout content MainLevelWin /tmp/level.png            the component "Main", 1080 x 2340
//	show_layout content Common/ButtonAmber /tmp/b.png 1920      at another height
//	show_layout content CityWin /tmp/c.png 2340 tab=1 open=0.2  with pages turned, or a transition at a moment

#include <cstdlib>
#include <iostream>
#include <string>

#include "engine/app/engine.h"
#include "engine/core/log.h"
#include "engine/core/text_tree.h"
#include "engine/ui/layouts.h"
#include "engine/ui/list.h"

using namespace engine;

namespace {

void Apply(ui::Component &component, const std::string &setting) {
	const auto sides = Split(setting, '=');
	const std::string_view name = sides[0];
	if (ui::Controller *controller = component.FindController(name))
		controller->SetPage(sides.back());
	else if (ui::Transition *transition = component.FindTransition(name)) {
		transition->Play();
		transition->Update(ParseNumber(sides.back()).value_or(0));
	} else
		LogError("{} has neither a controller nor a transition {}", component.name, name);
}

// Lists have as many rows as their layout gives as a sample.
void FillLists(ui::Component &component) {
	if (auto *list = dynamic_cast<ui::List *>(&component); list && list->sampleCount > 0)
		list->SetCount(list->sampleCount);
	for (const auto &child : component.Children())
		if (auto *inner = dynamic_cast<ui::Component *>(child.get()))
			FillLists(*inner);
}

}

int main(int count, char **words) {
	if (count < 4) {
		std::cerr << "show_layout ASSETS PACKAGE[/COMPONENT] FILE.png [HEIGHT] [CONTROLLER=PAGE] [TRANSITION=SECONDS]\n";
		return 2;
	}
	int errors = 0;
	const LogListener listener([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
	EngineSettings settings;
	settings.assets = words[1];
	settings.screen = {"Layout", 1080, count > 4 ? std::atoi(words[4]) : 2340, false};
	settings.hasSound = false;
	Engine engine(settings);

	const std::string address = words[2];
	const size_t slash = address.find('/');
	ui::Component &shown = engine.ui.Top().Add(
		engine.ui.GetLayouts().Create(address.substr(0, slash), slash == address.npos ? "Main" : address.substr(slash + 1)));
	FillLists(shown);
	for (int i = 5; i < count; ++i)
		Apply(shown, words[i]);
	engine.ui.ArrangeNow();
	if (shown.Width() < engine.screen.RootSize().x)
		shown.SetPosition((engine.screen.RootSize() - shown.Size()) / 2.0f);
	engine.Draw();
	if (!engine.screen.SavePicture(words[3]))
		LogError("{} can't be written", words[3]);
	return errors ? 1 : 0;
}
