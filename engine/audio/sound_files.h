#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace engine {

struct SoundFile {
	std::filesystem::path path;
	double seconds = 0;
};

// The files behind a location such as "Sound/ball-hit": the .wav or .ogg of that name, then its variants "ball-hit.2",
// "ball-hit.3" and so on. What is missing or broken is told to the log and left out. Needs no sound card.
std::vector<SoundFile> FindSoundFiles(const std::filesystem::path &assets, const std::string &location);

}
