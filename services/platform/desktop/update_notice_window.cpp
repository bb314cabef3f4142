#include "services/platform/desktop/update_notice_window.h"

#include "engine/app/engine.h"
#include "framework/game.h"

namespace JXLite::Desktop {

void UpdateNoticePresenter::OnCreated() {
	SetText("text_version", "Your version: " + VadoZavu::Settings().AppVer);
	OnClick("btn_quit", [] { Game::Current().engine.Quit(); });
}

}
