// Which chapter of the campaign a level belongs to.
#pragma once

namespace Main::CommonTools {

// -1: the level that the player has reached. A level beyond all chapters counts to the last.
int GetCurChapter(int lv = -1);

}

namespace Main::SimTools {

struct ChapterLevel {
	int chapter = 1;
	int level = 1; // within the chapter, from 1
};

// A level that no chapter holds is 1-1.
ChapterLevel GetBoxChapterLevel(int level);

}
