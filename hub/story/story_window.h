#pragma once

#include <deque>
#include <functional>

#include "ui/base_presenter.h"

namespace Main {

struct StoryCfg;

// A dialogue, line by line at each tap. It lingers a moment after the last, so that another may follow in it.
class StoryPresenter : public JXLite::Window<> {
public:
	// Takes the place of a dialogue that is running. `onEnd` runs once, after the last line or a skip.
	static void Play(int firstLine, std::function<void()> onEnd);

	StoryPresenter() : Window("StoryWin", JXLite::UILayer::TopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override { StartStory(args); }

	void SkipClick();

private:
	void StartStory(const JXLite::Args &args);
	void NewStroy();
	void SetView(const StoryCfg &line);
	engine::Task<> DelayCloseView();

	std::deque<const StoryCfg *> _lines; // still to come
	std::function<void()> _callback;
	engine::CancelGroup _closing;
	bool _isClose = true;
};

}
