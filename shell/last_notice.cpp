#include "shell/last_notice.h"

#include "engine/app/engine.h"
#include "engine/ui/box.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "framework/game.h"
#include "player/settings/setting_manager.h"

using namespace engine::ui;

namespace Main {
namespace {

struct Explanation {
	const char *title, *text;
};
struct Words {
	Explanation faults[3]; // by LastFault
	const char *quit;
};
constexpr Words English{
	{{"Caromhold can't start", "One of the game's own files is missing or damaged. Please install the game again. Your "
							   "saved game is untouched."},
	 {"Caromhold can't start", "Something went wrong while the game was starting. Please start it again. If this keeps "
							   "happening, send the words below to support."},
	 {"The way is blocked", "What comes next can't be loaded. Your game is saved. Please start it again. If this keeps "
							"happening, send the words below to support."}},
	"Quit"};
constexpr Words Chinese{
	{{"游戏无法启动", "游戏文件缺失或已损坏，请重新安装游戏。你的存档未受影响。"},
	 {"游戏无法启动", "游戏启动时出现问题，请重新启动。如果问题反复出现，请将下方的信息发送给客服。"},
	 {"前路受阻", "无法载入接下来的场景。进度已保存，请重新启动游戏。如果问题反复出现，请将下方的信息发送给客服。"}},
	"退出"};

// `attributes` as a layout would have them.
template <class T> T &Add(Component &parent, std::string_view attributes) {
	T &element = parent.Add(std::make_unique<T>(parent.GetRoot()));
	for (const std::string_view attribute : engine::Split(attributes, ' ')) {
		const std::vector<std::string_view> parts = engine::Split(attribute, '=');
		element.SetAttribute(parts.at(0), parts.at(1));
	}
	return element;
}

void AddText(Component &parent, std::string_view words, const std::string &attributes) {
	Text &text = Add<Text>(parent, "left=64 right=64 align=middle align-down=middle shrink=yes " + attributes);
	text.SetMarkup(false);
	text.SetText(words);
}

}

void ShowLastNotice(LastFault fault, const std::string &detail) {
	engine::Engine &engine = JXLite::Game::Current().engine;
	const Words &words = SettingManager::GetSystemLanguage() == LanguageEnum::Chinese ? Chinese : English;
	const auto &[title, text] = words.faults[static_cast<size_t>(fault)];
	Component &screen = Add<Button>(engine.ui.Top(), "left=0 right=0 top=0 bottom=0"); // takes every touch
	screen.name = "LastNotice";
	Add<Box>(screen, "left=0 right=0 top=0 bottom=0 fill=#17112E");
	Component &panel = Add<Component>(screen, "middle-x=0 middle-y=0 size=960,940");
	Add<Box>(panel, "left=0 right=0 top=0 bottom=0 round=48 fill=#2E2457");
	AddText(panel, title, "top=64 h=96 font=64 color=#FFC94D");
	AddText(panel, text, "top=184 h=320 font=44 color=#FFF4DC");
	AddText(panel, detail, "top=528 h=168 font=32 color=#B3A8DE");
	Button &quit = Add<Button>(panel, "middle-x=0 bottom=72 size=392,128");
	quit.name = "btn_quit";
	Add<Box>(quit, "left=0 right=0 top=0 bottom=0 round=40 fill=#FFB62E");
	AddText(quit, words.quit, "top=0 bottom=0 font=52 color=#3A2208");
	quit.onClick.Set([&engine] { engine.Quit(); });
}

}
