#pragma once

#include "data/records/heroes/equip_system_data.h"
#include "framework/base_manager.h"

namespace Main {

// What is worn: one piece a part of the body, and one such set for all heroes together. Every piece remembers where it
// is worn, and the set is read from that.
class EquipRoleManager : public BaseManager<EquipRoleManager> {
public:
	EquipRoleManager() : BaseManager(26) {}

	void Init() override { RefreshEquipRoleData(); }

	bool Equip(const std::string &uid, Part location); // what was worn there comes off
	void UnloadEquip(const std::string &uid);

	// The best first; bare parts are left out.
	OrderedMap<Part, const EquipData *> GetAllEquipWithLocation() const;

	// Asleep: the game calls none of these.
	OrderedMap<Part, std::string> GetAllEquipUidWithLocation() const;
	const EquipData *GetEquipDataWithCid(int cid) const;

private:
	void RefreshEquipRoleData();
};

}
