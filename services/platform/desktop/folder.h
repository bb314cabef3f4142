// The desktop platform's own files. They lie beside the saved games, not among them, and outlast a wipe of those.
#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace JXLite::Desktop {

inline std::filesystem::path FolderIn(const std::filesystem::path &dataFolder) {
	return dataFolder / "platform";
}
std::filesystem::path Folder(); // of the running game

// Safe as the name of a folder: letters, digits, '-' and '_'.
bool IsPlainId(const std::string &id);

struct KeptId {
	std::string id;
	bool isNew = false;
};

std::optional<std::string> ReadId(const std::string &fileName); // nothing when that file holds none

// The id in the file of this name. Where there is none, or what is there holds none, one is made up, and the damaged
// file kept beside it. Nothing when the new one can't be written.
std::optional<KeptId> KeepId(const std::string &fileName);

}
