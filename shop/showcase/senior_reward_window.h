#pragma once

#include <deque>

#include "ui/base_presenter.h"

namespace Main {

// The showcase: one reward after the other in a beam of light, each for a second at least and then until a tap. It is
// opened through ShowSeniorRewardTool.
class SeniorRewardPresenter : public JXLite::Window<> {
public:
	SeniorRewardPresenter() : Window("SeniorRewardWin", JXLite::UILayer::SeniorRewardWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnUpdate(float) override;
	void OnClosed() override { _state = State::Empty; }

	void AddItem(int rewardId) { _seniorItems.push_back(rewardId); }

private:
	enum class State { Empty, Arriving, Closable };

	engine::Task<> ShowNext();
	void SetView(int rewardId);
	void OnTap();

	std::deque<int> _seniorItems; // still to be shown
	State _state = State::Empty;
};

}
