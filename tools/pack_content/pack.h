#pragma once

#include <filesystem>

// Turns the content folder into the game's assets folder: checked, enciphered, and writing only what has changed. What
// has left the content leaves the assets too. When the content has faults, all are printed and nothing is written.
bool PackContent(const std::filesystem::path &content, const std::filesystem::path &assets);
