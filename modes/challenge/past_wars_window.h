#pragma once

#include <vector>

#include "ui/base_presenter.h"

namespace Main {

struct FightPastChallengeCfg;

// The old battles that are open, a row of levels each. The next level of a war shows its rules and rewards; one that
// has been won pays. With any argument the list returns to the war that was chosen last.
class PastWarsPresenter : public JXLite::Window<> {
public:
	PastWarsPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;

private:
	int RowToShow(bool returnsToLast) const;
	void FillLevel(JXLite::Pane cell, const FightPastChallengeCfg &war, int level);
	void OnLevelClick(JXLite::Pane cell, const FightPastChallengeCfg &war, int level);
	void ShowLevel(const FightPastChallengeCfg &war, int level);
	static void ReceiveReward(const FightPastChallengeCfg &war, int level);
	engine::ui::Component *FirstLevel() const; // none while it is out of view

	std::vector<const FightPastChallengeCfg *> _wars;
};

}
