/*
 * Lays particle effects out in a grid, either replaying them or holding them at chosen moments.
 * Both fillers pick effects by a part of their name, set the stage and add one node per cell. A
 * second component on that node then drives its particles frame by frame, so it needs the
 * particles to be there first.
 */
#include "tests/gallery/page.h"

#include "engine/world/particles.h"

namespace gallery {

using namespace engine;

namespace {

// Begins its effect anew once it is over.
class Again final : public Component {
public:
	void OnFrame() override {
		auto &particles = *GetNode().Get<Particles>();
		constexpr float pause = 0.5f;
		// Counts the seconds since the effect ended; while it plays the count stays at zero.
		_idle = particles.IsPlaying() ? 0 : _idle + GetEngine().clock.Delta();
		if (_idle > pause)
			particles.Play();
	}

private:
	float _idle = 0;
};

// Stops its effect at a moment.
class Still final : public Component {
public:
	float moment = 0;

	void OnFrame() override {
		// Time is counted in frames of this component, so the effect stops at the first frame at
		// or after `moment`. A saved picture shows it held only if its --at lies beyond that.
		_time += GetEngine().clock.Delta();
		if (_time >= moment)
			GetNode().Get<Particles>()->speed = 0;
	}

private:
	float _time = 0;
};

Particles &AddEffect(Engine &engine, const std::string &name, Vec2 place) {
	Node &node = engine.world.Add(name);
	node.SetLocalPosition(place);
	auto &particles = node.Add<Particles>();
	particles.SetEffect(name);
	return particles;
}

std::vector<std::string> EffectNames(Engine &engine, const std::string &show) {
	std::vector<std::string> names;
	// An empty `show` is found in any name and keeps them all.
	for (const std::string &name : engine.effects.Names())
		if (name.find(show) != name.npos)
			names.push_back(name);
	return names;
}

}

// All effects whose name holds `show`, again and again.
void FillEffects(Engine &engine, const std::string &show) {
	const auto names = EffectNames(engine, show);
	const Rect seen = SetStage(engine);
	constexpr int columns = 4;
	const float cell = seen.w / columns;
	for (size_t i = 0; i < names.size(); ++i) {
		// Cells are square and fill up from the greatest y downwards. Index 5 is column 1, row 1:
		// 1.5 cells from the left and 1.55 from the top.
		const Vec2 place{seen.x + (static_cast<float>(i % columns) + 0.5f) * cell,
						 seen.Bottom() - (static_cast<float>(i / columns) + 0.55f) * cell};
		AddEffect(engine, names[i], place).GetNode().Add<Again>();
		AddCaption(engine, names[i], place - Vec2(0, cell * 0.42f));
	}
}

// The same, each in a row of its own, at six moments.
void FillEffectMoments(Engine &engine, const std::string &show) {
	const auto names = EffectNames(engine, show);
	const Rect seen = SetStage(engine, 21);
	constexpr int columns = 6;
	const float cell = seen.w / columns;
	for (size_t row = 0; row < names.size(); ++row)
		for (int column = 0; column < columns; ++column) {
			const Vec2 place{seen.x + (static_cast<float>(column) + 0.5f) * cell,
							 seen.Bottom() - (static_cast<float>(row) + 0.55f) * cell};
			Particles &particles = AddEffect(engine, names[row], place);
			// A negative duration gives no length to divide, so two seconds stand for it.
			const float length = particles.Duration() < 0 ? 2 : particles.Duration();
			// For two seconds the columns stop from 0.13 to 1.8, clear of both the empty beginning
			// and the end.
			particles.GetNode().Add<Still>().moment = length * (static_cast<float>(column) + 0.4f) / columns;
			if (column == 0)
				AddCaption(engine, names[row], place - Vec2(0, cell * 0.42f));
		}
}

}
