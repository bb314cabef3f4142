#pragma once

#include <functional>

#include "data/tables/hub_enums.h"
#include "engine/tween/tweens.h"
#include "ui/base_presenter.h"

namespace Main {

struct GuideConfigCfg;

// Shows one step of the tutorial: darkens all but its target, says a line, and takes the tap. A step that finds no
// target goes by itself, so that nobody is ever left in the dark.
class GuidePresenter : public JXLite::Window<> {
public:
	// `done` runs once, when the step is finished. A step that is still shown is finished first.
	static void Show(const GuideConfigCfg &step, std::function<void()> done);

	GuidePresenter()
		: Window("GuideWin", JXLite::UILayer::GuideWin, JXLite::CacheTime::Max, JXLite::WindowRole::PartOfBattle) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnUpdate(float) override;
	void RefreshScreen() override;
	void OnClosed() override;

	// For steps on the field
	std::function<void()> ClickMapCallback, ClickMapMaskCallback; // a tap in the hole, a tap beside it
	void OnRefreshMapGuidePos(engine::Vec2 worldPos);
	void OnRefreshMapGuideUIPos(engine::Vec2 middle);		// in root units
	void SetHandShow(engine::Vec2 start, engine::Vec2 end); // it slides to and fro, in root units

private:
	void Begin(const JXLite::Args &args);
	void Reset();
	void ShowOnField();
	bool ShowMapMask();
	engine::Task<> FollowField();
	engine::Task<> ShowUIMask();
	void GiveUp();
	void Reveal();
	void StandAside();
	void SetMask(const engine::Rect &hole);
	void PlaceSpeech(const engine::Rect &hole, const engine::Rect &subject);

	void OnMaskBtnClick();
	void OnActionBtnClick();
	void DoneGuide();
	void OnCloseView();
	int TapRule(size_t place) const;
	double SecondsOpen() const;

	const GuideConfigCfg *_config = nullptr;
	std::function<void()> _doneCallback;
	engine::CancelGroup _waits;
	engine::Tween _slide;
	double _openTime = 0;
};

// Swallows the taps between the start of a step and its window.
class GuideBgPresenter : public JXLite::Window<> {
public:
	GuideBgPresenter() : Window("GuideBgWin", JXLite::UILayer::GuideBg, JXLite::CacheTime::Max) {}

	engine::Task<> DoOpenAnimation() override { co_return; } // there at once, before the next tap
};

}
