// Shows what the engine can draw, page by page, to be looked at:
//
//	gallery                                          a window; the arrow keys turn the pages
//	gallery --page clips --show hero-wick --out clips.png --at 2 --size 1080x2340
//	gallery --page all --out shots --language chinese     every page, into a folder
//
// --show leaves on a page only what has these letters in its name. Any error in the log makes it fail.

#include <cstdio>
#include <cstdlib>
#include <iostream>

#include "engine/core/log.h"
#include "tests/gallery/page.h"
#include "tests/support/folders.h"

namespace {

using namespace engine;
using namespace gallery;

// An empty `out` means a window; anything else means pictures.
struct Options {
	std::string page = "figures", show, language = "english";
	std::filesystem::path out;
	float at = 1; // seconds
	int width = 1080, height = 2340;
};

// Takes the words in pairs of name and value, so a name left alone at the end fails: "--page clips
// --at" is refused. An unknown name and a size that isn't two numbers joined by "x" fail in the
// same last test. A time that isn't a number reads as 0.
bool Read(int count, char **words, Options &options) {
	for (int i = 1; i < count; i += 2) {
		const std::string_view name = words[i];
		if (i + 1 == count)
			return false;
		const char *value = words[i + 1];
		if (name == "--page")
			options.page = value;
		else if (name == "--show")
			options.show = value;
		else if (name == "--language")
			options.language = value;
		else if (name == "--out")
			options.out = value;
		else if (name == "--at")
			options.at = static_cast<float>(std::atof(value));
		else if (name != "--size" || std::sscanf(value, "%dx%d", &options.width, &options.height) != 2)
			return false;
	}
	return true;
}

size_t FindPage(const std::string &name) {
	for (size_t i = 0; i < Pages().size(); ++i)
		if (Pages()[i].name == name)
			return i;
	// The first page is shown all the same, but the logged error makes the exit code 1.
	LogError("There is no page {}", name);
	return 0;
}

void Open(Engine &engine, size_t page, const std::string &show) {
	// The world and the interface are emptied separately, since a page may have filled either;
	// otherwise the old page would stay under the new one.
	engine.world.Clear();
	engine.ui.Top().DestroyChildren();
	Pages()[page].fill(engine, show);
}

void Save(Engine &engine, size_t page, const Options &options, const std::filesystem::path &file) {
	constexpr double frame = 1.0 / 60;
	Open(engine, page, options.show);
	// Moves the game's time on without waiting for a clock: one second is about 60 steps. With 0
	// nothing is stepped, and the page is drawn as it was filled.
	for (double time = 0; time < options.at; time += frame)
		engine.Step(frame);
	engine.Draw();
	if (!engine.screen.SavePicture(file))
		LogError("{} can't be written", file.string());
}

void SaveAll(Engine &engine, const Options &options) {
	std::filesystem::create_directories(options.out);
	for (size_t page = 0; page < Pages().size(); ++page)
		Save(engine, page, options, options.out / (std::string(Pages()[page].name) + ".png"));
}

// Turns the pages as the player asks.
class PageTurner final : public Component {
public:
	explicit PageTurner(size_t page, std::string show) : _page(page), _show(std::move(show)) {}

	void OnFrame() override {
		const Input &input = GetEngine().input;
		const size_t count = Pages().size();
		size_t next = _page;
		if (input.WentKeyDown(SDLK_RIGHT) || input.WentKeyDown(SDLK_SPACE))
			next = (_page + 1) % count;
		// `count` is added first because size_t has no negatives: from page 0 of 18 this gives 17.
		// When both directions are pressed in one frame, this one wins.
		if (input.WentKeyDown(SDLK_LEFT))
			next = (_page + count - 1) % count;
		if (next != _page)
			Open(GetEngine(), _page = next, _show);
	}

private:
	size_t _page;
	std::string _show;
};

void Browse(Engine &engine, const Options &options) {
	const size_t page = FindPage(options.page);
	Open(engine, page, options.show);
	Node &turner = engine.world.Add("Pages");
	// Open clears the world from inside the turner's own OnFrame, so its node has to outlive the
	// clearing.
	turner.KeepAcrossScenes();
	turner.Add<PageTurner>(page, options.show);
	engine.Run();
}

}

int main(int count, char **words) {
	Options options;
	if (!Read(count, words, options)) {
		std::cerr << "gallery [--page NAME] [--show PART-OF-A-NAME] [--out FILE.png] [--at SECONDS] [--size WxH] "
					 "[--language chinese]\n";
		return 2;
	}
	int errors = 0;
	// Stands before the engine, so errors from its start count too. It needs a name: a temporary
	// would stop listening at once.
	const LogListener listener([&](LogLevel level, std::string_view) { errors += level == LogLevel::Error; });
	const bool isPicture = !options.out.empty();
	EngineSettings settings;
	settings.assets = folders::Assets();
	settings.screen = {"Gallery", options.width, options.height, !isPicture};
	// A window takes the default size, so --size matters only for pictures.
	if (!isPicture)
		settings.screen = {"Gallery"};
	settings.hasSound = !isPicture;
	// A fixed seed gives the same random numbers in each run, so pictures can be compared.
	settings.seed = 1;
	Engine engine(settings);
	UseLayouts(engine, options.language == "chinese");
	if (!isPicture)
		Browse(engine, options);
	else if (options.page == "all")
		SaveAll(engine, options);
	else
		Save(engine, FindPage(options.page), options, options.out);
	return errors ? 1 : 0;
}
