#pragma once

#include <functional>

#include "battle/battle_config.h"
#include "data/tables/battle_enums.h"
#include "engine/world/node.h"

namespace Main {
struct EffectCfg;
}

namespace DOvid {

class CombatEntity;
class EffectManager;

// What an effect is played with: one constructor for each thing that a kind asks for.
struct EffectArgs {
	EffectArgs() = default;
	EffectArgs(Vec2 place) : from(place) {}
	EffectArgs(engine::Node &node) : from(node.WorldPosition()), object(&node) {} // shown there, or following it
	EffectArgs(Vec2 start, Vec2 end, float milliseconds = 0)					  // lightning; a laser for so long
		: from(start), to(end), seconds(static_cast<float>(static_cast<int>(milliseconds)) / 1000) {}
	EffectArgs(CombatEntity &first, CombatEntity &second) : source(&first), target(&second) {} // a line between them
	EffectArgs(Vec2 start, CombatEntity &goal, float flightSeconds, std::function<void()> arrive)
		: from(start), target(&goal), seconds(flightSeconds), onArrival(std::move(arrive)) {}

	Vec2 from{0, 0}, to{0, 0};
	engine::Node *object = nullptr;
	CombatEntity *source = nullptr, *target = nullptr;
	float seconds = 0;
	std::function<void()> onArrival;
};

// One copy of an effect's template, and the way to play it. The effect manager hands it out, steps it and takes it
// back. Who keeps one keeps a Ref, and drops that with the effect: until then the pool passes it over.
class BaseEffectNode : public engine::Living {
public:
	BaseEffectNode(EffectManager &manager, const Main::EffectCfg &row, engine::Node &object);

	const Main::EffectCfg &EftCfg;
	const int Cid;
	const EffectType EftType;
	const engine::Ref<engine::Node> Eobj; // goes with whatever it follows
	const int Duration;					  // milliseconds; below 0 if its particles never end

	void Play(const EffectArgs &args);
	void Stop(); // gives a looping one back; any other ends by itself

	// For the manager
	virtual bool Advance(float seconds); // false once it has played out
	void Park();

protected:
	// Sets the object in its place and says when it ends. False if the arguments don't fit: it is given back.
	virtual bool Begin(const EffectArgs &args) = 0;
	virtual void OnRelease() {}
	void EndAfter(float seconds) { _secondsLeft = seconds; }
	bool EndAfterDuration(); // unless it loops; false if it should end but has no duration

	EffectManager &_manager;

private:
	static constexpr float Endless = -1;
	float _secondsLeft = Endless;
};

}
