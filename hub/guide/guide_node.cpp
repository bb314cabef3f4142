#include "hub/guide/guide_node.h"

#include "battle/game_manager.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "hub/guide/guide_manager.h"
#include "hub/guide/guide_window.h"
#include "hub/story/story_window.h"
#include "player/profile/player_manager.h"
#include "ui/common/chapter_interlude_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr double PauseMilliseconds = 200; // before a step, so that the last tap isn't taken for its own

bool Points(const GuideConfigCfg &step) {
	const auto type = static_cast<GuideType>(step.Type);
	return type == GuideType::Map || type == GuideType::UI;
}

engine::Task<> Point(const GuideConfigCfg &step, std::function<void()> done) {
	VadoZavu::UIMgr().ShowWindow<GuideBgPresenter>();
	co_await engine::Milliseconds(PauseMilliseconds, engine::TimeKind::Unscaled);
	GuidePresenter::Show(step, std::move(done));
}

// No tap gets through between two steps: it might close the window that the next one points into. Nor does light where
// both darken the rest.
engine::Task<> Next(const GuideConfigCfg &last) {
	UIManager &windows = VadoZavu::UIMgr();
	const auto *step = VadoZavu::TableMgr().GetTable<GuideConfigCfg>().Find(last.NextId);
	const bool points = step && Points(*step);
	engine::Living next;
	if (points && last.IsMask == 1 && step->IsMask == 1)
		windows.ExpectAnother(next);
	windows.ShowWindow<GuideBgPresenter>();
	co_await engine::Until([&] { return !windows.IsOnScreen<GuidePresenter>(); });
	if (!points)
		windows.HideWindow<GuideBgPresenter>();
	GuideManager::Ins().DoGuide(last.NextId);
	if (points)
		co_await engine::Until([&] { return windows.IsOnScreen<GuidePresenter>(); });
}

engine::Task<> ShowCard(std::function<void()> done) {
	co_await VadoZavu::UIMgr().ShowWindowAsync<ChapterInterludePresenter>(Args(std::move(done)));
	GuideManager::Ins().CheckSimGuide();
}

DOvid::GameManager *BattleOf(const GuideConfigCfg &step) {
	return static_cast<GuideType>(step.Type) == GuideType::Map ? DOvid::GameManager::Ins() : nullptr;
}

}

void GuideNode::DoGuide() {
	const std::function<void()> done = [self = shared_from_this()] { self->Done(); };
	if (DOvid::GameManager *battle = BattleOf(_config))
		battle->HoldTime(*this);
	switch (static_cast<GuideType>(_config.Type)) {
		case GuideType::Story: return StoryPresenter::Play(_config.StoryId, done);
		case GuideType::Map:
		case GuideType::UI: return GuideManager::Ins().Start(Point(_config, done));
		case GuideType::Interlude: return GuideManager::Ins().Start(ShowCard(done));
	}
}

void GuideNode::Done() {
	GuideManager &guide = GuideManager::Ins();
	guide.CurGuideId = 0;
	if (DOvid::GameManager *battle = BattleOf(_config))
		battle->ReleaseTime(*this);
	if (!PlayerManager::Ins().CheckGuideComplete(_config.ID))
		guide.OnCompleteGuide(_config);
	if (_config.NextId > 0)
		guide.Start(Next(_config));
}

}
