#pragma once

#include <filesystem>
#include <optional>
#include <vector>

#include <boost/describe/class.hpp>

namespace DOvid {

struct MonsterInfo {
	float X = 0, Y = 0, Z = 0;
};
BOOST_DESCRIBE_STRUCT(MonsterInfo, (), (X, Y, Z))

// The places of monsters that come together. The game ships no such file: its waves are rows of XWave.txt.
struct MonsterGroup {
	int Id = 0;
	std::vector<MonsterInfo> Monsters;
};
BOOST_DESCRIBE_STRUCT(MonsterGroup, (), (Id, Monsters))

namespace MonsterGroupTool {
std::optional<MonsterGroup> Load(const std::filesystem::path &assets, int id); // or nothing, and an error in the log
}

}
