/*
 * Keeps the player's talents: finds their table rows, pays for unlocking and upgrading, and places
 * them in the slots of several groups. TelentsUnlock and TelentsUpgrade check and pay before they
 * call Unlock and Upgrade, which ask for nothing and change the talent through EditTalent. Slot
 * lists and red dots aren't stored but worked out from the talents when asked.
 */
#include "data/records/spare/talent_system_data.h"

#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "services/analytics/change_reasons.h"

#include <algorithm>

namespace Main {
namespace {

using JXLite::Json;
using JXLite::VadoZavu;
namespace Reason = JXLite::TAEvents::NewResChangeReason;

const TalentCfg *FindLevel(int talentId, int lv) {
	for (const TalentCfg &row : VadoZavu::TableMgr().GetTable<TalentCfg>())
		if (row.Talentid == talentId && row.Level == lv)
			return &row;
	return nullptr;
}

const TalentRamdonConsumeCfg *CostsOf(const TalentDraw &draw) {
	return VadoZavu::TableMgr().GetTable<TalentRamdonConsumeCfg>().Find(draw.Number());
}

bool PayFor(const TalentCfg *level, std::string_view reason) {
	// Consume holds an item and its amount. Without a row, or with fewer than two numbers, nothing
	// is spent and the answer is false, so a talent without a price can't be bought.
	return level && level->Consume.size() >= 2 &&
		   SimDataManager::Ins().ConsumeResItemList({{level->Consume[0], level->Consume[1]}}, reason);
}

bool IsGroup(int group) {
	return group >= 0 && group < TalentData::GroupCount;
}

}

// One talent

bool TalentData::IsCanUpgrade() const {
	return TalentSystemData::IsHaveLv(Id, Level() + 1);
}

const TalentCfg *TalentData::Config() const {
	return TalentSystemData::GetTalentCfg(Id, Lv);
}

const TalentCfg *TalentData::NextLvConfig() const {
	// The highest level has no next row and yields the current one instead, so callers have to ask
	// IsCanUpgrade before they take the result for a next level.
	const TalentCfg *next = FindLevel(Id, Lv + 1);
	return next ? next : Config();
}

int TalentData::Quality() const {
	const TalentCfg *config = Config();
	return config ? config->Quality : 0;
}

int TalentData::SlotIn(int group) const {
	return IsGroup(group) ? GroupIndexs[group] : NoSlot;
}

int TalentData::GroupIndex() const {
	return SlotIn(VadoZavu::DBMgr().Load<TalentSystemData>().CurrentGroup);
}

void to_json(Json &json, const TalentData &talent) {
	// GroupIndex and Level are derived while writing; from_json leaves them unread.
	json = {{"Lv", talent.Lv},
			{"Id", talent.Id},
			{"IsUnlock", talent.IsUnlock},
			{"GroupIndexs", talent.GroupIndexs},
			{"GroupIndex", talent.GroupIndex()},
			{"Level", talent.Level()}};
}

void from_json(const Json &json, TalentData &talent) {
	talent.Lv = json.value("Lv", talent.Lv);
	talent.Id = json.value("Id", talent.Id);
	talent.IsUnlock = json.value("IsUnlock", talent.IsUnlock);
	talent.GroupIndexs = json.value("GroupIndexs", talent.GroupIndexs);
}

// The draw

TalentDraw::TalentDraw(int number) {
	const int last = static_cast<int>(VadoZavu::TableMgr().GetTable<TalentRamdonConsumeCfg>().size());
	// With 5 rows, 0 becomes 1 and 9 becomes 5, so later draws keep the last price. The inner max
	// keeps the bounds in order for an empty table. Rows have to be numbered from 1 without gaps,
	// as the size serves as the last number.
	_number = std::clamp(number, 1, std::max(last, 1));
}

void to_json(Json &json, const TalentDraw &draw) {
	json = draw.Number();
}

void from_json(const Json &json, TalentDraw &draw) {
	// The constructor clamps the stored number again, in case the table has become shorter.
	draw = json.get<int>();
}

std::vector<int> TalentSystemData::FirstRandomCost() const {
	const TalentRamdonConsumeCfg *costs = CostsOf(RandomCount);
	return costs ? costs->FirstCost : std::vector<int>();
}

std::vector<int> TalentSystemData::CommonRandomCost() const {
	const TalentRamdonConsumeCfg *costs = CostsOf(RandomCount);
	return costs ? costs->RandomCost : std::vector<int>();
}

// Finding talents

TalentSystemData::TalentSystemData() : DataBlock(DBNameConfig::TalentSystemName) {
	// The table has a row for each level, so an id can come up repeatedly, and try_emplace keeps
	// its first entry. The table has to be loaded before this record is made.
	AllTelents.Edit([](auto &talents) {
		for (const TalentCfg &row : VadoZavu::TableMgr().GetTable<TalentCfg>())
			talents.try_emplace(row.Talentid, TalentData{.Id = row.Talentid});
	});
}

const TalentCfg *TalentSystemData::GetTalentCfg(int talentId, int lv) {
	return FindLevel(talentId, lv == 0 ? 1 : lv);
}

bool TalentSystemData::IsHaveLv(int talentId, int lv) {
	return FindLevel(talentId, lv) != nullptr;
}

const TalentData *TalentSystemData::GetTelent(int id) const {
	const auto found = AllTelents->find(id);
	return found == AllTelents->end() ? nullptr : &found->second;
}

const TalentData *TalentSystemData::GetTelentByDebrisId(int itemId) const {
	if (itemId < 1)
		return nullptr;
	for (const auto &[id, talent] : *AllTelents)
		if (const TalentCfg *config = talent.Config();
			config && !config->Consume.empty() && config->Consume.front() == itemId)
			return &talent;
	return nullptr;
}

OrderedMap<int, const TalentData *> TalentSystemData::GetTelentGroup(int group) const {
	OrderedMap<int, const TalentData *> slots;
	// Should two talents claim one slot, the earlier one in the record keeps it.
	for (const auto &[id, talent] : *AllTelents)
		if (talent.IsOnGroup(group))
			slots.try_emplace(talent.SlotIn(group), &talent);
	return slots;
}

std::vector<const TalentData *> TalentSystemData::GetTalentOnBody() const {
	std::vector<const TalentData *> placed;
	for (const auto &[id, talent] : *AllTelents)
		if (talent.IsOnGroup(CurrentGroup))
			placed.push_back(&talent);
	return placed;
}

std::vector<int> TalentSystemData::GetTalentList() const {
	std::vector<int> codes;
	// Id 7 at level 3 gives "0703" and so 703; id 12 at level 5 gives 1205. Both numbers have to
	// stay below 100 for the codes to stay distinct.
	for (const TalentData *talent : GetTalentOnBody())
		codes.push_back(std::stoi(fmt::format("{:02}{:02}", talent->Id, talent->Level())));
	return codes;
}

// Growing and placing them

template <class Change> void TalentSystemData::EditTalent(int id, Change change) {
	// Asking first means that an unknown id neither throws in at() nor counts as an edit.
	if (AllTelents->contains(id))
		AllTelents.Edit([&](auto &talents) { change(talents.at(id)); });
}

std::vector<const TalentData *> TalentSystemData::GetAllTelents() {
	std::vector<const TalentData *> talents;
	for (const auto &[id, talent] : *AllTelents) {
		// Listing the talents also pays for and unlocks those that can be afforded, so callers
		// such as GetTotalLevel can spend items. Entries are changed but not added or removed,
		// which the loop and the collected pointers rely on.
		TelentsUnlock(id);
		talents.push_back(&talent);
	}
	std::ranges::stable_sort(talents, {}, [](const TalentData *talent) {
		const TalentCfg *config = talent->Config();
		return config ? config->SortValue : 0;
	});
	return talents;
}

int TalentSystemData::GetTotalLevel() {
	int total = 0;
	for (const TalentData *talent : GetAllTelents())
		total += talent->Level();
	return total;
}

bool TalentSystemData::TelentsUnlock(int id) {
	const TalentData *talent = GetTelent(id);
	// Paying comes last, so that nothing is spent when an earlier test fails.
	if (!talent || talent->IsUnlock || !PayFor(talent->Config(), Reason::UnLockTalent))
		return false;
	Unlock(id);
	return true;
}

bool TalentSystemData::TelentsUpgrade(int id) {
	const TalentData *talent = GetTelent(id);
	if (!talent || !talent->IsUnlock || !talent->IsCanUpgrade() ||
		!PayFor(talent->NextLvConfig(), Reason::UpgradeTalent))
		return false;
	Upgrade(id, 1);
	return true;
}

void TalentSystemData::Unlock(int id) {
	EditTalent(id, [](TalentData &talent) { talent.IsUnlock = true; });
}

void TalentSystemData::Upgrade(int id, int levels) {
	EditTalent(id, [&](TalentData &talent) { talent.Lv = talent.Level() + levels; });
}

void TalentSystemData::SetCurrGroup(int index) {
	CurrentGroup = IsGroup(index) ? index : 0;
	OnPropertyChanged(); // every talent's stored form shows its slot in the current group
}

void TalentSystemData::EquipOnbody(int id, int index) {
	// The index isn't checked, and a talent already in that slot isn't moved out; the caller sees
	// to both.
	if (IsGroup(CurrentGroup))
		EditTalent(id, [&](TalentData &talent) { talent.GroupIndexs[CurrentGroup] = index; });
}

// Red dots

bool TalentSystemData::IsHasSystemRedPoint() const {
	for (int slot = 0; slot < TotalFiledCount; ++slot)
		if (IsHasFieldRedPoint(slot))
			return true;
	return IsHasRandomRedPoint();
}

bool TalentSystemData::IsHasRandomRedPoint() const {
	const std::vector<int> cost = FirstRandomCost();
	return cost.size() >= 2 && SimDataManager::Ins().GetResItemNum(cost[0]) >= cost[1];
}

bool TalentSystemData::IsHasFieldRedPoint(int index) const {
	// One talent in the slot settles the answer as false, so true has to wait for the end of the
	// loop: the slot is empty and some unlocked talent has no place in this group.
	bool isAnyFree = false;
	for (const auto &[id, talent] : *AllTelents) {
		if (talent.SlotIn(CurrentGroup) == index)
			return false;
		isAnyFree |= talent.IsUnlock && !talent.IsOnGroup(CurrentGroup);
	}
	return isAnyFree;
}

}
