#pragma once

#include "ui/base_presenter.h"

namespace DOvid {

// How it all began, on one page of five panels. Each plays out or is cut short by a tap; after the last it closes.
class XOpenComicPresenter : public JXLite::Window<> {
public:
	XOpenComicPresenter() : Window("X_OpenComicWin", JXLite::UILayer::GuideBg, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

private:
	static constexpr int AnimNum = 5;

	void PlayAnim();
	void OnClickMask();
	engine::ui::Transition &Panel(int number) const;

	int _index = 0; // the panel shown last, from 1
};

}
