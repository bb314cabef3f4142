#include "engine/audio/sound_devices.h"

#include <SDL.h>

namespace engine {

SoundDevices::SoundDevices() {
	SDL_InitSubSystem(SDL_INIT_AUDIO);
	SDL_AddEventWatch(Hear, this);
}

SoundDevices::~SoundDevices() {
	SDL_DelEventWatch(Hear, this);
	SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

int SoundDevices::Hear(void *devices, SDL_Event *event) {
	auto &self = *static_cast<SoundDevices *>(devices);
	const SDL_AudioDeviceEvent &device = event->adevice;
	if (event->type == SDL_AUDIODEVICEADDED && !device.iscapture)
		self._hasNew = true;
	if (event->type == SDL_AUDIODEVICEREMOVED && !device.iscapture && device.which != 0) // 0 is one that wasn't in use
		self._hasLost = true;
	return 0;
}

}
