#include "hub/story/story_window.h"

#include "data/tables/hub_enums.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "data/ui_paths.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/sound/sound_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr double LingerMilliseconds = 300;

std::deque<const StoryCfg *> CalStoryList(int id) {
	std::deque<const StoryCfg *> lines;
	while (id != 0) {
		const StoryCfg *line = VadoZavu::TableMgr().GetTable<StoryCfg>().Find(id);
		if (!line || std::ranges::count(lines, line) > 0) {
			engine::LogError("Line {} of a dialogue {}", id, line ? "leads back to itself" : "is missing");
			break;
		}
		lines.push_back(line);
		id = line->NextID;
	}
	return lines;
}

}

void StoryPresenter::Play(int firstLine, std::function<void()> onEnd) {
	const Args args(firstLine, std::move(onEnd));
	if (auto &window = VadoZavu::UIMgr().ShowWindow<StoryPresenter>(args); window.GetIsLoadDone())
		window.StartStory(args);
}

void StoryPresenter::OnCreated() {
	OnClick("btn_mask", [this] { NewStroy(); });
	OnClick("btn_skip", [this] { SkipClick(); });
}

void StoryPresenter::StartStory(const Args &args) {
	_closing.Cancel();
	_isClose = false;
	_lines = CalStoryList(args.Get<int>(0));
	_callback = args.Get<std::function<void()>>(1);
	SetVisible("btn_skip", true);
	NewStroy();
}

void StoryPresenter::NewStroy() {
	if (_isClose)
		return;
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ClickTheButton);
	if (_lines.empty()) {
		JXLiteLog::Log("无新剧情了");
		return SkipClick();
	}
	SetView(*_lines.front());
	_lines.pop_front();
}

void StoryPresenter::SetView(const StoryCfg &line) {
	const StorySide side{line.Position};
	const bool hasSide = side == StorySide::Left || side == StorySide::Right;
	SetVisible("line", hasSide);
	if (!hasSide)
		return JXLiteLog::LogError("传入方向有误");
	SetPage("status", side == StorySide::Left ? "left" : "right");
	SetIcon("portrait", std::string(CommonDefine::PathDF::XCommon) + line.Character);
	SetVisible("plate", !line.NameKey.empty());
	SetText("text_name", line.NameKey.empty() ? "" : Tr(line.NameKey));
	SetText("text_dialog", line.StoryLang.empty() ? "" : LanguageManager::Ins().GetStoryString(line.StoryLang));
	Transition("speak").Play();
}

void StoryPresenter::SkipClick() {
	if (std::exchange(_isClose, true))
		return;
	SetVisible("line", false);
	SetVisible("btn_skip", false);
	StartWhileOpen(DelayCloseView().With(_closing.Token()));
	if (const std::function<void()> onEnd = std::exchange(_callback, nullptr))
		onEnd();
}

engine::Task<> StoryPresenter::DelayCloseView() {
	co_await engine::Milliseconds(LingerMilliseconds, engine::TimeKind::Unscaled);
	Close();
}

}
