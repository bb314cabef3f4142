#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/battle_config.h"
#include "engine/core/living.h"
#include "framework/utility/pools.h"

namespace DOvid {

class BaseSkill;
class CombatEntity;

// News that wait to be delivered. The battle itself tells all by plain calls.
struct Message {
	virtual ~Message() = default;
	virtual void Clear() { *this = {}; }

	std::string Type, Recipient;
	float Delay = 0; // seconds
	bool IsSent = false, IsHandled = false;
};

// Who has aimed which skill at whom.
struct TargetMessage final : Message {
	void Clear() override; // lets go of all three; the positions stay

	engine::Ref<CombatEntity> attacker, target;
	std::shared_ptr<BaseSkill> skill;
	std::vector<Vec2> Positions;
};

// Owns such messages, and lends them out.
class TargetMessagePool {
public:
	TargetMessagePool() { Grow(100); }

	TargetMessage &Allocate();
	void Release(Message &message); // one of another kind is only cleared and marked as done

private:
	void Grow(int count);

	std::vector<std::unique_ptr<TargetMessage>> _owned;
	JXLite::ObjectPool<TargetMessage *> _free{"TargetMessage"};
};

}
