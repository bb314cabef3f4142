#include "tests/journeys/runner/numbers.h"
#include "tests/journeys/runner/player.h"

#include "data/event_ids.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "framework/events/event_controller.h"
#include "hub/campaign/main_level_window.h"
#include "ui/ui_manager.h"

using JXLite::VadoZavu;

namespace journeys {
namespace {

Main::LevelData &Campaign(Player &player) {
	player.Game(); // which must be running
	return VadoZavu::DBMgr().Load<Main::LevelData>();
}

}

void AddCampaignSteps(Steps &steps) {
	steps["reach"] = [](Player &player, const engine::TextLine &line) {
		Main::LevelData &campaign = Campaign(player);
		campaign.CurrentLevel = NumberAt(line, 1);
		campaign.CurrentChapterLevel = NumberAt(line, 1);
		campaign.MaxLayer = line.words.size() > 2 ? NumberAt(line, 2) : 0;
		if (auto *window = VadoZavu::UIMgr().GetWindow<Main::MainLevelPresenter>())
			window->OpenRefreshView();
	};
	steps["claimed"] = [](Player &player, const engine::TextLine &line) {
		Campaign(player).UpdateLevelBox(Main::LevelData::LevelBoxId(NumberAt(line, 1), NumberAt(line, 2)));
		VadoZavu::StrEventMgr().Notify(Main::EventConfig::EventMainLevelBoxRedPoint);
	};
}

}
