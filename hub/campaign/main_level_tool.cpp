#include "hub/campaign/main_level_tool.h"

#include <algorithm>

#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int WholeLevel = 100; // percent

const LevelData &Campaign() {
	return VadoZavu::DBMgr().Load<LevelData>();
}

EBoxState StateOf(const MainLevelBoxStruct &box) {
	const LevelData &campaign = Campaign();
	if (std::ranges::count(*campaign.LevelBox, box.BoxId) > 0)
		return EBoxState::Opened;
	const bool isEarned = box.LevelId < campaign.CurrentLevel ||
						  (box.LevelId == campaign.CurrentLevel && campaign.MaxLayer >= box.Progress);
	return isEarned ? EBoxState::Available : EBoxState::Deficiency;
}

std::vector<const XLevelCfg *> LevelsInOrder() {
	std::vector<const XLevelCfg *> levels;
	for (const XLevelCfg &level : VadoZavu::TableMgr().GetTable<XLevelCfg>())
		levels.push_back(&level);
	std::ranges::sort(levels, {}, &XLevelCfg::ID);
	return levels;
}

int FirstPlaceOf(EBoxState state, const std::vector<MainLevelBoxStruct> &boxes) {
	const auto found = std::ranges::find(boxes, state, &MainLevelBoxStruct::State);
	return found == boxes.end() ? MainLevelTool::CampaignBoxes::None : static_cast<int>(found - boxes.begin());
}

}

MainLevelTool::ChapterPlace MainLevelTool::GetChapterId(int levelId) {
	for (const MapTitleCfg &chapter : VadoZavu::TableMgr().GetTable<MapTitleCfg>())
		if (const auto found = std::ranges::find(chapter.leveltype, levelId); found != chapter.leveltype.end())
			return {chapter.ID, static_cast<int>(found - chapter.leveltype.begin())};
	return {};
}

std::string MainLevelTool::GetLevelNumber(int levelId) {
	const ChapterPlace place = GetChapterId(levelId);
	return fmt::format("{} - {}", place.chapter, place.position + 1);
}

const XLevelCfg *MainLevelTool::GetPassedLevel() {
	return VadoZavu::TableMgr().GetTableData<XLevelCfg>(std::max(Campaign().CurrentLevel - 1, 1));
}

int MainLevelTool::GetProgress(int levelId) {
	const LevelData &campaign = Campaign();
	if (levelId == campaign.CurrentLevel)
		return campaign.MaxLayer;
	return levelId < campaign.CurrentLevel ? WholeLevel : 0;
}

std::vector<MainLevelBoxStruct> MainLevelTool::GetBoxes(const XLevelCfg &level) {
	std::vector<MainLevelBoxStruct> boxes;
	const std::string title = GetLevelNumber(level.ID);
	for (int position = 0; position < std::ssize(level.PassReward); ++position) {
		const std::vector<int> &reward = level.PassReward[position]; // threshold, drop bag
		if (reward.size() < 2)
			continue;
		MainLevelBoxStruct box{.LevelId = level.ID,
							   .BoxId = LevelData::LevelBoxId(level.ID, position),
							   .DropId = reward[1],
							   .Title = title,
							   .Progress = reward[0]};
		box.State = StateOf(box);
		boxes.push_back(std::move(box));
	}
	return boxes;
}

MainLevelTool::CampaignBoxes MainLevelTool::GetCanGetBoxIndex() {
	CampaignBoxes all;
	for (const XLevelCfg *level : LevelsInOrder())
		std::ranges::move(GetBoxes(*level), std::back_inserter(all.boxes));
	all.firstAvailable = FirstPlaceOf(EBoxState::Available, all.boxes);
	all.firstDeficiency = FirstPlaceOf(EBoxState::Deficiency, all.boxes);
	return all;
}

bool MainLevelTool::IsCanGetBoxReward() {
	return GetCanGetBoxIndex().firstAvailable != CampaignBoxes::None;
}

}
