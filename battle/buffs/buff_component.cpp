/*
 * Holds the buffs of one entity and decides which may come. AddBuff finds the row, checks freezing
 * and stacking, and leaves it to OnAddBuff to make, list and start the buff. Every way out ends in
 * RemoveBuff. Buffs may change the list while they tick or end, so the loops that step or remove
 * them run over copies, whose shared pointers also keep removed buffs alive meanwhile.
 */
#include "battle/buffs/buff_component.h"

#include <ranges>

#include "battle/buffs/buff_factory.h"
#include "data/tables/battle_enums.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;
using Main::XBuffCfg;

namespace DOvid {
namespace {

const XBuffCfg *RowOf(int buffID) {
	return JXLite::VadoZavu::TableMgr().GetTableData<XBuffCfg>(buffID);
}

bool Freezes(const XBuffCfg &row) {
	return std::ranges::any_of(row.EffectParam, [](const std::vector<int> &effect) {
		return !effect.empty() && AttrType{effect[0]} == AttrType::Frozen;
	});
}

// The list comes by value, as a visit may shorten the original. Of A, B and C it visits C first,
// and still visits B if that visit removed it; RemoveBuff then ignores B.
template <class Visitor> void NewestFirst(BuffComponent::BuffList buffs, Visitor visit) {
	for (const auto &buff : std::views::reverse(buffs))
		visit(*buff);
}

}

BuffComponent::BuffList BuffComponent::GetBuffByID(int id) const {
	BuffList buffs = _buffs;
	std::erase_if(buffs, [id](const auto &buff) { return buff->ID != id; });
	return buffs;
}

bool BuffComponent::CheckShareBuff() const {
	return std::ranges::any_of(_buffs, [](const auto &buff) { return buff->Type() == EBuffType::ShareDamage; });
}

// Coming

void BuffComponent::AddBuff(int buffID, CombatEntity *attacker, int skillInsID, int skillID) {
	// MakeRoomFor comes last, because it may remove the old buff, which has to stay if the new one
	// can't be added.
	if (const XBuffCfg *row = RowOf(buffID); row && CanAddBuff(*row) && MakeRoomFor(*row))
		OnAddBuff(*row, attacker, skillInsID, skillID);
}

void BuffComponent::SetBuffs(std::span<const int> buffIDs) {
	ClearBuffs();
	// Overlay rules aren't asked here, so an ID listed twice can give two buffs, and an inactive
	// entity gets them too.
	for (const int id : buffIDs)
		if (const XBuffCfg *row = RowOf(id); row && CanAddBuff(*row))
			OnAddBuff(*row, dynamic_cast<CombatEntity *>(&_entity), 0, 0);
}

bool BuffComponent::CanAddBuff(const XBuffCfg &row) const {
	if (!Freezes(row))
		return true;
	if (_entity.Type != EntityType::Ball)
		return !_attributes.HasResist(AttrType::Frozen);
	JXLiteLog::LogWarning("buff ", row.ID, " can't freeze a ball");
	return false;
}

bool BuffComponent::MakeRoomFor(const XBuffCfg &row) {
	const auto count = std::ranges::count_if(_buffs, [&](const auto &buff) { return buff->ID == row.ID; });
	// With OverlayNum 3 a third buff enters at a count of 2 and a fourth is refused. Replace alone
	// also works on an inactive entity.
	switch (OverlayType{row.OverlayType}) {
		case OverlayType::OnlyOne: return _entity.IsActive() && count == 0;
		case OverlayType::UpToNum: return _entity.IsActive() && count < row.OverlayNum;
		case OverlayType::Replace: RemoveBuffByID(row.ID); return true;
	}
	JXLiteLog::LogError("Invalid buffInfo.OverlayType:", row.OverlayType, " buffID:", row.ID);
	return false;
}

void BuffComponent::OnAddBuff(const XBuffCfg &row, CombatEntity *attacker, int skillInsID, int skillID) {
	if (const auto buff = BuffFactory::GenBuff(row, *this, {attacker, skillInsID, skillID})) {
		// Listed before OnAdd, which may tick at once and end the buff: RemoveBuff has to find it
		// then.
		_buffs.push_back(buff);
		buff->OnAdd();
	}
}

// A late hit may have left one on a fighter that lay in its pool.
void BuffComponent::OnActive() {
	ClearBuffs();
}

// A ball is released after every flight, and keeps its buffs from throw to throw.
void BuffComponent::OnRelease() {
	if (_entity.Type != EntityType::Ball)
		ClearBuffs();
}

void BuffComponent::OnFixedUpdate() {
	// A buff removed during this pass is still visited but does nothing, and one added waits for
	// the next step.
	for (const auto &buff : BuffList(_buffs))
		buff->OnFixedUpdate();
}

// Going

void BuffComponent::CheckRemove(EBuffRemoveType moment, AttrType attrType, int value) {
	CheckRemove(moment, std::span<const int>(), attrType, value);
}

void BuffComponent::CheckRemove(EBuffRemoveType moment, std::span<const int> skillInsIds, AttrType attrType,
								int value) {
	NewestFirst(_buffs, [&](BaseBuff &buff) {
		// An empty list of skills means that the buffs of all skills are asked.
		if (skillInsIds.empty() || std::ranges::count(skillInsIds, buff.SkillInsId) > 0)
			buff.CheckRemove(moment, attrType, value);
	});
}

void BuffComponent::RemoveBuff(BaseBuff &buff) {
	const auto place = std::ranges::find(_buffs, &buff, &std::shared_ptr<BaseBuff>::get);
	if (place == _buffs.end())
		return;
	// Taken off the list before OnRemove, so that a call back into this method finds nothing and
	// the buff isn't reverted twice; the local pointer keeps it alive until then.
	const std::shared_ptr<BaseBuff> removed = std::move(*place);
	_buffs.erase(place);
	removed->OnRemove();
}

void BuffComponent::RemoveBuffByID(int id) {
	for (const auto &buff : GetBuffByID(id))
		RemoveBuff(*buff);
}

void BuffComponent::RemoveBuffBySkillId(int buffId, int skillInsId) {
	for (const auto &buff : GetBuffByID(buffId))
		if (buff->SkillInsId == skillInsId)
			RemoveBuff(*buff);
}

void BuffComponent::ClearDeathBuffs() {
	NewestFirst(_buffs, [this](BaseBuff &buff) {
		if (buff.Config.DeathRemove == 1)
			RemoveBuff(buff);
	});
}

void BuffComponent::ClearBuffs() {
	NewestFirst(_buffs, [this](BaseBuff &buff) { RemoveBuff(buff); });
}

}
