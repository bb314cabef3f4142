#pragma once

#include <functional>
#include <vector>

#include "engine/graphics/canvas.h"
#include "engine/world/effects.h"

namespace engine {

// What one playing of an effect has in the air. It makes room for all its particles when it starts, so that flying
// costs no memory.
class ParticleCloud {
public:
	void Start(const Effect &effect);
	void Stop() { _isEmitting = false; } // those in the air fly on
	void Clear();

	// `place` takes the emitting node's space to the world's.
	void Update(float seconds, const Affine &place, Random &random);
	void Draw(Canvas &canvas, const DrawState &fromWorld, const DrawState &fromNode) const;

	static void Rehearse(const Effect &effect, Canvas &canvas, const DrawState &state); // of the emitting node

	bool IsOver() const { return !_isEmitting && Count() == 0; }
	int Count() const;
	int CountWhere(const std::function<bool(Vec2)> &isThere) const; // by their places in the world
	float Age() const { return _time; }								// seconds since it started

private:
	struct Particle {
		Vec2 position, velocity;
		float age, life; // seconds
		float size, angle, spin, sway;
		Color color;
	};
	struct Source {
		std::vector<Particle> particles;
		float owed = 0; // parts of a particle that are due
		int round = -1; // whose burst has been thrown
	};

	static Region PixelsOf(const Emitter &emitter, Canvas &canvas, const DrawState &state);
	void Emit(const Emitter &emitter, Source &source, float seconds, const Affine &place, Random &random);
	static void Throw(const Emitter &emitter, Source &source, const Affine &place, float age, Random &random);
	static void Move(const Emitter &emitter, Source &source, float seconds, float scale);

	const Effect *_effect = nullptr;
	std::vector<Source> _sources; // one for each emitter
	Affine _lastPlace;
	float _time = 0;
	bool _isEmitting = false, _hasPlace = false;
};

}
