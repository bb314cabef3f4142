#include "ui/common/loading/loading_window.h"

#include "engine/ui/progress_bar.h"
#include "framework/va_dozavu.h"
#include "player/language/preload_language_tool.h"

namespace Main {

void ShowTitle(engine::ui::Component &content) {
	if (PreloadLanguageTool::Language() == LanguageEnum::Chinese)
		content.Child<engine::ui::Text>("scene/text_title").SetText("不夜堡");
	const JXLite::GameSettings &settings = JXLite::VadoZavu::Settings();
	content.Child<engine::ui::Text>("text_version")
		.SetText(fmt::format("version:{}\nvcode:{}", settings.AppVer, settings.VersionCode));
}

void LoadingPresenter::OnOpened(const JXLite::Args &args) {
	if (const auto *opened = args.Find<std::function<void()>>(0))
		(*opened)();
}

// Just until what follows it stands: a new player sees the comic before the field, and no title between it and the
// notice.
engine::Task<> LoadingPresenter::DoCloseAnimation() {
	constexpr int frames = 2;
	for (int frame = 0; frame < frames; ++frame)
		co_await engine::NextFrame();
}

void LoadingPresenter::SetProgress(int percent) {
	Child<engine::ui::ProgressBar>("bar").SetValue(static_cast<float>(percent));
}

}
