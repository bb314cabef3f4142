#include "engine/audio/sound_files.h"

#include "engine/core/log.h"

#include <SDL.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <optional>

namespace engine {
namespace {

std::optional<double> WavSeconds(const std::filesystem::path &path) {
	SDL_AudioSpec format{};
	Uint8 *samples = nullptr;
	Uint32 bytes = 0;
	if (!SDL_LoadWAV(path.c_str(), &format, &samples, &bytes))
		return std::nullopt;
	SDL_FreeWAV(samples);
	return bytes * 8.0 / SDL_AUDIO_BITSIZE(format.format) / format.channels / format.freq;
}

std::optional<double> OggSeconds(const std::filesystem::path &path) {
	OggVorbis_File file{};
	if (ov_fopen(path.c_str(), &file) != 0)
		return std::nullopt;
	const double seconds = ov_time_total(&file, -1);
	ov_clear(&file);
	return seconds;
}

std::optional<std::filesystem::path> WithExtension(const std::filesystem::path &assets, const std::string &name) {
	for (const char *extension : {".wav", ".ogg"})
		if (std::error_code error; std::filesystem::exists(assets / (name + extension), error))
			return assets / (name + extension);
	return std::nullopt;
}

}

std::vector<SoundFile> FindSoundFiles(const std::filesystem::path &assets, const std::string &location) {
	std::optional<std::filesystem::path> path = WithExtension(assets, location);
	if (!path)
		LogError("{}: there is no such sound", location);
	std::vector<SoundFile> files;
	for (int next = 2; path; path = WithExtension(assets, fmt::format("{}.{}", location, next++))) {
		const std::optional<double> seconds = path->extension() == ".wav" ? WavSeconds(*path) : OggSeconds(*path);
		if (seconds > 0)
			files.push_back({*path, *seconds});
		else
			LogError("{}: the sound is broken and stays silent", path->lexically_relative(assets).string());
	}
	return files;
}

}
