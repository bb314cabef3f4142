/*
 * Puts pieces on and takes them off by writing each piece's DressedIndex in the saved equipment.
 * No separate set is stored: the Get functions rebuild it from EquipSystemManager on each call, so
 * it can't drift from the pieces. Init clears up double claims first, and Equip keeps each part to
 * one piece afterwards.
 */
#include "player/equipment/equip_role_manager.h"

#include "data/enum_names.h"
#include "framework/jxlite_log.h"
#include "player/equipment/equip_system_manager.h"

using JXLite::JXLiteLog;

namespace Main {
namespace {

const EquipData *FindOwnedPiece(const std::string &uid) {
	const EquipData *piece = EquipSystemManager::Ins().GetEquip(uid);
	if (!piece)
		JXLiteLog::LogError("传入UID= ", uid, " 的装备不存在!");
	return piece;
}

void Dress(const EquipData &piece, int index) {
	// The edit goes through the saved record, since pieces are handed out as const. at() throws
	// for an unknown uid, so callers pass only pieces they have just looked up.
	EquipSystemManager::EquipSystem().AllEquips.Edit([&](auto &pieces) { pieces.at(piece.Uid).DressedIndex = index; });
}

}

// Of two saved pieces on one part the lesser comes off, or both would count towards the attributes.
void EquipRoleManager::RefreshEquipRoleData() {
	const auto worn = GetAllEquipWithLocation();
	for (const EquipData *piece : EquipSystemManager::Ins().GetDressedEquip()) {
		const Part part{piece->DressedIndex};
		// Both lists come from the same pieces, so each part is found in worn. The first piece on
		// a part is the best one, and any other pointer there is a duplicate.
		if (worn.at(part) == piece)
			continue;
		JXLiteLog::LogError("位置", NameOf(part), "发现重复穿戴装备! 重复装备: ", piece->Uid, "和", worn.at(part)->Uid);
		Dress(*piece, EquipData::NotDressed);
	}
}

bool EquipRoleManager::Equip(const std::string &uid, Part location) {
	const EquipData *piece = FindOwnedPiece(uid);
	if (!piece)
		return false;
	// The new piece has been found by now, so an unknown uid doesn't strip the part. If the same
	// piece is worn there already, it comes off and goes straight back on.
	if (const auto worn = GetAllEquipWithLocation(); worn.contains(location))
		Dress(*worn.at(location), EquipData::NotDressed);
	Dress(*piece, static_cast<int>(location));
	return true;
}

void EquipRoleManager::UnloadEquip(const std::string &uid) {
	if (const EquipData *piece = FindOwnedPiece(uid))
		Dress(*piece, EquipData::NotDressed);
}

OrderedMap<Part, const EquipData *> EquipRoleManager::GetAllEquipWithLocation() const {
	OrderedMap<Part, const EquipData *> worn;
	// try_emplace keeps the first piece of a part. As the list is sorted best first, this decides
	// which duplicate survives in RefreshEquipRoleData.
	for (const EquipData *piece : EquipSystemManager::Ins().GetDressedEquip())
		worn.try_emplace(Part{piece->DressedIndex}, piece);
	return worn;
}

OrderedMap<Part, std::string> EquipRoleManager::GetAllEquipUidWithLocation() const {
	OrderedMap<Part, std::string> uids;
	for (const auto &[part, piece] : GetAllEquipWithLocation())
		uids.try_emplace(part, piece->Uid);
	return uids;
}

const EquipData *EquipRoleManager::GetEquipDataWithCid(int cid) const {
	for (const auto &[part, piece] : GetAllEquipWithLocation())
		if (piece->Cid == cid)
			return piece;
	return nullptr;
}

}
