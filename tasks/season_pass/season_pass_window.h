#pragma once

#include "tasks/season_pass/season_pass.h"
#include "ui/base_presenter.h"

namespace Main {

// The month's pass: a row for each level, a column for each track. The running activity names the layout.
class ActiveSeasonPassPresenter : public JXLite::Window<> {
public:
	ActiveSeasonPassPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override;

	void RefreshView();

private:
	void RefreshTracks();
	void RefreshItem(size_t index, Pane row) const;
	int RowToShow() const;

	std::vector<const SeasonPassCfg *> _rows;
};

}
