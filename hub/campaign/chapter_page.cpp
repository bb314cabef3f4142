#include "hub/campaign/chapter_page.h"

#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/ui/graph.h"
#include "framework/va_dozavu.h"
#include "player/language/language_manager.h"
#include "player/tools/chapter_tools.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;

namespace Main {
namespace {

std::string BossPicture(const XLevelCfg &level) {
	const auto *boss = level.BossID.empty() ? nullptr : VadoZavu::TableMgr().GetTableData<XMonsterCfg>(level.BossID[0]);
	return boss ? boss->HeadIcon : "";
}

// The boss of a chapter that is still locked is only a shadow, which the layout draws.
void SetGraph(engine::ui::Graph &graph, const MainChapterStruct &chapter) {
	if (chapter.Stage && !chapter.Boss.empty())
		CommonTools::ShowFigure(graph, chapter.Boss);
	else
		graph.ClearContent();
}

}

std::vector<MainChapterStruct> ChapterPage::ChaptersInSight() {
	std::vector<MainChapterStruct> chapters;
	const int reached = CommonTools::GetCurChapter();
	for (const MapTitleCfg &row : VadoZavu::TableMgr().GetTable<MapTitleCfg>()) {
		if (row.ID > reached + 1)
			break;
		MainChapterStruct chapter{.ID = row.ID, .Title = Tr(row.Title), .Map = row.Picture, .Stage = row.ID <= reached};
		for (const int id : row.leveltype)
			if (const XLevelCfg *level = VadoZavu::TableMgr().GetTableData<XLevelCfg>(id))
				chapter.Levels.push_back(level);
		if (chapter.Levels.empty())
			continue;
		chapter.Boss = BossPicture(*chapter.Levels.front());
		chapters.push_back(std::move(chapter));
	}
	return chapters;
}

void ChapterPage::Fill(Pane page, const MainChapterStruct &chapter) {
	page.SetPage("reach", chapter.Stage ? "open" : "locked");
	page.SetIcon("loader_map", chapter.Map);
	page.SetIcon("loader_boss", chapter.Boss);
	SetGraph(page.Child<engine::ui::Graph>("graph_boss"), chapter);
}

}
