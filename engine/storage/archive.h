#pragma once

#include <filesystem>
#include <stdexcept>

namespace engine {

class ArchiveError : public std::runtime_error {
public:
	using std::runtime_error::runtime_error;
};

// Unpacks a ZIP archive into the folder, replacing files that are there. An archive with a link or with a path that
// leads out of the folder is refused before anything is written. May run on any thread.
void ExtractZip(const std::filesystem::path &archive, const std::filesystem::path &folder);

}
