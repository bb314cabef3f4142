#pragma once

#include <string_view>

#include "engine/core/clock.h"
#include "engine/world/drawable.h"
#include "engine/world/particle_cloud.h"

namespace engine {

class World;

// Plays an effect at its node: from the beginning each time the node is switched on.
class Particles final : public Drawable {
public:
	TimeKind time = TimeKind::Scaled;
	float speed = 1;	   // 0 holds everything where it is
	bool endsNode = false; // its node goes once the last particle has

	// Plays an effect once at a place in the world and tidies up behind it.
	static Particles &PlayAt(World &world, std::string_view effect, Vec2 place, DrawOrder order = {});

	void SetEffect(std::string_view name);
	void Play();				   // from the beginning
	void Stop() { _cloud.Stop(); } // nothing new comes; what flies flies on
	void Clear() { _cloud.Clear(); }
	bool IsPlaying() const { return !_cloud.IsOver(); }
	int Count() const { return _cloud.Count(); }
	int CountWhere(const std::function<bool(Vec2)> &isThere) const { return _cloud.CountWhere(isThere); }
	// Seconds, of a loop's first round if wanted; -1: it never ends.
	float Duration(bool ofOneRound = false) const {
		return !_effect ? 0 : ofOneRound ? _effect->OneRound() : _effect->Duration();
	}
	float Age() const { return _cloud.Age(); } // seconds since it began to play
	// What the size curve of its first emitter says at this age, 1 being the written size: a hit area can grow with it.
	float SizeNow() const;

	void Load(const TextLine &line); // particles hit-fire order=2,5 unscaled ends-node
	void OnEnabled() override { Play(); }
	void OnDisabled() override { Clear(); }
	void OnLateFrame() override;
	void Draw(Canvas &canvas, const DrawState &state) override;
	void Rehearse(Canvas &canvas, const DrawState &state) override {
		if (_effect)
			ParticleCloud::Rehearse(*_effect, canvas, state);
	}

private:
	const Effect *_effect = nullptr;
	ParticleCloud _cloud;
};

}
