// One page of the campaign window: a chapter's picture, and its boss in front of it.
#pragma once

#include <string>
#include <vector>

#include "ui/pane.h"

namespace Main {

struct XLevelCfg;

struct MainChapterStruct {
	int ID = 0;
	std::string Title;
	std::vector<const XLevelCfg *> Levels; // never empty
	std::string Map, Boss;				   // pictures
	bool Stage = false;					   // the player has reached it
};

namespace ChapterPage {

std::vector<MainChapterStruct> ChaptersInSight(); // those that the player has reached, and the next one
void Fill(JXLite::Pane page, const MainChapterStruct &chapter);

}
}
