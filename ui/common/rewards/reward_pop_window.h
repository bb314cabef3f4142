#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "data/records/reward_show.h"
#include "ui/base_presenter.h"

namespace Main {

// The reward list: shows what the player has just been given, and grants nothing itself. The first tap ends the pop-in,
// the next one goes on. Lists that are asked for meanwhile wait their turn, so it is opened through Show alone.
class RewardPopPresenter : public JXLite::Window<> {
public:
	// `callback` runs when the player taps to continue. The answer may be awaited: it completes when this list has
	// gone, and ends as SceneLeft if the scene took it. Without a title it says "Rewards".
	static engine::Task<> Show(std::vector<RewardShow> rewards, std::function<void()> callback = nullptr,
							   std::string title = {});

	RewardPopPresenter();
	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;
	void OnDestroyed() override;

	void CloseWin(); // what the closing tap does

	// For the tutorial, whose tap skips the callback
	engine::ui::Element *GetGuide() { return &Child("guide"); }
	void OnGuideClick();

private:
	struct Request {
		std::vector<RewardShow> rewards;
		std::function<void()> callback;
		std::string title;
		engine::Completion<> gone;
	};

	void ShowNext();
	void SetSumView(const std::vector<RewardShow> &rewards);
	bool IsPoppingIn() const;
	void SkipPopIn();
	engine::Task<> Reopen();

	std::optional<Request> _shown;
	std::deque<Request> _waiting;
};

}
