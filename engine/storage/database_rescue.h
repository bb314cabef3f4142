#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <utility>

namespace engine {

// By place and key.
using DatabaseRows = std::map<std::pair<std::string, int32_t>, std::string>;

// It gets its name only when it is whole, so a file that is too short was damaged later, and once held more.
void MakeDatabaseFile(const std::filesystem::path &file, const DatabaseRows &rows);

struct DatabaseRemains {
	DatabaseRows rows;			// all that can be read
	std::set<std::string> lost; // the places whose newest row is known to be lost
	bool isWhole = false;		// as written, but for what the texts say
};

// Whether the file is sound, damaged or missing. It must not be open as a database.
DatabaseRemains ReadDatabaseFile(const std::filesystem::path &file);

// Puts a new file with all rows that can still be read in place of the damaged one, which is kept under another name.
// Answers the places whose newest row is known to be lost. Throws DamagedDatabaseError when no row can be read.
std::set<std::string> RescueDatabaseFile(const std::filesystem::path &file);

}
