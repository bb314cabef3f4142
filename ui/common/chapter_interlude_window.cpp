#include "ui/common/chapter_interlude_window.h"

#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/scene/scene_manager.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "player/tools/chapter_tools.h"

using namespace JXLite;
using Main::SystemDefine::SoundNameDefine;

namespace Main {

void ChapterInterludePresenter::OnCreated() {
	OnClick("loader_mask", [this] { OnMaskClick(); });
}

void ChapterInterludePresenter::OnOpened(const Args &args) {
	_callback = args.Get<std::function<void()>>(0);
	_isLeaving = false;
	SoundManager::Ins().PlayBgm(SoundNameDefine::StorySound, true);
	RefreshView();
}

void ChapterInterludePresenter::RefreshView() {
	const auto *chapter = VadoZavu::TableMgr().GetTableData<TaskMainCfg>(CommonTools::GetCurChapter());
	if (!chapter)
		return;
	const LanguageManager &language = LanguageManager::Ins();
	SetIcon("picture", chapter->Picture);
	SetText("text_chapter", language.GetTaskString(chapter->SortLanguage));
	SetText("text_title", language.GetTaskString(chapter->NameLanguage));
	SetText("text_story", language.GetTaskString(chapter->StoryLanguage));
}

void ChapterInterludePresenter::OnMaskClick() {
	if (!Transition("open").IsPlaying() && !std::exchange(_isLeaving, true))
		StartWhileOpen(Dismiss());
}

engine::Task<> ChapterInterludePresenter::Dismiss() {
	co_await Transition("close").Show();
	if (const std::function<void()> callback = std::exchange(_callback, nullptr))
		callback();
	Close();
}

void ChapterInterludePresenter::OnClosed() {
	const BaseScene *scene = VadoZavu::SceneMgr().CurScene();
	if (!scene)
		return;
	const bool isHub = scene->Type() == SceneType::SimScene;
	SoundManager::Ins().PlayBgm(isHub ? SoundNameDefine::BackgroundMusic : SoundNameDefine::BattleBackgroundMusic,
								true);
}

}
