#pragma once

#include "engine/audio/audio.h"
#include "engine/world/component.h"

#include <string>

namespace engine {

struct TextLine;

// A sound that belongs to a node: it begins each time the node is switched on. A loop ends when the node is switched
// off; a single sound rings out, so that a burst may be heard for longer than it is seen.
class Speaker final : public Component {
public:
	std::string location;
	bool loops = false;

	void Play();
	void Stop();

	void Load(const TextLine &line); // speaker Sound/burst loop
	void OnEnabled() override { Play(); }
	void OnDisabled() override;

private:
	Audio::PlayId _playing = 0;
};

}
