// The rules of the campaign's level boxes: which there are, and which can be claimed. Reads the progress, changes
// nothing.
#pragma once

#include <string>
#include <vector>

namespace Main {

struct XLevelCfg;

enum class EBoxState { Opened = 1, Available = 2, Deficiency = 3 };

struct MainLevelBoxStruct {
	int LevelId = 0;
	int BoxId = 0; // LevelData::LevelBoxId
	int DropId = 0;
	EBoxState State = EBoxState::Deficiency;
	std::string Title; // "3 - 4"
	int Progress = 0;  // percent of the level's waves that it asks for
};

namespace MainLevelTool {

struct ChapterPlace {
	int chapter = 1;
	int position = 1; // within the chapter, from 0
};
ChapterPlace GetChapterId(int levelId);
std::string GetLevelNumber(int levelId); // "3 - 4"

const XLevelCfg *GetPassedLevel(); // where patrols go: the level won last, or the first
int GetProgress(int levelId);	   // percent of its waves that the player has held
std::vector<MainLevelBoxStruct> GetBoxes(const XLevelCfg &level);

struct CampaignBoxes {
	static constexpr int None = -1;

	int firstAvailable = None, firstDeficiency = None; // places in `boxes`
	std::vector<MainLevelBoxStruct> boxes;			   // of all levels, in their order
};
CampaignBoxes GetCanGetBoxIndex();
bool IsCanGetBoxReward();

}
}
