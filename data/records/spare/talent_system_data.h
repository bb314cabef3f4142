#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

#include <array>

namespace Main {

struct TalentCfg;

// One talent of the table, unlocked or not, and its slot in each of the three groups.
struct TalentData {
	static constexpr int GroupCount = 3, NoSlot = -1;

	int Lv = 1; // counts only once it is unlocked
	int Id = 0; // TalentCfg::Talentid
	bool IsUnlock = false;
	std::array<int, GroupCount> GroupIndexs{NoSlot, NoSlot, NoSlot};

	int Level() const { return IsUnlock ? Lv : 0; }
	bool IsCanUpgrade() const;
	const TalentCfg *Config() const;
	const TalentCfg *NextLvConfig() const; // at the last level, that level's
	int Quality() const;

	int SlotIn(int group) const;
	int GroupIndex() const; // its slot in the current group
	bool IsOnGroup(int group) const { return SlotIn(group) >= 0; }
	bool IsEquip() const { return GroupIndex() >= 0; }
};
// The stored form also shows GroupIndex and Level, which are never read back.
void to_json(JXLite::Json &json, const TalentData &talent);
void from_json(const JXLite::Json &json, TalentData &talent);

// The number of the next random draw. It always names a row of TalentRamdonConsumeCfg, so the last price stays.
class TalentDraw {
public:
	TalentDraw() = default;
	TalentDraw(int number);
	int Number() const { return _number; }

private:
	int _number = 1;
};
void to_json(JXLite::Json &json, const TalentDraw &draw);
void from_json(const JXLite::Json &json, TalentDraw &draw);

// The talents and their rules. A talent is unlocked with its fragments, raised level by level, and placed in a slot of
// one or more groups, of which one is in use.
class TalentSystemData : public DataBlock {
public:
	TalentSystemData();

	Field<int> TotalFiledCount{*this, "TotalFiledCount", 3}; // slots of a group
	Property<OrderedMap<int, TalentData>> AllTelents{*this, "_AllTelents"};
	Property<int> CurrentGroup{*this, "CurrentGroup", 1};
	Property<TalentDraw> RandomCount{*this, "RandomCount"};

	static const TalentCfg *GetTalentCfg(int talentId, int lv); // level 0 stands for level 1
	static bool IsHaveLv(int talentId, int lv);

	const TalentData *GetTelent(int id) const;
	const TalentData *GetTelentByDebrisId(int itemId) const;
	OrderedMap<int, const TalentData *> GetTelentGroup(int group) const; // by slot
	std::vector<const TalentData *> GetTalentOnBody() const;
	std::vector<int> GetTalentList() const; // of the placed ones: 503 is talent 5 at level 3

	// Both first unlock every talent that the player has the fragments for.
	std::vector<const TalentData *> GetAllTelents(); // in the order in which they are shown
	int GetTotalLevel();

	// For their price; false when it isn't there, or there is nothing left to buy
	bool TelentsUnlock(int id);
	bool TelentsUpgrade(int id);
	// Free of charge
	void Unlock(int id);
	void Upgrade(int id, int levels);

	void SetCurrGroup(int index);
	void EquipOnbody(int id, int index);
	void UnEquip(int id) { EquipOnbody(id, TalentData::NoSlot); }

	// [item, count] of the next draw
	std::vector<int> FirstRandomCost() const;
	std::vector<int> CommonRandomCost() const;
	void RandomOnce() { RandomCount = RandomCount->Number() + 1; }

	bool IsHasSystemRedPoint() const;
	bool IsHasFieldRedPoint(int index) const; // the slot is empty, and a talent is free for it
	bool IsHasRandomRedPoint() const;		  // the next draw can be paid

private:
	template <class Change> void EditTalent(int id, Change change);
};

}
