#include "engine/audio/mixer.h"

#include "engine/core/log.h"

#include <SDL.h>

#include <cmath>
#include <span>

namespace engine {
namespace {

constexpr int FramesPerSecond = 44100;
constexpr int BufferFrames = 1024;	  // 23 ms; a sound server that gets less at a time runs dry, and crackles
constexpr int FadeMilliseconds = 100; // an effect that is cut off at once clicks; it falls by one step a buffer

}

std::unique_ptr<Mixer> Mixer::Open(int channels) {
	constexpr int noOtherFormat = 0;
	if (!SDL_WasInit(SDL_INIT_AUDIO) ||
		Mix_OpenAudioDevice(FramesPerSecond, AUDIO_S16SYS, 2, BufferFrames, nullptr, noOtherFormat) != 0) {
		LogWarning("The game stays silent: {}", SDL_GetError());
		return nullptr;
	}
	Mix_AllocateChannels(channels);
	return std::unique_ptr<Mixer>(new Mixer(channels));
}

Mixer::~Mixer() {
	Mix_HaltChannel(-1);
	_music.reset();
	_effects.clear();
	Mix_CloseAudio();
	Mix_Quit();
}

Mix_Chunk *Mixer::Effect(const std::filesystem::path &file) {
	const auto [place, isNew] = _effects.try_emplace(file);
	if (isNew) {
		place->second.reset(Mix_LoadWAV(file.c_str()));
		if (!place->second)
			LogError("{}: {}", file.string(), Mix_GetError());
	}
	return place->second.get();
}

void Mixer::Play(int channel, const std::filesystem::path &file, const Manner &manner) {
	if (channel == MusicChannel)
		return PlayMusic(file, manner);
	Mix_HaltChannel(channel);
	Mix_Chunk *effect = Effect(file);
	if (!effect)
		return;
	if (manner.pitch != 1)
		effect = Resample(*effect, manner.pitch, _pitched[static_cast<size_t>(channel)]);
	SetMuted(channel, manner.isMuted);
	Mix_PlayChannel(channel, effect, manner.loops ? -1 : 0);
}

void Mixer::PlayMusic(const std::filesystem::path &file, const Manner &manner) {
	_music.reset();
	_music.reset(Mix_LoadMUS(file.c_str()));
	SetMuted(MusicChannel, manner.isMuted);
	if (!_music || Mix_PlayMusic(_music.get(), manner.loops ? -1 : 1) != 0)
		LogError("{}: {}", file.string(), Mix_GetError());
}

// Reads the effect `pitch` times as fast, so that it is higher and shorter as a tape would be.
Mix_Chunk *Mixer::Resample(const Mix_Chunk &effect, float pitch, Pitched &into) {
	const std::span source(reinterpret_cast<const Frame *>(effect.abuf), effect.alen / sizeof(Frame));
	into.frames.clear();
	for (double at = 0; at + 1 < static_cast<double>(source.size()); at += pitch) {
		const auto index = static_cast<size_t>(at);
		const double part = at - static_cast<double>(index);
		const auto between = [part](Sint16 a, Sint16 b) { return static_cast<Sint16>(a + (b - a) * part); };
		const Frame &before = source[index], &after = source[index + 1];
		into.frames.push_back({between(before.left, after.left), between(before.right, after.right)});
	}
	into.chunk = {.allocated = 0,
				  .abuf = reinterpret_cast<Uint8 *>(into.frames.data()),
				  .alen = static_cast<Uint32>(into.frames.size() * sizeof(Frame)),
				  .volume = MIX_MAX_VOLUME};
	return &into.chunk;
}

void Mixer::Stop(int channel) {
	if (channel == MusicChannel)
		_music.reset();
	else if (Mix_Paused(channel) || Mix_FadeOutChannel(channel, FadeMilliseconds) == 0) // a silent one can't fade
		Mix_HaltChannel(channel);
}

void Mixer::SetPaused(int channel, bool isPaused) {
	if (channel == MusicChannel)
		isPaused ? Mix_PauseMusic() : Mix_ResumeMusic();
	else
		isPaused ? Mix_Pause(channel) : Mix_Resume(channel);
}

void Mixer::SetMuted(int channel, bool isMuted) {
	const int volume = isMuted ? 0 : MIX_MAX_VOLUME;
	if (channel == MusicChannel)
		Mix_VolumeMusic(volume);
	else
		Mix_Volume(channel, volume);
}

}
