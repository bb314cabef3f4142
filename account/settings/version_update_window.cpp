#include "account/settings/version_update_window.h"

#include "engine/core/format_text.h"
#include "framework/game.h"
#include "player/language/preload_language_tool.h"
#include "player/tools/desktop_tools.h"

namespace Main {

void VersionUpdatePresenter::OnCreated() {
	using PreloadLanguageTool::GetString;
	SetText("text_title", GetString("VersionUpdate_01"));
	SetText("com_text", engine::FormatText(GetString("VersionUpdate_02"), "Google Store"));
	SetTitle("btn_sure", GetString("VersionUpdate_03"));
	SetText("text_closeTag", GetString("VersionUpdate_CloseTag"));
	for (const std::string_view forDevelopers : {"btn_close", "text_closeTag"})
		SetVisible(forDevelopers, JXLite::Game::Current().config.GMOrderEnable);
	CloseOn({"btn_close"});
	OnClick("btn_sure", CommonTools::OpenStorePage);
}

}
