#include "tasks/activities/activity_window.h"

#include "engine/ui/graph.h"
#include "player/time/time_tools.h"
#include "player/tools/effect_tools.h"
#include "tasks/activities/operation_activity_manager.h"

namespace Main::ActivityWindow {

void CreateEffects(JXLite::Pane window, std::string_view ui) {
	constexpr int graphs = 4;
	for (int number = 1; number <= graphs; ++number)
		if (auto *graph =
				dynamic_cast<engine::ui::Graph *>(window.Content().FindChild(fmt::format("graph_{}", number))))
			CommonTools::CreatEffect(*graph, fmt::format("Effects/Combat/{}_{}", ui, number));
}

std::string TimeLeft(EActivityType type) {
	const int64_t left = OperationActivityManager::Ins().GetActivityEndTime(type) - CommonTools::GetUtcTimeStamp() - 1;
	return left < 0 ? "" : CommonTools::GetRemainFormatTime(left);
}

}
