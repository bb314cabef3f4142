#pragma once

#include "tools/synth/instrument.h"
#include "tools/synth/room.h"

#include <filesystem>
#include <string>
#include <vector>

namespace synth {

// An instrument's place in a sound.
struct Track {
	std::string name;
	const Instrument *instrument = nullptr;
	float level = 0;	  // decibels
	float pan = 0;		  // -1 left to 1 right
	float distance = 0;	  // decibels more (or less) of the room than the others
	int around = 60;	  // the pitch near which chord tones are played
	float strum = 0;	  // seconds between the tones of a chord
	float echoAfter = 0;  // seconds; 0 for none
	float echoLevel = -9; // decibels, for each of the echoes
};

struct Note {
	size_t track = 0;
	double start = 0; // seconds
	float seconds = 0;
	float pitch = 60;
	float loudness = 0;	  // decibels
	bool hasPitch = true; // a drum has none
};

// Everything that is needed to play one sound of the game, be it a click or a minute of music.
struct Sound {
	std::string name;
	bool loops = false;
	double seconds = 0;	   // of a loop; a sound that ends lasts until it has faded
	float loudness = -18;  // LUFS
	float roomLevel = -14; // decibels
	Room room;
	int variants = 1;		 // the game picks one of them each time
	float variantSpread = 0; // semitones between the lowest and the highest
	std::vector<Track> tracks;
	std::vector<Note> notes;
	std::vector<double> bars; // when they begin, in seconds
	size_t fingerprint = 0;	  // changes with every word that the sound depends on
};

struct SoundBook {
	Instruments instruments;
	std::vector<Sound> sounds;
};

// Each score below the folder is a sound of the same name, unless it holds nothing but instruments and phrases, which
// all scores share.
SoundBook ReadSounds(const std::filesystem::path &folder);

}
