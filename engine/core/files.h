#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// The file's bytes, or nothing when it can't be read.
std::optional<std::string> ReadFile(const std::filesystem::path &path);

// Replaces the file in one step: after a crash it holds either the old bytes or the new ones. Makes missing folders.
bool WriteFileAtomically(const std::filesystem::path &path, std::string_view bytes);

// "NAME.damaged", or "NAME.damaged-2" and so on: nothing is ever replaced.
std::filesystem::path NameForDamaged(const std::filesystem::path &path);

// Renames a file or folder to that name.
bool SetAsideAsDamaged(const std::filesystem::path &path);

}
