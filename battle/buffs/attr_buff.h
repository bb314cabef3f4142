#pragma once

#include <span>
#include <vector>

#include "battle/buffs/base_buff.h"
#include "battle/skills/damage_args.h"
#include "engine/core/recycling.h"

namespace DOvid {

class AttributeComponent;
class BaseEffectNode;

// Changes attributes of its carrier, once or with every tick: a bonus, a burn, a heal, a frost. When it ends it takes
// back all that it did, except to health, its maximum and shield points.
class AttrBuff final : public BaseBuff {
public:
	AttrBuff(const Main::XBuffCfg &row, BuffComponent &holder, const BuffSource &source);

	void OnAdd() override;

private:
	using Row = std::span<const int>; // attribute, flag, number
	struct Change {
		float amount;
		EHurtType hurtType = EHurtType::Damage;
	};
	struct Total {
		AttrType id;
		float value;
	};

	void OnExecute() override;
	void OnRevert() override;

	bool TakeTick();
	std::vector<int> DrawAttribute(const std::vector<int> &row) const;
	float AmountOf(Row row, size_t index) const;
	void ChangeAttribute(AttrType id, float configured);
	Change ChangeOfHealth(float configured);
	void Remember(AttrType id, float delta);
	void Show(AttrType id, int delta, EHurtType hurtType) const;

	AttributeComponent &_attributes; // the carrier's
	CombatEntity *const _fighter;	 // the carrier, unless that is a ball
	engine::Ref<BaseEffectNode> _effectNode;
	engine::RecycledVector<Total> _changeValue; // what is to be taken back
	int _currApplyTimes = 0;					// those that chance denied too
	float _hurtAddtion = 0;						// as things stood when it was given; 0.2 is a fifth more
};

}
