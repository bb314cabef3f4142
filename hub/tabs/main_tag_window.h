#pragma once

#include <string_view>

#include "data/system_define.h"
#include "engine/tween/tweens.h"
#include "ui/base_presenter.h"

namespace Main {

// The five tabs at the foot of the hub. A tab opens its window and closes those of the others; a window that is opened
// another way selects its tab with BottomTagChange. Locks and red dots are the city's to set.
class MainTagPresenter : public JXLite::Window<> {
public:
	using Tab = SystemDefine::EMainBtnTag;

	MainTagPresenter();

	void OnCreated() override;
	void OnUpdate(float seconds) override { _tagTimer += seconds; }

	// Always acts, however soon after a tap. Without `isClick` the shop and the equipment only have their tab selected.
	void BottomTagChange(Tab tab, bool isClick, const JXLite::Args &args = {});
	void SetTagBtnStatus(Tab tab); // selects it, and closes the windows of the others
	void RefreshBtnStatus(Tab tab, SystemDefine::BtnState state);
	engine::ui::Element *GetObjectWithName(std::string_view name) const; // "btn1": where a picture flies to

	// Asleep: the game calls none of these.
	static bool OnChallengeBtnClick(); // the challenges have no tab while they begin no battle
	static bool OnTalentClick();	   // nor have the talents

private:
	static constexpr float TapPauseSeconds = 0.3f; // taps that follow each other faster are ignored

	Pane TabButton(Tab tab) const;
	void OnTap(Tab tab);
	bool OpenWindowOf(Tab tab, bool isClick, const JXLite::Args &args); // false: the bar stays on its tab
	engine::Task<> OnChessBtnClick();
	void RefreshLight(bool isAnimated);
	void OnHeroClickGuide();

	Tab _currentIdx = Tab::Combat;
	float _tagTimer = TapPauseSeconds; // seconds since the last change was asked for
	engine::Tween _slide;
};

}
