// A field as it stood, in the form in which players exchange it through the server.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/records/record_json.h"

namespace DOvid {

struct GridCoordinate {
	int x = 0, y = 0; // column and row
};
BOOST_DESCRIBE_STRUCT(GridCoordinate, (), (x, y))

struct GridData {
	int Ver = 0, CardID = 0, Level = 0;
	GridCoordinate Coordinate;
	int MaxEntityNum = 0, EntityID = 0;
	engine::OrderedMap<int, int> HeroAttribute;
	std::vector<int> Skills, Buffs;
	engine::OrderedMap<int, int> EquipCards;
};
BOOST_DESCRIBE_STRUCT(GridData, (),
					  (Ver, CardID, Level, Coordinate, MaxEntityNum, EntityID, HeroAttribute, Skills, Buffs,
					   EquipCards))

struct AllGridData {
	int Camp = 0; // an ECamp
	std::vector<GridData> Grids;
};
BOOST_DESCRIBE_STRUCT(AllGridData, (), (Camp, Grids))

// JSON, compressed and in Base64.
namespace GridSnapshot {

constexpr size_t MostBytes = 256 * 1024, MostCells = 512;

std::string Pack(std::string_view json);
std::string Unpack(std::string_view text);
std::string Write(const AllGridData &field);
AllGridData Read(std::string_view text); // a stranger wrote it: throws at whatever is too large or no field

}

}
