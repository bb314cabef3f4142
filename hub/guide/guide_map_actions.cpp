#include "hub/guide/guide_map_actions.h"

#include "battle/drops/drop_item.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/battle_window.h"
#include "battle/windows/x_open_comic_window.h"
#include "data/event_ids.h"
#include "data/game_config.h"
#include "hub/guide/guide_manager.h"
#include "hub/guide/guide_window.h"
#include "ui/common/loading/loading_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace DOvid;
using namespace Main::GameConfig::Guide;

namespace Main::GuideMapAction {
namespace {

bool PointAtKeeper(GuidePresenter &window) {
	window.OnRefreshMapGuidePos(BattleWindow::Hero().HitPoint());
	window.ClickMapCallback = window.ClickMapMaskCallback = OnClickMap;
	return true;
}

// Without a small one the hole stays where the table has it.
bool PointAtMonster(GuidePresenter &window) {
	const auto &monsters = BattleWindow::Battle().Entities().Monsters();
	const auto small = std::ranges::find_if(monsters, [](const auto *monster) { return monster->Shape.size() == 1; });
	if (small != monsters.end())
		window.OnRefreshMapGuidePos((*small)->Position());
	window.ClickMapCallback = window.ClickMapMaskCallback = OnClickMap;
	return true;
}

bool ShowSlide(GuidePresenter &window) {
	constexpr float fromSide = 100, handWidth = 80;
	constexpr float fromFoot = 760; // above the keeper: a finger below him throws flat at the walls
	const engine::Vec2 screen = window.Content().Size();
	window.OnRefreshMapGuidePos({0, -2});
	window.SetHandShow({fromSide, screen.y - fromFoot}, {screen.x - fromSide - handWidth, screen.y - fromFoot});
	return true;
}

bool PointAtTwinFlame(GuidePresenter &window) {
	const engine::Ref<DropItem> drop = GuideMapAction105::Ins().DropItem;
	if (!drop || !drop->IsWaiting())
		return false;
	window.OnRefreshMapGuidePos(drop->GetNode().WorldPosition());
	window.ClickMapCallback = [drop] {
		if (drop)
			drop->SetFly2Player();
		OnClickMap();
	};
	return true;
}

// No step is shown, and no window holds the battle.
bool IsBattleRunning() {
	return GameManager::Ins() && GameManager::Ins()->GetCurTimeSpeedState() != TimeSpeedState::Pause;
}

}

bool DoAction(int stepId, GuidePresenter &window) {
	constexpr std::pair<int, bool (*)(GuidePresenter &)> actions[] = {
		{Guide100, PointAtKeeper}, {Guide101, PointAtMonster}, {Guide102, ShowSlide}, {Guide105, PointAtTwinFlame}};
	for (const auto &[id, action] : actions)
		if (id == stepId)
			return GameManager::Ins() && action(window);
	engine::LogError("Step {} of the guide has nothing to point at on the field", stepId);
	return false;
}

void OnClickMap() {
	VadoZavu::EventMgr().SendMessage(EventConfig::Guide::CompleteGuide);
}

engine::Task<> ShowGuide() {
	constexpr std::pair<double, int> opening[] = {{500, Guide100}, {1000, Guide101}, {500, Guide102}}; // ms, step
	if (!GuideManager::IsStepOpen(Guide102))
		co_return;
	engine::Living untilComic;
	GameManager::Ins()->HoldTime(untilComic);
	co_await engine::Until([] { return !VadoZavu::UIMgr().GetWindow<LoadingPresenter>(); });
	co_await VadoZavu::UIMgr().ShowWindowAsync<XOpenComicPresenter>();
	GameManager::Ins()->ReleaseTime(untilComic);
	for (const auto &[pause, step] : opening) {
		co_await engine::Milliseconds(pause);
		co_await engine::Until(IsBattleRunning);
		GuideManager::Ins().DoGuide(step);
	}
}

// The kill that dropped it may have brought a level, too: that comes first.
engine::Task<> ShowTwinFlame(engine::Ref<DropItem> drop) {
	co_await engine::Until(IsBattleRunning);
	if (!drop || !drop->IsWaiting())
		co_return;
	GuideMapAction105::Ins().DropItem = drop;
	GuideManager::Ins().CheckAndDoGuide(Guide105);
}

}
