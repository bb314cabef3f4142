/*
 * Finds a level's chapter and its place there by scanning the chapter table in row order. Both
 * public functions rest on FindLevel and differ in their answer to a level that no chapter lists.
 */
#include "player/tools/chapter_tools.h"

#include <algorithm>
#include <optional>

#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/va_dozavu.h"

namespace Main {
namespace {

const JXLite::Table<MapTitleCfg> &Chapters() {
	return JXLite::VadoZavu::TableMgr().GetTable<MapTitleCfg>();
}

std::optional<SimTools::ChapterLevel> FindLevel(int level) {
	for (const MapTitleCfg &chapter : Chapters())
		if (const auto found = std::ranges::find(chapter.leveltype, level); found != chapter.leveltype.end())
			return SimTools::ChapterLevel{chapter.ID, static_cast<int>(found - chapter.leveltype.begin()) + 1};
	return std::nullopt;
}

}

int CommonTools::GetCurChapter(int lv) {
	const auto place = FindLevel(lv == -1 ? JXLite::VadoZavu::DBMgr().Load<LevelData>().CurrentLevel : lv);
	// The number of rows serves as the last chapter's ID, which agrees only while IDs run from 1
	// without gaps.
	return place ? place->chapter : static_cast<int>(Chapters().size());
}

SimTools::ChapterLevel SimTools::GetBoxChapterLevel(int level) {
	return FindLevel(level).value_or(ChapterLevel{});
}

}
