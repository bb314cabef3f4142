/*
 * Simulates and draws the particles of one effect, with a source of particles for each emitter,
 * matched by index. Start() stores the effect's address, so the effect has to outlive the playing,
 * and reserves the room that Throw() then treats as a hard limit. Update() moves what is in the
 * air, lets Emit() add bursts, steady flow and trails, and last stores the place from which the
 * next trail is measured. Local emitters keep their particles in the node's space, others in the
 * world's, and Draw() and CountWhere() choose the transform to match.
 */
#include "engine/world/particle_cloud.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/random.h"

namespace engine {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

// As many as can be in the air at once.
size_t RoomFor(const Emitter &emitter, bool isLooping) {
	constexpr float fastest = 40; // units a second that a trail still keeps up with
	// A loop's bursts overlap while particles outlive a round. With a life of up to 2 seconds,
	// rounds of 1 second, bursts of up to 10, a rate of 5 and no trail, there are 3 rounds, so 10
	// * 3 + 5 * 2 + 4 = 44 places.
	const float rounds = isLooping ? std::ceil(emitter.life.y / std::max(emitter.seconds, 0.01f)) + 1 : 1;
	const float steady = emitter.rate + (emitter.every > 0 ? fastest / emitter.every : 0);
	return static_cast<size_t>(emitter.count.y * rounds + steady * emitter.life.y) + 4;
}

}

void ParticleCloud::Start(const Effect &effect) {
	Clear();
	_effect = &effect;
	_sources.resize(effect.emitters.size());
	for (size_t i = 0; i < _sources.size(); ++i)
		_sources[i].particles.reserve(RoomFor(effect.emitters[i], effect.isLooping));
	_isEmitting = true;
}

// Emptied vectors keep their memory for the next playing. Dropping _hasPlace makes the next
// Update() take its own place as the last one, so no trail is drawn from where the cloud was
// before.
void ParticleCloud::Clear() {
	for (Source &source : _sources) {
		source.particles.clear();
		source.owed = 0;
		source.round = -1;
	}
	_time = 0;
	_isEmitting = _hasPlace = false;
}

int ParticleCloud::CountWhere(const std::function<bool(Vec2)> &isThere) const {
	int count = 0;
	for (size_t i = 0; i < _sources.size(); ++i)
		for (const Particle &particle : _sources[i].particles)
			count += isThere(_effect->emitters[i].isLocal ? _lastPlace * particle.position : particle.position);
	return count;
}

int ParticleCloud::Count() const {
	size_t count = 0;
	for (const Source &source : _sources)
		count += source.particles.size();
	return static_cast<int>(count);
}

void ParticleCloud::Update(float seconds, const Affine &place, Random &random) {
	if (!_effect || IsOver())
		return;
	if (!_hasPlace)
		_lastPlace = place;
	_hasPlace = true;
	_time += seconds;
	for (size_t i = 0; i < _sources.size(); ++i) {
		const Emitter &emitter = _effect->emitters[i];
		// Particles in the world took on the node's scale when they were thrown, so gravity has to
		// grow with it too; local ones get it from the transform they are drawn with.
		Move(emitter, _sources[i], seconds, emitter.isLocal ? 1 : place.MeanScale());
		if (_isEmitting)
			Emit(emitter, _sources[i], seconds, place, random);
	}
	_lastPlace = place;
	if (!_effect->isLooping && _time >= _effect->OneRound())
		_isEmitting = false;
}

void ParticleCloud::Emit(const Emitter &emitter, Source &source, float seconds, const Affine &place, Random &random) {
	const float now = _time - emitter.delay, before = std::max(0.0f, now - seconds);
	if (now < 0)
		return;
	const int round = _effect->isLooping ? static_cast<int>(now / std::max(emitter.seconds, 0.01f)) : 0;
	// Only the newest round is compared, so a frame that skips over several throws a single burst.
	// The start at -1 lets round 0 count as new.
	if (round > source.round) {
		source.round = round;
		const auto least = static_cast<int>(emitter.count.x), most = static_cast<int>(emitter.count.y);
		for (int count = random.Int(least, most + 1); count > 0; --count)
			Throw(emitter, source, place, 0, random);
	}
	// Without a loop the flow is cut off at emitter.seconds: with 1 second of flow, a frame from
	// 0.95 to 1.05 counts for 0.05.
	const float active = (_effect->isLooping ? now : std::min(now, emitter.seconds)) - before;
	if (active <= 0)
		return;
	const Vec2 here{place.x, place.y}, way = here - Vec2(_lastPlace.x, _lastPlace.y);
	const float due = emitter.rate * active + (emitter.every > 0 ? glm::length(way) / emitter.every : 0);
	// No more than there is room for: a node that leaps across the world would owe more than a float can count down.
	source.owed = std::min(source.owed + due, static_cast<float>(source.particles.capacity()));
	while (source.owed >= 1) {
		source.owed -= 1;
		// If 0.5 was left and 2 fall due, owed is 2.5: the two are thrown with 1.5 and 0.5 left,
		// so 0.75 and 0.25 of the frame ago. With nothing due, owed is below 1 and this division
		// isn't reached.
		const float ago = source.owed / due; // of this frame: trails have no gaps when frames are long
		Affine then = place;
		then.x -= way.x * ago;
		then.y -= way.y * ago;
		Throw(emitter, source, then, seconds * ago, random);
	}
}

