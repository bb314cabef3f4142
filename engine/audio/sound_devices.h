#pragma once

#include <atomic>

union SDL_Event;

namespace engine {

// The system's sound while this lives, and what it tells of devices: a headset is plugged in or pulled out, the sound
// server starts anew.
class SoundDevices {
public:
	SoundDevices();
	~SoundDevices();
	SoundDevices(const SoundDevices &) = delete;
	SoundDevices &operator=(const SoundDevices &) = delete;

	// Since the last call
	bool HasLost() { return _hasLost.exchange(false); } // the one that played
	bool HasNew() { return _hasNew.exchange(false); }

private:
	static int Hear(void *devices, SDL_Event *event);

	std::atomic<bool> _hasLost = false, _hasNew = false; // told by threads of the system
};

}
