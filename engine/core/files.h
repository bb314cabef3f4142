#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The file's bytes, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path &path);

// Replaces the file in one step: after a crash it holds either the old bytes or the new ones. Makes missing folders.
// What the file holds is for its owner's eyes only.
bool WriteFileAtomically(const std::filesystem::path &path, std::string_view bytes);

// Gives a file the rights that the user's umask leaves to any new one, so that others may read it, too. Not for use
// beside other threads that make files.
void ShareAsUsual(const std::filesystem::path &path);

// "NAME.damaged", or "NAME.damaged-2" and so on: nothing is ever replaced.
std::filesystem::path NameForDamaged(const std::filesystem::path &path);

// Renames a file or folder to that name.
bool SetAsideAsDamaged(const std::filesystem::path &path);

}
