#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "battle/battle_config.h"
#include "engine/world/component.h"

namespace DOvid {

// Lays out the floors on which two camps would put their heroes, and knows where monsters would come. The places are
// its node's children: HeroPoint, OpponentPoint, FloorPrefab and FloorPrefabOpp (where a camp's further points go on),
// WallPoint, ArenaBossPoint, and those of MonsterPoint. One that is missing is the origin.
class SpawnPoints final : public engine::Component {
public:
	int RandomXRange = 80; // tenths of a unit

	void GenFloorsPoint(int totalCount, ECamp camp = ECamp::Player); // of 3 by 3, 4 by 4 or 5 by 4 cells
	void GenFloors(int totalCount, std::span<const std::string> mapFloors, ECamp camp = ECamp::Player);
	const std::vector<Vec2> &GetSpawnPoint(ECamp camp = ECamp::Player) { return FloorOf(camp).points; }

	Vec2 GetOpponentPoint() const { return PlaceOf("OpponentPoint"); }
	Vec2 GetWallPoint() const { return PlaceOf("WallPoint"); }
	Vec2 GetArenaBossPoint() const { return PlaceOf("ArenaBossPoint"); }
	Vec2 GetMonsterPoint(); // on each of three heights in turn
	static Vec2 HeroYOffset();

private:
	struct Floor {
		std::vector<Vec2> points;
		std::vector<engine::Node *> tiles;
	};

	Floor &FloorOf(ECamp camp) { return camp == ECamp::Player ? _player : _opponent; }
	Vec2 PlaceOf(std::string_view child) const;

	Floor _player, _opponent;
	size_t _monsterCount = 0;
};

}
