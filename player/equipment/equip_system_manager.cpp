/*
 * Holds the access to the saved equipment: creating, levelling, removing, finding and sorting
 * pieces. Reads return pointers into the saved map, and changes go through Edit on that map.
 * GetAllEquips filters and sorts, and GetDressedEquip narrows its result, so worn pieces keep the
 * same order and also have a table row. The role manager relies on both.
 */
#include "player/equipment/equip_system_manager.h"

#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/equipment/equip_costs.h"

#include <algorithm>
#include <array>

using namespace JXLite;

namespace Main {
namespace {

bool CheckPieceOwned(const std::string &uid) {
	const bool isOwned = EquipSystemManager::EquipSystem().AllEquips->contains(uid);
	if (!isOwned)
		JXLiteLog::LogError("UID = ", uid, " 的装备不存在！");
	return isOwned;
}

// The arrays compare from left to right, so a later number counts only when the earlier ones are
// equal. Quality 3 at level 1 beats quality 2 at level 9 by quality and loses by level. A piece
// without a table row gets all zeros.
std::array<int, 4> SortKey(const EquipData &piece, ESortType sortType) {
	const EquipCfg *config = piece.Config();
	if (!config)
		return {};
	if (sortType == ESortType::Quality)
		return {config->Quality, piece.Lv, config->Rarity, config->ID};
	return {piece.Lv, config->Quality, config->Rarity, config->ID};
}

}

EquipSystemData &EquipSystemManager::EquipSystem() {
	return VadoZavu::DBMgr().Load<EquipSystemData>();
}

const EquipData &EquipSystemManager::CreateEquip(int cid) {
	const EquipData piece(cid, 1);
	EquipSystem().AllEquips.Edit([&](auto &pieces) { pieces.try_emplace(piece.Uid, piece); });
	// The reference must be to the stored copy; the local piece ends with this function.
	return EquipSystem().AllEquips->at(piece.Uid);
}

void EquipSystemManager::UpgradeEquip(const std::string &uid) {
	if (CheckPieceOwned(uid))
		EquipSystem().AllEquips.Edit([&](auto &pieces) { pieces.at(uid).Upgrade(); });
}

void EquipSystemManager::RemoveEquip(const std::string &uid) {
	// The check also guards the erase, as erasing the end iterator is undefined.
	if (CheckPieceOwned(uid))
		EquipSystem().AllEquips.Edit([&](auto &pieces) { pieces.erase(pieces.find(uid)); });
}

// Unlike GetAllEquips, this also returns a piece without a table row, so callers have to check
// Config().
const EquipData *EquipSystemManager::GetEquip(const std::string &uid) const {
	const auto &pieces = *EquipSystem().AllEquips;
	const auto found = pieces.find(uid);
	return found == pieces.end() ? nullptr : &found->second;
}

std::vector<const EquipData *> EquipSystemManager::GetAllEquips(bool excludeDressed, ESortType sortType,
																EOrderType orderType) const {
	std::vector<const EquipData *> pieces;
	for (const auto &[uid, piece] : *EquipSystem().AllEquips)
		if (piece.Config() && !(excludeDressed && piece.IsDressed()))
			pieces.push_back(&piece);
	ListSort(pieces, sortType, orderType);
	return pieces;
}

std::vector<const EquipData *> EquipSystemManager::GetDressedEquip() const {
	std::vector<const EquipData *> pieces = GetAllEquips();
	// Taking out elements keeps the order of the rest, so no second sort is needed.
	std::erase_if(pieces, [](const EquipData *piece) { return !piece->IsDressed(); });
	return pieces;
}

bool EquipSystemManager::HasCanUpgradeEquip() const {
	return std::ranges::any_of(GetAllEquips(),
							   [](const EquipData *piece) { return EquipTool::CheckEquipCanUpgrade(*piece); });
}

void EquipSystemManager::ListSort(std::vector<const EquipData *> &list, ESortType sortType, EOrderType orderType) {
	// The sort is stable: pieces with equal keys, such as two of one kind at the same level, keep
	// the order they came in.
	std::ranges::stable_sort(list, [&](const EquipData *a, const EquipData *b) {
		// When just one of the two has no uid, the one with a uid goes first, before the sort type
		// or direction is looked at.
		if (a->Uid.empty() != b->Uid.empty())
			return b->Uid.empty(); // what is only shown, not owned, comes last either way
		const auto first = SortKey(*a, sortType), second = SortKey(*b, sortType);
		// The greater key goes first for Ascending, which follows the ranking sense of the enum
		// and not the size of the numbers.
		return orderType == EOrderType::Descending ? first < second : first > second;
	});
}

}
