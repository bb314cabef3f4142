#pragma once

#include "hub/city/city_buttons.h"
#include "ui/base_view.h"

namespace engine::ui {
class List;
}

namespace Main {

class ResourcesBar;
struct ArenaRankCfg;

// What lies over the city: the player and the counters along the top, a column of buttons at either side. Taps between
// them go through. A list's button bears its item's id as its name; an id that isn't drawn is ignored.
class CityView : public JXLite::BaseView {
public:
	using BtnState = SystemDefine::BtnState;

	// What one of the two buttons at the top shows of a group of activities.
	struct Activity {
		BtnState state = BtnState::HideRedPoint;
		std::string titleKey, component;
	};

	void SetUIConfig() override {
		Use("CityWin", JXLite::UILayer::BaseWin, JXLite::CacheTime::Max, JXLite::WindowRole::PartOfHub);
	}
	void OnCreated() override;
	void RefreshScreen() override;

	ResourcesBar &ResBar() const { return *_resBar; }

	// The lists
	void RefreshBtnList(const std::vector<BtnItem> &items, ECityListType type);
	void RefreshBtnState(std::string_view id, BtnState state);
	void RefreshBtnTimer(std::string_view id, std::string_view text);
	engine::ui::Component *FindBtn(std::string_view id) const;
	engine::Vec2 GetBtnPos(int index, ECityListType type) const; // the middle of that place, taken or not

	// The player
	void SetPlayerInfoView(std::string_view avatar, std::string_view frame, bool hasRedDot);
	void SetTrophyView(const ArenaRankCfg &rank, int cups);

	// Arena, season and activities
	void RefreshPvPBtn(BtnState state) { ShowState("Com_Pvp", state); }
	void RefreshArenaBtn(BtnState state) { ShowState("Com_Rank", state); }
	void RefreshArenaSeasonPassState(BtnState state, int needed, int current, int level);
	void SetActiveLeftTopBtnShow(const std::optional<Activity> &activity) { ShowActivity(LeftTopBtn, activity); }
	void SetActiveCenterBtnShow(const std::optional<Activity> &activity) { ShowActivity(CenterBtn, activity); }
	void SetLeftTopActionBtnTime(std::string_view time) { ShowActivityTime(LeftTopBtn, time); }
	void SetCenterActionBtnTime(std::string_view time) { ShowActivityTime(CenterBtn, time); }

	// Asleep: the game calls none of these.
	void RefreshBtnTitle(std::string_view id, std::string_view text);
	engine::ui::Component *GetBtnByName(int index, ECityListType type) const;
	engine::Task<> EffectFlyToBtn(engine::Vec2 start, engine::Vec2 end);

private:
	static constexpr std::string_view LeftTopBtn = "Btn_Active_LeftTop", CenterBtn = "Btn_Active_Center";

	engine::ui::List &ListOf(ECityListType type) const;
	void FitColumn(ECityListType type);
	void ShowState(std::string_view part, BtnState state);
	void ShowActivity(std::string_view button, const std::optional<Activity> &activity);
	void ShowActivityTime(std::string_view button, std::string_view time);

	ResourcesBar *_resBar = nullptr; // the content's
};

}
