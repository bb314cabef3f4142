/*
 * Shows figures, either going through their clips in turn or held at moments of a single clip.
 * Both fillers choose names by a part of them and let AddFigure fit the figure to its cell. A
 * component on the same node then plays the clips, one by the clock and the other once at its
 * start.
 */
#include "tests/gallery/page.h"

#include <algorithm>
#include <array>

#include "engine/world/figure.h"

namespace gallery {

using namespace engine;

namespace {

// The order counts twice: it is the order of turns for Showing and of rows from the top in
// FillClips.
constexpr std::array Clips{"idle", "walk", "attack", "hit", "cast", "born", "die", "stunned"};

// Takes turns with all clips that a figure has.
class Showing final : public Component {
public:
	void OnFrame() override {
		constexpr float turnSeconds = 1.6f;
		// Starts at zero, so the first clip begins in the first frame and not after a whole turn.
		_left -= GetEngine().clock.Delta();
		if (_left > 0)
			return;
		_left = turnSeconds;
		auto &figure = *GetNode().Get<Figure>();
		// `_next` only grows, and the remainder brings it round: turn 8 is "idle" again.
		const std::string clip = Clips[_next++ % Clips.size()];
		figure.Reset();
		if (clip == "hit")
			figure.Flash();
		if (clip == "idle" || clip == "walk" || clip == "stunned")
			figure.Loop(clip);
		else
			figure.PlayOnce(clip);
	}

private:
	float _left = 0;
	size_t _next = 0;
};

// Begins a clip at once and stops it at a moment.
class Still final : public Component {
public:
	// Read in OnStart, so it has to be set right after the component is added, as FillClips does.
	std::string clip;
	float moment = 0;

	void OnStart() override {
		auto &figure = *GetNode().Get<Figure>();
		figure.phase = 0;
		figure.Reset();
		// A false answer from Loop stops the figure from the start. PlayOnce then takes over,
		// since one run from beginning to end is what the moments divide.
		if (!figure.Loop(clip))
			figure.speed = 0;
		figure.PlayOnce(clip);
		if (clip == "hit")
			figure.Flash();
	}
	void OnFrame() override {
		_time += GetEngine().clock.Delta();
		if (_time >= moment)
			GetNode().Get<Figure>()->speed = 0;
	}

private:
	float _time = 0;
};

Figure &AddFigure(Engine &engine, std::string_view name, Vec2 place, Vec2 room) {
	Node &node = engine.world.Add(std::string(name));
	node.SetLocalPosition(place);
	auto &figure = node.Add<Figure>();
	figure.SetPicture(name);
	// The smaller ratio keeps the proportions and fits both sides: a figure of 2 by 4 in a room of
	// 3 by 3 gets 0.75 and becomes 1.5 by 3. It reads the size that the figure has after
	// SetPicture.
	figure.size *= std::min(room.x / figure.size.x, room.y / figure.size.y);
	return figure;
}

std::vector<std::string> FigureNames(Engine &engine, const std::string &show) {
	std::vector<std::string> names;
	for (const std::string &name : engine.clips.CastNames())
		if (name.find(show) != name.npos)
			names.push_back(name);
	return names;
}

}

// All figures whose name holds `show`, each going through its clips.
void FillFigures(Engine &engine, const std::string &show) {
	const auto names = FigureNames(engine, show);
	const Rect seen = SetStage(engine);
	const int columns = names.size() > 12 ? 5 : 3;
	const float cell = seen.w / static_cast<float>(columns);
	for (size_t i = 0; i < names.size(); ++i) {
		const auto column = static_cast<float>(i % static_cast<size_t>(columns)),
				   row = static_cast<float>(i / static_cast<size_t>(columns));
		const Vec2 place{seen.x + (column + 0.5f) * cell, seen.Bottom() - (row + 0.6f) * cell * 1.15f};
		AddFigure(engine, names[i], place, Vec2(cell * 0.8f)).GetNode().Add<Showing>();
		// Drops the part before the first dash: "hero-wick" becomes "wick". Without a dash, npos +
		// 1 wraps to 0 and the whole name stays.
		AddCaption(engine, names[i].substr(names[i].find('-') + 1), place - Vec2(0, cell * 0.52f));
	}
}

// Each clip of the first such figure in a row of its own, at eight moments from its beginning to its end.
void FillClips(Engine &engine, const std::string &show) {
	const auto names = FigureNames(engine, show);
	// Leaves before the stage is set, so without a match the page stays bare; names[0] below
	// relies on this.
	if (names.empty())
		return;
	constexpr int columns = 8;
	const Rect seen = SetStage(engine, 20);
	const float cell = seen.w / columns, height = seen.h / static_cast<float>(Clips.size());
	for (size_t row = 0; row < Clips.size(); ++row)
		for (int column = 0; column < columns; ++column) {
			const Vec2 place{seen.x + (static_cast<float>(column) + 0.5f) * cell,
							 seen.Bottom() - (static_cast<float>(row) + 0.55f) * height};
			Figure &figure = AddFigure(engine, names[0], place, Vec2(cell * 0.78f));
			auto &still = figure.GetNode().Add<Still>();
			still.clip = Clips[row];
			// The middle of each eighth: a clip of 0.8 seconds is held at 0.05, 0.15 and so on up
			// to 0.75.
			still.moment = figure.Duration(Clips[row]) * (static_cast<float>(column) + 0.5f) / columns;
			if (column == 0)
				AddCaption(engine, Clips[row], place + Vec2(0, height * 0.42f));
		}
}

}