void ParticleCloud::Throw(const Emitter &emitter, Source &source, const Affine &place, float age, Random &random) {
	if (source.particles.size() == source.particles.capacity())
		return;
	const auto pick = [&](Vec2 range) { return random.Real(range.x, range.y); };
	const float heading = (emitter.direction + random.Real(-0.5f, 0.5f) * emitter.spread) * ToRadians;
	const Vec2 ahead{std::cos(heading), std::sin(heading)};
	Particle particle;
	particle.position =
		ahead * emitter.radius + emitter.area * Vec2(random.Real(-0.5f, 0.5f), random.Real(-0.5f, 0.5f));
	particle.velocity = ahead * pick(emitter.speed);
	particle.age = age;
	particle.life = std::max(0.01f, pick(emitter.life));
	particle.size = pick(emitter.size);
	particle.angle = pick(emitter.angle) * ToRadians;
	particle.spin = pick(emitter.spin) * ToRadians;
	particle.sway = random.Real(0, 1);
	if (!emitter.colors.empty())
		particle.color = emitter.colors[static_cast<size_t>(random.Int(0, static_cast<int>(emitter.colors.size())))];
	if (!emitter.isLocal) {
		particle.position = place * particle.position;
		particle.velocity = place.Direction(particle.velocity);
		particle.size *= place.MeanScale();
	}
	source.particles.push_back(particle);
}

void ParticleCloud::Move(const Emitter &emitter, Source &source, float seconds, float scale) {
	// The exponential makes drag the same however time is cut into frames: two steps of 0.05
	// seconds keep as much speed as one of 0.1.
	const float kept = std::exp(-emitter.drag * seconds);
	for (Particle &particle : source.particles) {
		particle.velocity = (particle.velocity + emitter.gravity * (scale * seconds)) * kept;
		particle.position += particle.velocity * seconds;
		particle.angle += particle.spin * seconds;
		particle.age += seconds;
	}
	std::erase_if(source.particles, [](const Particle &particle) { return particle.age >= particle.life; });
}

Region ParticleCloud::PixelsOf(const Emitter &emitter, Canvas &canvas, const DrawState &state) {
	const Picture &picture = *emitter.picture;
	return canvas.PixelsOf(picture, Vec2(1, picture.size.y / picture.size.x) * emitter.size.y, state);
}

void ParticleCloud::Rehearse(const Effect &effect, Canvas &canvas, const DrawState &state) {
	for (const Emitter &emitter : effect.emitters)
		if (emitter.picture)
			PixelsOf(emitter, canvas, state);
}

void ParticleCloud::Draw(Canvas &canvas, const DrawState &fromWorld, const DrawState &fromNode) const {
	for (size_t i = 0; i < _sources.size(); ++i) {
		const Emitter &emitter = _effect->emitters[i];
		if (_sources[i].particles.empty() || !emitter.picture)
			continue;
		const DrawState &state = emitter.isLocal ? fromNode : fromWorld;
		const float shape = emitter.picture->size.y / emitter.picture->size.x;
		const Region region = PixelsOf(emitter, canvas, state);
		for (const Particle &particle : _sources[i].particles) {
			const float age = particle.age / particle.life;
			const float width = particle.size * emitter.sizes.GetValueAtTime(age);
			const float swing =
				emitter.sway == 0 ? 0 : std::sin((particle.sway + particle.age * emitter.beat) * 2 * Pi);
			// Turns the picture's up to the way of flight: for a velocity of (1, 0) this is a
			// quarter turn clockwise.
			const float angle =
				emitter.turnsAlong ? std::atan2(-particle.velocity.x, particle.velocity.y) : particle.angle;
			const Affine place = Affine::Move(particle.position + Vec2(swing * emitter.sway, 0)) * Affine::Turn(angle) *
								 Affine::Scale(width, -width * shape * emitter.stretch.GetValueAtTime(age));
			Color color = emitter.TintAt(age) * particle.color * state.tint;
			color.a *= emitter.alpha.GetValueAtTime(age);
			canvas.GetPainter().Draw(region, state.transform * place, {-0.5f, -0.5f, 1, 1}, color, emitter.blend);
		}
	}
}

}
