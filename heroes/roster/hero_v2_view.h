#pragma once

#include <functional>
#include <vector>

#include "heroes/display/hero_labels.h"
#include "ui/base_view.h"

namespace Main {

struct CardCfg;

enum class EEditMode { Disable = 0, SelectMode = 1, DeployMode = 2 };

// Draws the roster: its lists of cards, the hero who will fight, and the pop-up that a tapped card grows into.
class HeroV2View : public JXLite::BaseView {
public:
	using HeroAction = std::function<void(const HeroItemShow &, engine::ui::Element &card)>;
	using PlaceAction = std::function<void(int place, const HeroItemShow &, engine::ui::Element &card)>;

	void OnUpdate(float) override;
	void OnClosed() override { HideHeroPop(); }

	void SetEditMode(EEditMode mode);
	void SetLineup(const std::vector<HeroItemShow> &lineup, EEditMode mode, const PlaceAction &onClick);
	void SetFighter(const HeroData *hero);
	void Welcome(int place, EEditMode mode); // somebody has just been put there
	// A section's two buttons sort it anew; that lasts until it is filled again.
	void SetHeroes(std::string_view section, std::vector<HeroItemShow> heroes, HeroAction onClick,
				   ESortType sortType = ESortType::Level, EOrderType orderType = EOrderType::Ascending);
	void SetCampCardPreview(std::string_view campName, const CardCfg &card);

	void ShowHeroPop(HeroItemShow hero, engine::Vec2 topCentre, bool detailOrUpgrade, bool editOrEquip);
	void HideHeroPop() { SetVisible("pop_hero", false); }

private:
	engine::Ref<engine::ui::Element> _popSource; // the touch that opened the pop-up doesn't close it
};

}
