#pragma once

#include "tools/synth/text.h"

#include <map>
#include <vector>

namespace synth {

// What a note's word says, before it is known which chord sounds at that moment.
struct Tone {
	enum class Kind { Pitch, OfChord, Bass, WholeChord, Home };

	Kind kind = Kind::Pitch;
	int value = 0; // the pitch, or which tone of the chord from below, from 0
	int shift = 0; // semitones
};

struct WrittenNote {
	double start = 0; // in steps from the beginning of the line
	double length = 0;
	std::vector<Tone> tones;
	float accent = 0; // decibels
};

// Pieces of lines that are used in several places, by name.
using Phrases = std::map<std::string, std::vector<std::string>, std::less<>>;

struct WrittenLine {
	std::vector<WrittenNote> notes;
	double length = 0;
};

// Reads a line of music: a word is one step, '-' holds the note, '.' is a rest. The description is in the sounds'
// README. `bar` is the number of steps between two '|' (0: any), `length` is how long a line that ends in "..." goes
// on.
WrittenLine ReadNotes(const Line &line, const std::vector<std::string> &words, const Phrases &phrases, int bar,
					  double length);

}
