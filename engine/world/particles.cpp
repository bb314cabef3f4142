/*
 * Ties a particle cloud to a node: effects are looked up by name, played from the start, advanced
 * late in the frame and drawn. Play() clears the cloud before anything else, so a missing effect
 * or a disabled component leaves it empty and over. With endsNode set, that state is what destroys
 * the node.
 */
#include "engine/world/particles.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"

namespace engine {

Particles &Particles::PlayAt(World &world, std::string_view effect, Vec2 place, DrawOrder order) {
	Node &node = world.Add(std::string(effect));
	node.SetLocalPosition(place);
	auto &particles = node.Add<Particles>();
	particles.endsNode = true;
	particles.drawOrder = order;
	particles.SetEffect(effect);
	return particles;
}

void Particles::SetEffect(std::string_view name) {
	_effect = GetEngine().effects.Find(name);
	Play();
}

void Particles::Play() {
	_cloud.Clear();
	if (!_effect || !IsEnabled())
		return;
	_cloud.Start(*_effect);
	if (!_effect->isWarm)
		return;
	constexpr float step = 0.1f;
	const Affine place = GetNode().WorldTransform();
	// Flies one round in advance, so that a warm effect is already in the air when first seen. The
	// place stands still meanwhile, so distance adds no trail.
	for (float before = _effect->OneRound(); before > 0; before -= step)
		_cloud.Update(step, place, GetEngine().visualRandom);
}

float Particles::SizeNow() const {
	if (!_effect || _effect->emitters.empty())
		return 1;
	const Emitter &first = _effect->emitters.front();
	float age = std::max(0.0f, Age() - first.delay);
	if (_effect->isLooping && first.seconds > 0)
		age = std::fmod(age, first.seconds);
	return first.sizes.GetValueAtTime(age < first.life.y ? age / first.life.y : 1);
}

void Particles::Load(const TextLine &line) {
	LoadOrder(line);
	tint = GetEngine().palette.Get(line, "tint");
	speed = line.Number("speed", speed);
	time = line.Flag("unscaled") ? TimeKind::Unscaled : TimeKind::Scaled;
	endsNode = line.Flag("ends-node");
	if (GetEngine().effects.Has(line.Word(1)))
		SetEffect(line.Word(1));
	else
		line.Complain("there is no effect " + line.Word(1));
}

// Late, so that trails start where the frame left their node.
void Particles::OnLateFrame() {
	_cloud.Update(GetEngine().clock.Delta(time) * speed, GetNode().WorldTransform(), GetEngine().visualRandom);
	if (endsNode && _cloud.IsOver())
		GetNode().Destroy();
}

void Particles::Draw(Canvas &canvas, const DrawState &state) {
	// The inverse cancels the node's own transform, as particles of emitters that aren't local are
	// already in world space.
	if (_cloud.Count() > 0)
		_cloud.Draw(canvas, state.Under(GetNode().WorldTransform().Inverse()), state);
}

}
