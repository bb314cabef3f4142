/*
 * Builds a grid of points from each camp's anchor and lays floor tiles on it. GenFloors has
 * GenFloorsPoint renew the points first, then matches the tiles to them, and only afterwards
 * appends points beyond the grid, which therefore get no tile. Monster places come from a running
 * counter instead.
 */
#include "battle/spare/spawn_points.h"

#include "engine/app/engine.h"
#include "engine/world/sprite.h"
#include "player/data_manager.h"

namespace DOvid {
namespace {

struct Layout {
	int columns, rows;
	Vec2 step, offset;
};
constexpr Layout Small{3, 3, {1.55f, 1.1f}, {0, 0}};
// Four columns stand at 0, -1, 1 and -2 steps, so half a step to the right centres them.
constexpr Layout Middling{4, 4, {1.526f, 1.077f}, {1.526f / 2, 0.27f}};
constexpr Layout Large{5, 4, {1.526f, 1.077f}, {0, 0.27f}};

constexpr float FurtherStep = 0.7f;
constexpr size_t MonsterHeights = 3;

// 0, -1, 1, -2, 2 ...
float FromTheMiddle(int place) {
	// Place 3 gives 3 - 1 = 2, negative as 3 is odd; place 4 gives 4 - 2 = 2.
	return static_cast<float>((place - place / 2) * (place % 2 == 0 ? 1 : -1));
}

const char *AnchorOf(ECamp camp) {
	return camp == ECamp::Player ? "HeroPoint" : "OpponentPoint";
}

}

void SpawnPoints::GenFloorsPoint(int totalCount, ECamp camp) {
	const auto holdsAll = [totalCount](const Layout &layout) { return totalCount <= layout.columns * layout.rows; };
	// Up to 9 take the small grid, 10 to 16 the middling one, and more the large one. The grid is
	// filled whole, so 5 heroes still get 9 points.
	const Layout &layout = holdsAll(Small) ? Small : holdsAll(Middling) ? Middling : Large;
	const Vec2 anchor = PlaceOf(AnchorOf(camp)), mirror{1, camp == ECamp::Player ? 1 : -1};
	std::vector<Vec2> &points = FloorOf(camp).points;
	points.clear();
	for (int row = 0; row < layout.rows; ++row)
		for (int column = 0; column < layout.columns; ++column)
			points.push_back(anchor + mirror * (layout.offset + layout.step * Vec2{FromTheMiddle(column), -row}));
}

void SpawnPoints::GenFloors(int totalCount, std::span<const std::string> mapFloors, ECamp camp) {
	GenFloorsPoint(totalCount, camp);
	auto &[points, tiles] = FloorOf(camp);
	engine::Node *anchor = GetNode().Child(AnchorOf(camp));
	// Tiles are kept for reuse: going from 16 points to 9 hides 7 of them below.
	while (tiles.size() < points.size()) {
		auto &sprite = tiles.emplace_back(&(anchor ? *anchor : GetNode()).AddChild("Floor"))->Add<engine::Sprite>();
		const int look = GetEngine().visualRandom.Int(0, static_cast<int>(mapFloors.size()));
		if (!mapFloors.empty())
			sprite.SetPicture(mapFloors[static_cast<size_t>(look)]);
	}
	for (size_t i = 0; i < tiles.size(); ++i) {
		tiles[i]->SetActive(i < points.size());
		if (i < points.size())
			tiles[i]->SetWorldPosition(points[i]);
	}
	const Vec2 furtherRow = PlaceOf(camp == ECamp::Player ? "FloorPrefab" : "FloorPrefabOpp");
	// For 22 heroes the large grid holds 20, and the other two stand at 0 and -0.7 along the
	// further row.
	for (int place = 0; std::ssize(points) < totalCount; ++place)
		points.push_back(furtherRow + Vec2{FurtherStep * FromTheMiddle(place), 0});
}

Vec2 SpawnPoints::GetMonsterPoint() {
	const engine::Node *heights = GetNode().Child("MonsterPoint");
	const size_t turn = _monsterCount++ % MonsterHeights;
	const float y = heights && turn < heights->Children().size() ? heights->Children()[turn]->WorldPosition().y : 0;
	constexpr float middle = 40;
	// A range of 80 gives x from -4 to 4. The middle is fixed, so a range of 60 would give -4 to
	// 2.
	return {(GetEngine().random.Real(0, static_cast<float>(RandomXRange)) - middle) / 10, y};
}

Vec2 SpawnPoints::HeroYOffset() {
	return {0, Main::GlobalFloat(Main::GameConfig::GlobalConfig::HeroYOffset)};
}

Vec2 SpawnPoints::PlaceOf(std::string_view child) const {
	const engine::Node *node = GetNode().Child(child);
	return node ? node->WorldPosition() : Vec2{0, 0};
}

}
