/*
 * Asks the player what to do about the saves and doesn't take silence for an answer.
 * ShowSavesNotice shares an optional choice with the window, whose buttons fill it in, and shows
 * the notice again until it holds a value. AskToRetrySaves builds on this and quits the game
 * unless the player retries.
 */
#include "ui/common/saves_notice_window.h"

#include "engine/app/engine.h"
#include "engine/core/format_text.h"
#include "framework/game.h"
#include "framework/scene/scene_manager.h"
#include "player/language/preload_language_tool.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {
using Choice = std::shared_ptr<std::optional<bool>>;
}

void SavesNoticePresenter::OnOpened(const Args &args) {
	const auto notice = args.Get<SavesNotice>(0);
	SetText("title_content", engine::FormatText(PreloadLanguageTool::GetString(notice.text), notice.subject));
	SetText("text_folder", notice.folder.string());
	const auto offer = [&](const char *button, const std::string &key, bool isFirst) {
		SetVisible(button, !key.empty());
		SetTitle(button, key.empty() ? "" : PreloadLanguageTool::GetString(key));
		// The choice is shared, so it outlives both window and coroutine. value_or keeps the first
		// answer if a second tap follows before the window has gone.
		OnClick(button, [this, isFirst, choice = args.Get<Choice>(1)] {
			*choice = choice->value_or(isFirst);
			Close();
		});
	};
	offer("btn_first", notice.firstChoice, true);
	offer("btn_second", notice.secondChoice, false);
}

engine::Task<bool> ShowSavesNotice(SavesNotice notice) {
	const auto isGone = [] { return !VadoZavu::UIMgr().IsOnScreen<SavesNoticePresenter>(); };
	const Choice choice = std::make_shared<std::optional<bool>>();
	while (!choice->has_value()) {
		// A notice put up during a scene change could vanish with the old scene, so this waits for
		// the change to end.
		co_await engine::Until([&] { return isGone() && !VadoZavu::SceneMgr().IsSwitchScene(); });
		VadoZavu::UIMgr().ShowWindow<SavesNoticePresenter>(Args(notice, choice));
		co_await engine::Until(isGone);
	}
	co_return **choice;
}

engine::Task<> AskToRetrySaves(std::filesystem::path folder) {
	const SavesNotice notice{"Saves_Closed_Text", folder, "Saves_Retry", "Saves_Quit"};
	const bool retries = co_await ShowSavesNotice(notice);
	if (!retries)
		co_await QuitGame();
}

engine::Task<> QuitGame() {
	Game::Current().engine.Quit();
	// Never true: the awaiting flow must not go on while the engine shuts down.
	co_await engine::Until([] { return false; });
}

}
