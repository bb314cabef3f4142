#pragma once

#include <vector>

#include "modes/arena/q3_rank_tools.h"
#include "ui/base_presenter.h"

namespace engine::ui {
class List;
}

namespace Main {

// The trophy road: the whole ladder, climbing upwards, with a gate at the foot of each tier. The season's bar lies
// across the road where seasons begin; while that place is below the screen, a copy stays pinned to the lower edge.
class Q3RankPresenter : public JXLite::Window<> {
public:
	Q3RankPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float) override { PinSeasonBar(); }
	void OnSecond() override;
	void OnClosed() override;

private:
	using Tier = std::vector<RankItem>; // the highest step first

	engine::ui::List &Road() const;
	int RowOf(int cups) const;
	void RefreshViewNew();
	void UpdateRankListNew(const Tier &tier, JXLite::Pane row);
	void SetLab(JXLite::Pane cell, const RankItem &item);
	void OnRankItemClickNew(int rankId);

	engine::ui::Component *BarInRoad() const;
	void SetRankBar(JXLite::Pane bar);
	void PinSeasonBar();
	void PreviewConfirmClick();
	void ShowPanel(std::string_view panel);

	// For the tutorial
	engine::ui::Element *GetRewardObj();
	void OnRewardClick();
	engine::ui::Element *GetGuideCenter();
	engine::ui::Element *GetGuideSeasonBox();

	std::vector<Tier> _tiers; // as the rows: the highest first
};

}
