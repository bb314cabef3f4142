/*
 * Takes the pitched notes that sound just after each bar begins, compares them in pairs and writes
 * a line for each pair whose distance is a semitone, with or without whole octaves added.
 */
#include "tools/synth/clashes.h"

#include "tools/synth/pitch.h"

#include <cmath>

#include <fmt/format.h>

namespace synth {

namespace {

constexpr double Touch = .03; // seconds; notes this near to the beat's edge don't count

std::string NameOf(float pitch) {
	constexpr const char *Names[] = {"C", "C#", "D", "Eb", "E", "F", "F#", "G", "Ab", "A", "Bb", "B"};
	const int whole = static_cast<int>(std::lround(pitch));
	return fmt::format("{}{}", Names[whole % Octave], whole / Octave - 1);
}

}

std::vector<std::string> FindClashes(const Sound &sound) {
	std::vector<std::string> clashes;
	for (size_t bar = 0; bar < sound.bars.size(); bar++) {
		std::vector<const Note *> sounding;
		for (const Note &note : sound.notes) {
			const double beat = sound.bars[bar];
			// Both ends are tested a moment after the beat, so a note that comes in slightly late
			// counts and one just dying away doesn't.
			if (note.hasPitch && note.start < beat + Touch && note.start + note.seconds > beat + Touch)
				sounding.push_back(&note);
		}
		for (const Note *low : sounding) {
			for (const Note *high : sounding) {
				const int distance = static_cast<int>(std::lround(high->pitch - low->pitch));
				// Distances of 1, 13 or 25 clash. Taking positive ones only tells each pair once,
				// lower note first.
				if (distance > 0 && distance % Octave == 1)
					clashes.push_back(fmt::format("{}, bar {}: {} {} against {} {}", sound.name, bar + 1,
												  sound.tracks[low->track].name, NameOf(low->pitch),
												  sound.tracks[high->track].name, NameOf(high->pitch)));
			}
		}
	}
	return clashes;
}

}
