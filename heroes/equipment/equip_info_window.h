#pragma once

#include <string>
#include <vector>

#include "data/items_struct.h"
#include "heroes/equipment/equip_tool.h"
#include "ui/base_presenter.h"

namespace Main {

enum class EEquipInfoType { Cid = 0, Uid = 1 };
enum class EEquipInfoBottomBtnState { ShowTrainAndEquip = 0, OnlyTrain = 1, HideTrainAndEquip = 2 };

// One piece of equipment: what it gives, and what its next level costs.
//
//	Args(EEquipInfoType::Uid, uid)           an owned piece, to be raised and put on
//	Args(EEquipInfoType::Cid, cid, level)    a look at any piece, at level 1 unless told
class EquipInfoPresenter : public JXLite::Window<> {
public:
	EquipInfoPresenter();

	void OnCreated() override;
	void OnOpened(const JXLite::Args &args) override;
	void OnClosed() override;

	// For an owned piece
	bool Upgrade();
	void OneKeyUpgrade(); // as far as the materials go
	void Equip();

	// Asleep: the game calls none of these.
	void TakeoffEquip(); // no button does this: a worn piece is only ever replaced

private:
	const EquipData *Piece() const;

	void RefreshEquipDataView();
	void SetView(const EquipCfg &cfg, const EquipItemShow &show, EEquipInfoBottomBtnState buttons);
	void SetEffects(const EquipCfg &cfg);
	void SetCost(const std::vector<ItemsStruct> &cost);
	void RefreshUpgrades();

	bool MayPressUpgrade() const;
	bool Raise(int levels, const std::vector<ItemsStruct> &cost);

	std::string _uid;
};

}
