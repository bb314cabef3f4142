/*
 * Play stops a loop before starting it again, so that no loop runs on after its id in _playing is
 * overwritten.
 */
#include "engine/world/speaker.h"

#include "engine/app/engine.h"

namespace engine {

void Speaker::Play() {
	if (loops)
		Stop();
	if (!location.empty())
		_playing = GetEngine().audio.Play(AudioLayer::Skill, location, loops);
}

void Speaker::Stop() {
	GetEngine().audio.Stop(_playing);
}

void Speaker::Load(const TextLine &line) {
	location = line.Word(1);
	loops = line.Flag("loop");
}

void Speaker::OnDisabled() {
	if (loops)
		Stop();
}

}
