#pragma once

#include <vector>

#include "data/records/reward_show.h"
#include "data/system_define.h"
#include "hub/campaign/chapter_page.h"
#include "hub/campaign/main_level_tool.h"
#include "ui/base_presenter.h"

namespace engine::ui {
class List;
}

namespace Main {

// The campaign's home, from which its battles start: a page for each chapter, the levels of the one in view, and the
// boxes of the selected level, which is SimDataManager::CurSelectedLevelId. After a battle it is opened with the kind
// of combat, a level, and whether that level is new; it then shows the chapter of a level that is not.
class MainLevelPresenter : public JXLite::Window<> {
public:
	MainLevelPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnUpdate(float) override;
	void RefreshScreen() override;
	void OnClosed() override;

	void OpenRefreshView();		  // shows the campaign anew, as far as the player has come by now
	void SetChapter(int chapter); // at once; one that isn't in sight is left alone
	static void OnRankClick();	  // for the plate of trophies, which is the city's
	// What a box of the strip holds, above it, until the next press.
	void ShowBoxReward(int index, std::vector<RewardShow> rewards, EBoxState state);

	// Asleep: the game calls none of these.
	void RefreshPatrolBtn(SystemDefine::BtnState state); // patrols belong to the chapter that the player has come to

private:
	engine::ui::List &Pages() const;
	int ChapterToShow() const;

	void OnPageTurned();
	void ShowPage(int page);
	void SelectLevel(const XLevelCfg &level);
	void FillChapters();
	void FillLevels();
	void FillLevel(int position, JXLite::Pane item);
	void UpdateSwitchBtn();
	void UpdateBoxBtnRedPoint(const JXLite::Args & = {});

	void OnCombatClick();
	void OnBoxClick();
	void PatrolViewBtnClick();

	JXLite::Args _openedWith;
	std::vector<MainChapterStruct> _chapters;
	int _curChapter = 1; // the one in view
	int _curCptPage = 0; // its place in _chapters
};

}
