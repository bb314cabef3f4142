#pragma once

#include <cstdint>
#include <optional>

#include "battle/systems/equiped_item.h"
#include "data/attr_type.h"
#include "data/tables/battle_enums.h"
#include "engine/core/living.h"

namespace Main {
struct XBuffCfg;
}

namespace DOvid {

class BuffComponent;
class CombatEntity;
class Entity;

// Who gave a buff, and by which skill if by any.
struct BuffSource {
	CombatEntity *attacker = nullptr;
	int skillInsID = 0, skillID = 0;
};

// One row of XBuff.txt on one carrier: when it ticks and when it ends. It serves once, and its kind says what it does.
class BaseBuff {
public:
	BaseBuff(const Main::XBuffCfg &row, BuffComponent &holder, const BuffSource &source);
	BaseBuff(const BaseBuff &) = delete;
	virtual ~BaseBuff() = default;

	const Main::XBuffCfg &Config;
	const int ID, InsID;
	const int SkillInsId, SkillID;
	const engine::Ref<CombatEntity> Attacker;
	Entity &Mounter;			 // the carrier
	const EquipedItemPtr Worker; // the held ball of whose touch it came

	EBuffType Type() const;
	bool IsRemoved() const { return _isRemoved; }

	virtual void OnAdd() {}
	void OnFixedUpdate();
	void CheckRemove(EBuffRemoveType moment, AttrType attrType = {}, int value = 0);
	void OnRemove();

protected:
	void StartTicking(); // with an interval the first tick comes after it, and without one now
	virtual void OnExecute() {}
	virtual void OnRevert() {}

	BuffComponent &_holder;

private:
	std::optional<int64_t> Duration() const;
	bool IsThresholdPassed(AttrType attrType, int value) const;

	// Whole milliseconds, so that a tick is never a step late by rounding
	const std::optional<int64_t> _duration; // none: endless
	int64_t _dealtTime = 0;
	int64_t _sinceTick = 0;
	bool _isActive = false, _isRemoved = false;
};

}
