// The leaves of the opponent's trees: `AI::CheckSelfTurn().Run(node)`.
#pragma once

#include "battle/opponent_ai/ai_behaviors.h"
#include "engine/world/node.h"
#include "framework/jxlite_log.h"

namespace DOvid::AI {

// A leaf keeps no camp of its own. Run finds the mind on the node it is given at each call and
// hands that mind's AIInterface to Do, so the same leaf can be run on either camp's node.
class Task {
public:
	virtual ~Task() = default;

	// Whether it succeeded. All fail on a node without a mind.
	bool Run(engine::Node &owner) {
		// Both pointers are tested before the last one is followed, so a node whose mind has no
		// interface yet fails like one with no mind at all, and Do is not reached.
		auto *mind = owner.Get<AIBehaviors>();
		return mind && mind->GetAIInterface() && Do(*mind->GetAIInterface());
	}

private:
	virtual bool Do(AIInterface &camp) = 0;
};

// Actions always succeed.

template <auto Move, auto... Arguments> class Action : public Task {
	// The comma drops whatever the move returns. A tree that must know whether a move is possible
	// has to ask a condition first.
	bool Do(AIInterface &camp) override { return (camp.*Move)(Arguments...), true; }
};

// Succeeds without touching the camp, so a sequence that holds it goes on to its next child.
class NoAction : public Task {
	bool Do(AIInterface &) override { return true; }
};

using CreateHeroByPos = Action<&AIInterface::CreateHero, false>;
using CombineHero = Action<&AIInterface::CompoundHero, true>;
using CombineHeroByPos = Action<&AIInterface::CompoundHero, false>;
using ChangeHeroFull = NoAction;
using ChangeHeroQuality = NoAction;

struct SendEmoji final : Action<&AIInterface::SendEmoji> {
	float Priority = 0; // among its siblings
};

// Written out instead of being an Action because it also logs, after the call.
class OpponentSurrender final : public Task {
	bool Do(AIInterface &camp) override {
		camp.OpponentSurrender();
		JXLite::JXLiteLog::Log("--- 投降");
		return true;
	}
};

// Conditions

template <auto Question> class Condition : public Task {
	bool Do(AIInterface &camp) override { return (camp.*Question)(); }
};

template <int... Turns> class IsTurn : public Task {
	// The fold compares the turns from left to right and stops at the first match: CheckTurnCount
	// on turn 10 tests 1, 5 and 10 and succeeds, and on turn 11 it tries all five and fails.
	bool Do(AIInterface &camp) override { return ((camp.GetCurrentTurn() == Turns) || ...); }
};

class Never : public Task {
	bool Do(AIInterface &) override { return false; }
};

using HurtLastTurn = Condition<&AIInterface::BeHurtLastTurn>;
using CheckSelfTurn = Condition<&AIInterface::CheckSelfTurn>;
using CheckCreateHero = Condition<&AIInterface::CheckIsCanCreateHero>;
using CheckHeroCombine = Condition<&AIInterface::CheckHeroCombine>;
using CheckSelectSkill = Condition<&AIInterface::CheckSelectSkill>;
using CheckRoundShowTime = Condition<&AIInterface::CheckRoundShowTime>;
using CheckTurnCount = IsTurn<1, 5, 10, 15, 20>;
using CheckAttackTurnCount = IsTurn<7, 9, 11, 13, 15, 17, 19>;
using CheckBlockFull = Never;
using CheckChangeHeroMaxNum = Never;
using CheckChangeHeroQuality = Never;

}
