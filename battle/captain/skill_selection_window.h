#pragma once

#include <set>

#include "battle/captain/skill_selection_manager.h"
#include "services/adverts/is_sdk.h"
#include "ui/base_presenter.h"

namespace DOvid {

// Offers of three captain's skills, as many in a row as its argument says, while the battle goes on. Where the table
// sets a time, the best is taken when that is up.
class SkillSelectionPresenter : public JXLite::Window<>, public JXLite::IIsRewardedVideo {
public:
	SkillSelectionPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnUpdate(float seconds) override;

	// No button does these.
	void ClickSelectAll(bool isCounted);
	void ClickRefresh();
	void AutoSelect();
	void PlayStarAnim(std::span<const int> stars); // for each cell the one that flashes, from 1

	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override { Grant(_adType); }

private:
	enum class Extra { None, Refresh, GetAll };

	void RefreshSkills();
	void SetSelectableSkill();
	void ShowMarks();
	engine::Task<> PlayListTransition(bool waitsForOpening);
	void ClickSkill(int place);
	void SelectSkill(const std::set<int> &places);
	void SelectAll();
	void SelectComplete();
	void TASkill(const std::set<int> &places) const;

	void Ask(Extra extra);
	void Grant(Extra extra);
	bool HasJustPicked() const;
	bool HasCountdown() const;
	Pane Cell(int place) const;
	int GuidePlace() const;

	SkillSelectionManager::Offer _selectableSkills;
	std::set<int> _selectedSet;
	int _upgrade = 0;	  // offers to come, with this one
	int _selectCount = 0; // to be taken from each
	int _countdown = 0;	  // seconds
	float _countDownTimer = 0;
	bool _isCounting = false;
	std::optional<double> _lastPick; // unscaled seconds
	Extra _adType = Extra::None;
};

}
