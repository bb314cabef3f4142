#pragma once

#include <map>

#include "hub/city/city_view.h"
#include "ui/base_presenter.h"

namespace Main {

// The hub's own window. It shows what the rules in city_buttons.cpp answer, and asks them again whenever an event or a
// feature says that something has changed:
//
//	CityPresenter::RefreshButton(PlayerSystemUnlock::Mail);
class CityPresenter : public JXLite::Window<CityView> {
public:
	using Feature = SystemDefine::PlayerSystemUnlock;

	CityPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnSecond() override;

	void RefreshAllBtn();
	void RefreshListBtnShow(ECityListType type);  // which buttons it has, with their states and countdowns
	void RefreshSystemShowState(Feature feature); // its lock or red dot; nothing for one without a button
	static void RefreshButton(Feature feature);	  // the same, if the city is open
	void RefreshSevenDayBtnShow(bool show);
	void RefreshActiveShowState(std::string_view name); // the red dot of a group of activities
	void SetPlayerInfo();
	void RefreshTrophyView();
	void RefreshBoxRedShow(); // the dot on the trophies: the road has something to claim

	// By a feature's name, "Bag". One that belongs in no list is logged, and gives (0, 0) or nothing.
	engine::Vec2 GetBtnFlyPos(std::string_view name) const; // where its button is, or would be; in root units

	void OnAFKClick();

	// Asleep: the game calls none of these.
	engine::ui::Component *GetBtnByName(std::string_view name) const;

private:
	struct Slot {
		int index;
		ECityListType list;
	};

	std::optional<Slot> SlotOf(std::string_view name) const;
	void RefreshArenaSeasonPassState();
	void ShowCountdowns(ECityListType type);
	void RefreshTopActivities();
	engine::ui::Element *GetMainTaskGuide() { return &Child("Com_MainTask"); }
	void MainTaskClick();

	std::map<ECityListType, std::vector<BtnItem>> _lists; // what is drawn now
	int _leftTopGroup = 0, _centerGroup = 0;			  // of activities; 0: none
};

}
