/*
 * Connects the gallery's layouts and their Chinese texts to the engine's interface, and makes
 * pages that show one layout each. UseLayouts has to run before such a page is opened, because the
 * page creates its layout by address at that moment.
 */
#include "tests/gallery/page.h"

#include <map>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/text_tree.h"
#include "tests/support/folders.h"

namespace gallery {

using namespace engine;

namespace {

const std::filesystem::path Folder = folders::Tests() / "gallery/ui";

// The key of a text is its English.
std::map<std::string, std::string, std::less<>> ReadChinese() {
	std::map<std::string, std::string, std::less<>> texts;
	// A file that can't be read gives no texts. Lines without exactly one '^' are skipped, and of
	// two equal keys the first stays.
	const std::string file = ReadFile(Folder / "chinese.txt").value_or("");
	for (const std::string_view line : Split(file, '\n'))
		if (const auto sides = Split(line, '^'); sides.size() == 2)
			texts.emplace(sides[0], sides[1]);
	return texts;
}

}

void UseLayouts(Engine &engine, bool isChinese) {
	engine.ui.GetLayouts().AddFolder(Folder);
	engine.ui.GetLayouts().showsSamples = true;
	// The lookup runs in English too, so a text without Chinese is logged in either language, and
	// an error in the log fails the run.
	engine.ui.translate = [isChinese, chinese = ReadChinese()](std::string_view english) {
		const auto found = chinese.find(english);
		if (found == chinese.end())
			LogError("\"{}\" has no Chinese", english);
		return isChinese && found != chinese.end() ? found->second : std::string(english);
	};
}

Page LayoutPage(std::string_view name, std::string_view address) {
	// Keeps a view, not a copy, so the address must outlive the page; literals do.
	return {name, [address](Engine &engine, const std::string &) {
				ui::Component &shown = engine.ui.Top().Add(engine.ui.GetLayouts().Create(address));
				if (ui::Transition *opening = shown.FindTransition("open"))
					opening->Play();
			}};
}

}
