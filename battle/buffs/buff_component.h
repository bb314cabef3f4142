#pragma once

#include <memory>
#include <span>
#include <vector>

#include "battle/entities/components/base_component.h"
#include "data/tables/battle_enums.h"
#include "engine/core/recycling.h"

namespace Main {
struct XBuffCfg;
}

namespace DOvid {

class AttributeComponent;
class BaseBuff;
class CombatEntity;
class Entity;

// The buffs on a fighter or a ball: it admits and stacks them, steps them and ends them. A tick or an end may kill, and
// so add or remove any buff: every walk is over a copy of the list, which keeps its buffs alive.
class BuffComponent final : public ComponentOf<Entity> {
public:
	using BuffList = engine::RecycledVector<std::shared_ptr<BaseBuff>>;

	BuffComponent(Entity &entity, AttributeComponent &attributes) : ComponentOf(entity), _attributes(attributes) {}

	Entity &Mounter() const { return _entity; }
	AttributeComponent &Attributes() const { return _attributes; }
	const BuffList &Buffs() const { return _buffs; } // in the order in which they came
	BuffList GetBuffByID(int id) const;
	bool CheckShareBuff() const; // whether one of them shares damage

	void AddBuff(int buffID, CombatEntity *attacker, int skillInsID = 0, int skillID = 0);

	void OnActive() override;
	void OnFixedUpdate() override;
	void OnRelease() override;

	// A moment has come. With skills named, it is one only for the buffs that they gave.
	void CheckRemove(EBuffRemoveType moment, AttrType attrType = {}, int value = 0);
	void CheckRemove(EBuffRemoveType moment, std::span<const int> skillInsIds, AttrType attrType = {}, int value = 0);

	void RemoveBuff(BaseBuff &buff);
	void RemoveBuffByID(int id);
	void RemoveBuffBySkillId(int buffId, int skillInsId);
	void ClearDeathBuffs(); // those whose row says that death ends them
	void ClearBuffs();

	// Asleep: the game calls none of these.
	void SetBuffs(std::span<const int> buffIDs); // in place of all, from itself, and however they stack

private:
	bool CanAddBuff(const Main::XBuffCfg &row) const;
	bool MakeRoomFor(const Main::XBuffCfg &row);
	void OnAddBuff(const Main::XBuffCfg &row, CombatEntity *attacker, int skillInsID, int skillID);

	AttributeComponent &_attributes;
	BuffList _buffs;
};

}
