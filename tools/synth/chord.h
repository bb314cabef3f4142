#pragma once

#include "tools/synth/text.h"

#include <vector>

namespace synth {

// "F", "Gm7", "C/E": the tones as semitones above C, root first, and the one in the bass.
struct Chord {
	std::vector<int> tones;
	int bass = 0;
};

Chord ReadChord(const Line &line, std::string_view word);

// The pitch of a tone (in semitones above C) that lies nearest to another pitch.
int Nearest(int tone, int pitch);

// Places the chords of a progression so that each voice moves as little as possible and all stay around one pitch.
class Voicing {
public:
	explicit Voicing(int centre) : _centre(centre) {}

	// The chord's pitches, from below.
	std::vector<int> Next(const Chord &chord);

private:
	int Unrest(const std::vector<int> &pitches) const;

	int _centre;
	std::vector<int> _before;
};

}
