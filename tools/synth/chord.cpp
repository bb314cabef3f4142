/*
 * Reads chord names and finds pitches to play them at. ReadChord turns a word into tones within
 * one octave and a bass; Voicing::Next places those tones near a centre, moving as little as
 * possible from the chord before. It remembers its last answer, so chords have to be passed in
 * playing order.
 */
#include "tools/synth/chord.h"

#include "tools/synth/pitch.h"

#include <algorithm>
#include <climits>
#include <map>
#include <numeric>

#include <fmt/format.h>

namespace synth {

namespace {

// Semitones above the root. ReadChord folds them into one octave, so the 14 of add9 ends up as 2
// above the root.
const std::map<std::string, std::vector<int>, std::less<>> Kinds = {
	{"", {0, 4, 7}},		  {"m", {0, 3, 7}},			{"5", {0, 7}},			 {"7", {0, 4, 7, 10}},
	{"m7", {0, 3, 7, 10}},	  {"maj7", {0, 4, 7, 11}},	{"6", {0, 4, 7, 9}},	 {"m6", {0, 3, 7, 9}},
	{"add9", {0, 4, 7, 14}},  {"madd9", {0, 3, 7, 14}}, {"sus4", {0, 5, 7}},	 {"sus2", {0, 2, 7}},
	{"7sus4", {0, 5, 7, 10}}, {"dim", {0, 3, 6}},		{"m7b5", {0, 3, 6, 10}}, {"dim7", {0, 3, 6, 9}},
	{"maj9", {0, 4, 11, 14}}, {"m9", {0, 3, 10, 14}},
};

}

Chord ReadChord(const Line &line, std::string_view word) {
	std::string_view rest = word;
	const std::optional<int> root = TakeNoteName(rest);
	// Without a slash the whole rest is the kind.
	const size_t slash = std::min(rest.find('/'), rest.size());
	const auto kind = Kinds.find(rest.substr(0, slash));
	if (!root || kind == Kinds.end())
		throw TextError(line, fmt::format("'{}' is no chord", word));
	Chord chord{{}, *root};
	for (int interval : kind->second)
		chord.tones.push_back((*root + interval + Octave) % Octave);
	if (slash < rest.size()) {
		rest.remove_prefix(slash + 1);
		const std::optional<int> bass = TakeNoteName(rest);
		if (!bass || !rest.empty())
			throw TextError(line, fmt::format("'{}' has no such bass", word));
		chord.bass = *bass;
	}
	return chord;
}

// The result lies from 5 below pitch to 6 above. Around 60, tone 2 gives 62, tone 11 gives 59, and
// tone 6, equally far both ways, goes up to 66.
int Nearest(int tone, int pitch) {
	const int up = ((tone - pitch) % Octave + Octave) % Octave;
	return up <= Octave / 2 ? pitch + up : pitch + up - Octave;
}

// Tries each tone as the lowest in three octaves, with the others less than an octave above it,
// and keeps the candidate with the least Unrest; the first wins a tie.
std::vector<int> Voicing::Next(const Chord &chord) {
	std::vector<int> best;
	for (int lowest : chord.tones) {
		for (int octave : {-Octave, 0, Octave}) {
			std::vector<int> pitches = {Nearest(lowest, _centre - 5) + octave};
			for (int tone : chord.tones) {
				if (tone != lowest)
					pitches.push_back(pitches[0] + ((tone - lowest) % Octave + Octave) % Octave);
			}
			std::sort(pitches.begin(), pitches.end());
			if (best.empty() || Unrest(pitches) < Unrest(best))
				best = pitches;
		}
	}
	_before = best;
	return best;
}

// Lower is better. With centre 60 and {60, 64, 67} before, {60, 65, 69} costs 4 for its middle of
// 64 and 2 * (0 + 1 + 2) for movement, 10 in all.
int Voicing::Unrest(const std::vector<int> &pitches) const {
	const int middle = std::accumulate(pitches.begin(), pitches.end(), 0) / static_cast<int>(pitches.size());
	int unrest = std::abs(middle - _centre);
	for (int pitch : pitches) {
		// The first chord has nothing to move from, so movement costs it nothing.
		int nearest = _before.empty() ? 0 : INT_MAX;
		for (int before : _before)
			nearest = std::min(nearest, std::abs(pitch - before));
		unrest += 2 * nearest;
	}
	// Neighbouring tones rub against each other; another position of the chord keeps them apart.
	for (size_t i = 1; i < pitches.size(); i++)
		unrest += pitches[i] - pitches[i - 1] == 1 ? 12 : 0;
	return unrest;
}

}
