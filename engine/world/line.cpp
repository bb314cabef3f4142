/*
 * Draws ribbons along chains of points. Strands reads the ribbons' styles from child lines and
 * draws them all along the same points. Line hands it the points it was given, while LightningBolt
 * makes up its own at random when it strikes, and new ones in short steps until its time is over.
 */
#include "engine/world/line.h"

#include <algorithm>
#include <cmath>

#include <glm/geometric.hpp>

#include "engine/app/engine.h"

namespace engine {
namespace {

std::vector<Vec2> ReadPoints(const TextLine &line) {
	std::vector<Vec2> points;
	const std::string text = line.Text("points");
	for (const std::string_view part : Split(text, ';')) {
		const auto numbers = Split(part, ',');
		// A single number is read as both x and y here, and of three the first and last; the test
		// of the size turns both cases down.
		const auto x = ParseNumber(numbers[0]), y = ParseNumber(numbers.back());
		if (numbers.size() == 2 && x && y)
			points.push_back({*x, *y});
		else
			line.Complain(std::string(part) + " is no point such as 0,4");
	}
	return points;
}

// Trembles without a pattern that the eye could follow, from -1 to 1.
float Tremble(double time) {
	// The weights add up to 1, which keeps the sum within the range.
	return static_cast<float>(std::sin(time * 47) * 0.6 + std::sin(time * 31 + 1) * 0.4);
}

}

void Strands::Load(const TextLine &parent, const Palette &palette, Pictures &pictures) {
	for (const TextLine &line : parent.children) {
		if (line.Kind() != "strand") {
			line.Complain("expected a strand");
			continue;
		}
		Strand strand;
		strand.style.picture = &pictures.Get(line.Word(1), line);
		strand.style.width = line.Number("width", 0.2f);
		strand.style.blend = line.Flag("light") ? Blend::Add : Blend::Normal;
		const std::string colors = line.Text("color", "#FFFFFF");
		const auto ends = Split(colors, ',');
		// A single colour serves as both ends.
		const auto from = palette.Find(ends[0]), to = palette.Find(ends.back());
		if (!from || !to)
			line.Complain("there is no colour " + colors);
		strand.style.from = from.value_or(Color());
		strand.style.to = to.value_or(Color());
		strand.style.hasSoftEnds = line.Flag("soft");
		strand.scroll = line.Number("scroll");
		strand.flicker = line.Number("flicker");
		// Adds to what is there; later strands are drawn on top.
		list.push_back(strand);
	}
}

void Strands::Draw(Canvas &canvas, std::span<const Vec2> points, double now, float width,
				   const DrawState &state) const {
	for (const Strand &strand : list) {
		if (!strand.style.picture)
			continue;
		RibbonStyle style = strand.style;
		const float shape = style.picture->size.x / style.picture->size.y;
		// One picture covers its width times its shape along the line: at width 0.5 and shape 4
		// that is 2 units, so a scroll of 2 shifts by one picture a second. The written width is
		// used, since the trembling one would make the flow jump.
		const double shift = now * strand.scroll / (style.width * shape);
		// Only the fraction matters to a repeating picture. Taking it before the cast keeps it
		// fine when the clock is far along, and floor keeps it from 0 up for negative scrolls too.
		style.shift = static_cast<float>(shift - std::floor(shift));
		style.width *= width * (1 + strand.flicker * Tremble(now));
		DrawRibbon(canvas, points, style, state);
	}
}

void Line::SetPoint(size_t index, Vec2 place) {
	// Grows when needed but never shrinks.
	points.resize(std::max(points.size(), index + 1));
	points[index] = place;
}

void Line::Load(const TextLine &line) {
	if (line.Find("points"))
		points = ReadPoints(line);
	width = line.Number("width", width);
	LoadOrder(line);
	strands.Load(line, GetEngine().palette, GetEngine().pictures);
}

void Line::Draw(Canvas &canvas, const DrawState &state) {
	if (points.size() > 1)
		strands.Draw(canvas, points, GetEngine().clock.Now(TimeKind::Scaled), width, state);
}

void LightningBolt::Load(const TextLine &line) {
	from = line.Pair("from", from);
	to = line.Pair("to", to);
	duration = line.Number("duration", duration);
	jaggedness = line.Number("jaggedness", jaggedness);
	LoadOrder(line);
	strands.Load(line, GetEngine().palette, GetEngine().pictures);
	// Comes after the ends and the jaggedness are read, since the way is built from them.
	Strike();
}

void LightningBolt::Strike() {
	_age = 0;
	FindWay();
}

void LightningBolt::OnFrame() {
	constexpr float shapeSeconds = 0.07f;
	const float seconds = GetEngine().clock.Delta();
	_age += seconds;
	_sinceShape += seconds;
	// After its time the bolt keeps its last shape, unseen, until Strike sets the age back.
	if (_age < duration && _sinceShape >= shapeSeconds)
		FindWay();
}

// Each point strays from the straight way, least near the ends, and a branch leaves it halfway.
void LightningBolt::FindWay() {
	constexpr float stepLength = 0.45f, branchLength = 0.4f;
	Random &random = GetEngine().visualRandom;
	// The side is as long as the way itself, so straying counts in parts of the length.
	const Vec2 way = to - from, side{-way.y, way.x};
	// A way of 4 units gives 8 steps; even one without length gets 3.
	const int steps = std::clamp(static_cast<int>(glm::length(way) / stepLength), 3, 24);
	const auto walk = [&](std::vector<Vec2> &points, Vec2 start, Vec2 along, int count) {
		points.clear();
		for (int i = 0; i <= count; ++i) {
			const float part = static_cast<float>(i) / static_cast<float>(count);
			// The root is 0 at both ends, so the way meets them exactly, and 0.5 in the middle,
			// where a jaggedness of 0.22 allows 0.11 of the length. A branch with half the steps
			// strays half as far.
			const float freedom =
				jaggedness * std::sqrt(part * (1 - part)) * static_cast<float>(count) / static_cast<float>(steps);
			points.push_back(start + along * part + side * (random.Real(-1, 1) * freedom));
		}
	};
	walk(_way, from, way, steps);
	// The way has one point more than it has steps, so the index "steps" exists too. It must be
	// built before the branch that starts on it.
	const auto fork = static_cast<size_t>(random.Int(1, steps));
	const Vec2 aside = way * branchLength + side * random.Real(-0.3f, 0.3f);
	walk(_branch, _way[fork], aside, std::max(2, steps / 2));
	_sinceShape = 0;
}

// Strikes at full width and thins out; the eye sees two flashes.
void LightningBolt::Draw(Canvas &canvas, const DrawState &state) {
	if (_age >= duration)
		return;
	const float part = _age / duration, width = (1 - part * part) * (part > 0.3f && part < 0.42f ? 0.35f : 1);
	const double now = GetEngine().clock.Now(TimeKind::Scaled);
	strands.Draw(canvas, _way, now, width, state);
	strands.Draw(canvas, _branch, now, width * 0.5f, state);
}

}
