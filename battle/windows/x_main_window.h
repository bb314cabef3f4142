#pragma once

#include <map>

#include "ui/base_presenter.h"

namespace DOvid {

// The HUD. It works nothing out: the battle tells it what to show, through its UISystem.
class XMainPresenter : public JXLite::Window<> {
public:
	XMainPresenter()
		: Window("X_MainView", JXLite::UILayer::PopWin, JXLite::CacheTime::Max, JXLite::WindowRole::PartOfBattle) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnUpdate(float seconds) override;

	void SetCoin(int num);
	void SetExpBar(int curExp, int needExp, int curLv);
	void SetCDTime(int totalTime); // seconds until the last wave; the countdown only shows
	void SetTime(float time);	   // seconds since the first
	void SetTimeCommEnable(bool isShow) { SetVisible("TimeText", isShow); }
	void RefreshEquipList();
	void ShowBossComing();
	void SetPlayerBeAttacked(); // red borders, for a moment
	engine::Vec2 GetCoinPos() const;

private:
	std::map<int, int> _shownItems; // their levels
	int _totalTime = 0;
	float _offsetTime = 0;
	int _shownSecond = 0, _shownLevel = 0; // none until the battle has told one
};

}
