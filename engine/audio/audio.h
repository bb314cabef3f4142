#pragma once

#include "engine/audio/sound_files.h"
#include "engine/core/random.h"

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Mixer;
class SoundDevices;

// What is stopped, paused and muted together. Music plays one piece at a time; on the others sounds overlap.
enum class AudioLayer { Music, Sound, Skill, Interface };

// Plays sounds by their location in the assets, such as "Sound/button". It keeps its own books of what plays, by the
// frames' real time, so that everything but the hearing works the same without a sound card.
class Audio {
public:
	using PlayId = int; // 0: nothing

	Audio(std::filesystem::path assets, bool hasSound);
	~Audio();
	void OpenDevice(); // for one that began without sound; of what plays already, music and loops are heard

	// Of a sound with variants, never the same twice running. A missing or broken one is told of once.
	PlayId Play(AudioLayer layer, std::string_view location, bool loops = false);
	void Stop(PlayId id);
	void Stop(AudioLayer layer);
	void Pause(AudioLayer layer) { SetPaused(layer, true); } // what plays now; a later sound is heard
	void Resume(AudioLayer layer) { SetPaused(layer, false); }
	void SetMuted(AudioLayer layer, bool isMuted); // its sounds run on unheard
	void SetPitch(AudioLayer layer, float pitch);  // of the effects that start from now on; 2 is twice as fast
	void SetHeld(bool isHeld);					   // all stands still while the player is away

	void Preload(std::string_view location);  // so that an effect's first play doesn't wait for the disk
	double Length(std::string_view location); // seconds; 0 of one that can't be played

	bool IsPlaying(PlayId id) const;
	std::vector<std::string> Playing(AudioLayer layer) const; // locations, paused and muted ones too
	bool IsMuted(AudioLayer layer) const { return _layers[static_cast<size_t>(layer)].isMuted; }
	float Pitch(AudioLayer layer) const { return _layers[static_cast<size_t>(layer)].pitch; }
	bool HasDevice() const { return _mixer != nullptr; }

	void Update(double realSeconds);

private:
	static constexpr int Channels = 32;

	struct Clip {
		std::vector<SoundFile> variants;
		int lastVariant = 0;
	};
	using Clips = std::map<std::string, Clip, std::less<>>;
	struct Layer {
		bool isMuted = false;
		float pitch = 1;
	};
	struct Voice {
		PlayId id = 0;
		AudioLayer layer{};
		std::string_view location;
		double secondsLeft = 0; // 0: the channel is free
		bool isPaused = false;
	};

	Clips::value_type &Find(std::string_view location);
	const SoundFile &NextVariant(Clip &clip);
	int ChannelFor(AudioLayer layer) const;
	void Sound(int channel, const SoundFile &file);
	void FollowDevices();
	void SetPaused(AudioLayer layer, bool isPaused);
	void Silence(int channel);
	template <class Action> void ForEachPlaying(Action action);

	std::filesystem::path _assets;
	std::unique_ptr<SoundDevices> _devices; // none for a game that shall be silent
	std::unique_ptr<Mixer> _mixer;
	Clips _clips;
	std::array<Layer, 4> _layers;
	std::array<Voice, Channels> _voices; // by channel
	Random _random;						 // its own, so that what is heard never changes what happens
	PlayId _lastId = 0;
	bool _isHeld = false;
};

}
