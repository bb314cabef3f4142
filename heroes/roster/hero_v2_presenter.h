#pragma once

#include <optional>

#include "heroes/roster/hero_v2_view.h"
#include "ui/base_presenter.h"

namespace Main {

// The roster: who stands in the lineup, who is at home and who is still to be met. Who is lined up takes over from the
// one who fights. In a line of several, a tap first chooses the place. The editing survives closing.
class HeroV2Presenter : public JXLite::Window<HeroV2View> {
public:
	HeroV2Presenter() : Window("HeroV2Win", JXLite::UILayer::BaseWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

	static void RefreshIfOpen();
	void RefreshView();
	void RefreshCardPreview(); // shuffles the guild's cards, and shows one after the other

	void SelectMode();
	void DeployMode(const HeroItemShow &hero);
	void OnReadyPositionClick(int place); // the chosen hero replaces who stands there, as the line is shown
	void OnEditDoneClick();

	// Asleep: the game calls none of these.
	void OnReadyExchange(const HeroItemShow &first, const HeroItemShow &second);

private:
	void SetEditMode(EEditMode mode);
	void ShowTabBar(bool isShown);
	void RefreshLineup();
	void RefreshCollection();
	void RefreshPool();

	void OnPlaceClick(int place, const HeroItemShow &hero, engine::ui::Element &card);
	void ShowHeroPop(const HeroItemShow &hero, engine::ui::Element &card, bool editOrEquip);
	static void TellInLine(const HeroItemShow &hero);
	engine::Task<> CardPreviewLoop();

	EEditMode _mode = EEditMode::Disable;
	std::optional<HeroItemShow> _selectHero;
	bool _hidesTabBar = false;
	std::optional<engine::Living> _preview; // what the running round of cards is bound to
};

}
