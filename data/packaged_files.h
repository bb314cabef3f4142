// The game's own tables, layouts and templates are listed with their digests as they are packed. A game that read a
// damaged one would crash or, worse, save wrong values.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace JXLite::PackagedFiles {

constexpr std::string_view ListName = "digests.txt";

// The file's line in the list. Empty for what the game can do without: pictures, and its boot settings.
std::string LineOf(const std::filesystem::path &asset, std::string_view bytes);

// The first file below this folder that is missing, or not as it was packed.
std::optional<std::filesystem::path> FindDamaged(const std::filesystem::path &assets);

}
