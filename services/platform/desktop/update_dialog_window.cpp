/*
 * Joins the translated label and the running version into one text, and has the button quit the
 * engine.
 */
#include "services/platform/desktop/update_dialog_window.h"

#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/language/preload_language_tool.h"

namespace JXLite::Desktop {

void UpdateDialogPresenter::OnCreated() {
	SetText("text_version", Main::PreloadLanguageTool::GetString("UpdateDialog_Version") + VadoZavu::Settings().AppVer);
	OnClick("btn_quit", [] { Game::Current().engine.Quit(); });
}

}
