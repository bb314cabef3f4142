#pragma once

#include "tools/synth/curve.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace synth {

enum class SourceKind { Sine, Triangle, Saw, Square, Noise, Dust, Modes, Pluck };

// One of the tones in which a struck body rings.
struct Mode {
	float ratio = 1;
	float level = 1;
	float ring = 1; // seconds until it has faded by 60 dB, for a note at middle height
};

struct Filter {
	enum class Kind { Lowpass, Highpass, Bandpass };

	Kind kind = Kind::Lowpass;
	Curve cutoff; // in Hz, or in multiples of the note's pitch
	bool followsPitch = false;
	float resonance = .7f;
};

struct Vibrato {
	float semitones = 0;
	float perSecond = 5;
	float after = 0; // seconds
};

// A source of sound and what shapes it. An instrument is a few of them sounding together.
struct Layer {
	SourceKind kind = SourceKind::Sine;
	float gain = 1;
	Curve level{1, Bend::Loudness};
	Curve pitch; // semitones above the note
	std::vector<Filter> filters;
	Vibrato vibrato;

	int voices = 1;	  // played together, slightly out of tune with each other
	float spread = 0; // semitones between the outermost voices
	float width = 0;  // of the stereo field that the voices fill, 0 to 1

	std::optional<float> release; // seconds a note takes to end; without it a note rings on until it has faded
	std::vector<Mode> modes;
	float modulatorRatio = 1; // the sine's own modulation: pitch and depth
	Curve modulation;
	float density = 100; // grains of dust a second
	float ring = 2;		 // the plucked string: see Mode::ring
	float brightness = .5f;
	float pluckedAt = .2f; // part of the string's length

	// How long a note of this length and pitch can be heard.
	float Seconds(float noteSeconds, float hz) const;
};

struct Instrument {
	std::string name;
	float home = 60; // the pitch of a note that names none
	std::vector<Layer> layers;
};

using Instruments = std::map<std::string, Instrument, std::less<>>;

// High notes ring shorter than low ones; this is the factor for the ring times above.
float RingFactor(float hz);

Instrument ReadInstrument(const Line &line);

}
