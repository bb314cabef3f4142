#pragma once

#include "data/records/heroes/equip_system_data.h"
#include "framework/base_manager.h"

namespace Main {

enum class ESortType { Quality = 0, Level = 1 };
// Counted in places, as in a ranking: Ascending begins with the best.
enum class EOrderType { Ascending = 0, Descending = 1 };

// The equipment that the player owns. Pieces are handed out to be read, and stay where they are until one is removed;
// changing them is the managers' work, so that no change goes unsaved.
class EquipSystemManager : public BaseManager<EquipSystemManager> {
public:
	EquipSystemManager() : BaseManager(0) {}

	static EquipSystemData &EquipSystem();
	void Init() override { EquipSystem(); }

	const EquipData &CreateEquip(int cid);	   // always a new piece
	void UpgradeEquip(const std::string &uid); // by one level; the caller has paid

	const EquipData *GetEquip(const std::string &uid) const;
	// Without those that the equipment table doesn't know
	std::vector<const EquipData *> GetAllEquips(bool excludeDressed = false, ESortType sortType = ESortType::Quality,
												EOrderType orderType = EOrderType::Ascending) const;
	std::vector<const EquipData *> GetDressedEquip() const; // the best first

	static void ListSort(std::vector<const EquipData *> &list, ESortType sortType = ESortType::Quality,
						 EOrderType orderType = EOrderType::Ascending);

	// Asleep: the game calls none of these.
	void RemoveEquip(const std::string &uid);
	bool HasCanUpgradeEquip() const;
};

}
