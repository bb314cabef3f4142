#pragma once

#include "heroes/technology/tech_tree.h"
#include "ui/base_presenter.h"

namespace Main {

// The talent tree. A line of light snakes up through what is learnt, and night lies over the rows that the player's
// level hasn't reached.
class TechnologyPresenter : public JXLite::Window<> {
public:
	TechnologyPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;
	void RefreshScreen() override { PlaceMask(); }

private:
	int RowToShow() const;
	void RefreshView();
	void FillRow(int index, Pane row);
	void FillLines(int fromBottom, const TechSet &set, Pane row) const;
	void FillButton(Pane button, const TechnologyCfg *tech);
	void PlaceMask();

	void OnTechClick(const TechnologyCfg &tech, engine::Vec2 position);
	void UnlockTech(const TechnologyCfg &tech, engine::Vec2 position);

	void OfferGuide(std::string find, std::string click, size_t rowFromEnd, std::string button);

	TechTree _tree;
};

}
