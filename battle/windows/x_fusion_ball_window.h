#pragma once

#include <vector>

#include "battle/choices/x_ball_tools.h"
#include "ui/base_presenter.h"

namespace DOvid {

// A twin flame is spent on one thing: growing, fusing, sharing out or, when nothing can be raised, silver. There is no
// other way out. The rules are BallFusion's; the pages are in x_fusion_ball_pages.cpp.
class XFusionBallPresenter : public JXLite::Window<> {
public:
	XFusionBallPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

private:
	bool Spend(); // false when the flame is gone already
	void EvolutionBtnClick();
	void MergeBtnClick();
	void SelectEvolution(Recipe recipe);
	void SelectMerge();
	void SplitBtnClick(bool isGuide);
	void CoinBtnClick();

	void ShowPage(std::string_view page);
	void ShowMainView(size_t evolutionNum, size_t mergeNum, int splitNum);
	void ShowEvolutionView(std::vector<Recipe> recipes);
	void ShowMergeView(const std::vector<int> &candidates);
	void ToggleCandidate(JXLite::Pane slot, int id);
	void ShowSuccessView(JXLite::Pane page, int ballId, int level);
	engine::Task<> ShowSplitSuccessView(std::vector<int> raised);

	std::vector<int> _selectIds; // for fusing
	bool _isSpent = false;
};

}
