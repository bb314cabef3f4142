#include "account/settings/version_update_window.h"

#include "account/support/community_window.h"
#include "framework/game.h"
#include "player/language/preload_language_tool.h"

namespace Main {

void VersionUpdatePresenter::OnCreated() {
	using PreloadLanguageTool::GetString;
	SetText("text_title", GetString("VersionUpdate_01"));
	SetText("com_text", GetString("VersionUpdate_02"));
	SetTitle("btn_sure", GetString("VersionUpdate_03"));
	SetText("text_closeTag", GetString("VersionUpdate_CloseTag"));
	for (const std::string_view forDevelopers : {"btn_close", "text_closeTag"})
		SetVisible(forDevelopers, JXLite::Game::Current().config.GMOrderEnable);
	CloseOn({"btn_close"});
	OnClick("btn_sure", OpenCommunityPage);
}

}
