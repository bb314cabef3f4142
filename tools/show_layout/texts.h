#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

// The texts of all language tables in a folder of plain tables, for layouts that are shown without the game. A key
// that has no text is an error in the log, and stands for itself.
std::function<std::string(std::string_view key)> TextsOf(const std::filesystem::path &tables, bool isChinese);
