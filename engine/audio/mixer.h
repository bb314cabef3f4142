#pragma once

#include <SDL_mixer.h>

#include <filesystem>
#include <map>
#include <memory>
#include <vector>

namespace engine {

// The sound card, as numbered channels. The first streams music from its file; the others play effects from memory.
// It decides nothing: what plays where is Audio's business.
class Mixer {
public:
	static constexpr int MusicChannel = 0;

	// Nothing, and a warning, while the machine has no sound. Needs SoundDevices.
	static std::unique_ptr<Mixer> Open(int channels);
	~Mixer();

	struct Manner {
		bool loops = false, isMuted = false;
		float pitch = 1; // music ignores it
	};

	void Preload(const std::filesystem::path &file) { Effect(file); }
	void Play(int channel, const std::filesystem::path &file, const Manner &manner);
	void Stop(int channel);
	void SetPaused(int channel, bool isPaused);
	void SetMuted(int channel, bool isMuted);

private:
	struct Deleter {
		void operator()(Mix_Chunk *chunk) const { Mix_FreeChunk(chunk); }
		void operator()(Mix_Music *music) const { Mix_FreeMusic(music); }
	};
	struct Frame {
		Sint16 left, right;
	};
	// An effect at another pitch is a copy of its own, which must stay while the channel plays it.
	struct Pitched {
		std::vector<Frame> frames;
		Mix_Chunk chunk{};
	};

	explicit Mixer(int channels) : _pitched(static_cast<size_t>(channels)) {}
	Mix_Chunk *Effect(const std::filesystem::path &file);
	void PlayMusic(const std::filesystem::path &file, const Manner &manner);
	static Mix_Chunk *Resample(const Mix_Chunk &effect, float pitch, Pitched &into);

	std::map<std::filesystem::path, std::unique_ptr<Mix_Chunk, Deleter>> _effects;
	std::unique_ptr<Mix_Music, Deleter> _music;
	std::vector<Pitched> _pitched; // by channel
};

}
