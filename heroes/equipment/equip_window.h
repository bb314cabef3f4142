#pragma once

#include <vector>

#include "heroes/equipment/equip_tool.h"
#include "player/equipment/equip_system_manager.h"
#include "ui/base_presenter.h"

namespace Main {

// The page behind the tab "Equip": the six worn pieces around the hero who fights, and below them one grid with the
// other pieces and then the materials.
class EquipPresenter : public JXLite::Window<> {
public:
	EquipPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;

	static void RefreshIfOpen();
	void RefreshView();
	void ShowOff(Part part); // a piece has just been put on

private:
	void RefreshHero();
	void RefreshSlots();
	void RefreshGrid();
	void FillCell(int index, Pane cell) const;
	int HeadingStart() const; // the first cell of the row between pieces and materials

	engine::ui::Element *GetGuideItem();
	void OnGuideItemClick();

	ESortType _sort = ESortType::Quality;
	std::vector<EquipItemShow> _allEquips, _itemDataList;
};

}
