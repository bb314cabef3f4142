/*
 * Shows the running version after its translated label, and ends the engine's run when the button
 * is clicked.
 */
#include "services/platform/desktop/update_notice_window.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/language/preload_language_tool.h"

namespace JXLite::Desktop {

void UpdateNoticePresenter::OnCreated() {
	SetText("text_version", Main::PreloadLanguageTool::GetString("UpdateNotice_Version") + VadoZavu::Settings().AppVer);
	OnClick("btn_quit", [] { Game::Current().engine.Quit(); });
}

}
