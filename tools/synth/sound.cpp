#include "tools/synth/sound.h"

#include "tools/synth/chord.h"
#include "tools/synth/notation.h"
#include "tools/synth/pitch.h"
#include "tools/synth/random.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <optional>
#include <set>

#include <fmt/ranges.h>

namespace synth {

namespace {

namespace fs = std::filesystem;

// Lines that sound together. A part that is like another one tells only what differs.
struct Part {
	std::vector<Line> lines;
	float level = 0;
};

struct ChordChange {
	double step;
	Chord chord;
};

std::string TextOf(const Line &line) {
	return fmt::format("{}\n", fmt::join(line.WordsFrom(0), " "));
}

class SoundReader {
public:
	SoundReader(const std::string &name, const Line &line, const Instruments &instruments, const Phrases &phrases)
		: _line(line), _instruments(instruments), _phrases(phrases) {
		_sound.name = name;
	}

	Sound Read() {
		std::optional<Line> order;
		for (const Line &line : _line.below) {
			const std::string &word = line.words[0];
			if (word == "track")
				ReadTrack(line);
			else if (word == "part")
				ReadPart(line);
			else if (word == "play")
				order = line;
			else if (!ReadSetting(line))
				_parts[""].lines.push_back(line);
		}
		if (order) {
			for (size_t i = 1; i < order->words.size(); i++)
				PlayPart(*order, order->words[i]);
		} else {
			PlayPart(_line, "");
		}
		_sound.seconds = SecondsAt(_now);
		for (Track &track : _sound.tracks)
			track.echoAfter *= static_cast<float>(_stepSeconds);
		return std::move(_sound);
	}

private:
	bool ReadSetting(const Line &line) {
		const std::map<std::string, std::function<void()>, std::less<>> settings = {
			{"loudness", [&] { _sound.loudness = NumberAt(line, 1); }},
			{"loop", [&] { _sound.loops = true; }},
			{"step", [&] { _stepSeconds = NumberAt(line, 1); }},
			{"tempo", [&] { _stepSeconds = 60 / (NumberAt(line, 1) * NumberAt(line, 2)); }},
			{"swing", [&] { _swing = NumberAt(line, 1); }},
			{"loose", [&] { _looseness = NumberAt(line, 1); }},
			{"bar", [&] { _bar = static_cast<int>(NumberAt(line, 1)); }},
			{"room",
			 [&] {
				 _sound.room = {NumberAt(line, 1), NumberAt(line, 3)};
				 _sound.roomLevel = NumberAt(line, 2);
			 }},
			{"variants",
			 [&] {
				 _sound.variants = static_cast<int>(NumberAt(line, 1));
				 _sound.variantSpread = NumberAt(line, 2);
			 }},
		};
		const auto setting = settings.find(line.words[0]);
		if (setting != settings.end())
			setting->second();
		return setting != settings.end();
	}

	void ReadTrack(const Line &line) {
		if (line.words.size() < 3)
			throw TextError(line, "a track needs a name and an instrument");
		Track track{line.words[1], &FindInstrument(line, line.words[2])};
		for (size_t i = 3; i < line.words.size(); i += 2) {
			const std::string &word = line.words[i];
			if (word == "around" && i + 1 < line.words.size()) {
				track.around = ReadPitch(line, line.words[i + 1]);
				continue;
			}
			const std::map<std::string, float Track::*, std::less<>> numbers = {
				{"level", &Track::level}, {"pan", &Track::pan},		   {"distance", &Track::distance},
				{"strum", &Track::strum}, {"echo", &Track::echoAfter}, {"echoes", &Track::echoLevel},
			};
			const auto number = numbers.find(word);
			if (number == numbers.end())
				throw TextError(line, fmt::format("unknown setting '{}'", word));
			track.*number->second = NumberAt(line, i + 1);
		}
		_sound.tracks.push_back(track);
	}

	void ReadPart(const Line &line) {
		const std::vector<std::string> &words = line.words;
		if (words.size() != 2 && !(words.size() == 4 && words[2] == "like"))
			throw TextError(line, "write 'part NAME' or 'part NAME like OTHER'");
		Part part = words.size() == 4 ? FindPart(line, words[3]) : Part();
		std::set<std::string> own;
		for (const Line &each : line.below)
			own.insert(each.words[0]);
		std::erase_if(part.lines, [&](const Line &inherited) { return own.contains(inherited.words[0]); });
		for (const Line &each : line.below) {
			if (each.words[0] == "level")
				part.level = NumberAt(each, 1);
			else
				part.lines.push_back(each);
		}
		_parts[words[1]] = part;
	}

	const Part &FindPart(const Line &line, const std::string &name) const {
		const auto part = _parts.find(name);
		if (part == _parts.end())
			throw TextError(line, fmt::format("there is no part '{}' yet", name));
		return part->second;
	}

	const Instrument &FindInstrument(const Line &line, const std::string &name) const {
		const auto instrument = _instruments.find(name);
		if (instrument == _instruments.end())
			throw TextError(line, fmt::format("there is no instrument '{}'", name));
		return instrument->second;
	}

	// The track of this name; an instrument's name will do, too.
	size_t FindTrack(const Line &line) {
		const std::string &name = line.words[0];
		auto track = std::find_if(_sound.tracks.begin(), _sound.tracks.end(),
								  [&](const Track &each) { return each.name == name; });
		if (track == _sound.tracks.end()) {
			_sound.tracks.push_back({name, &FindInstrument(line, name)});
			track = _sound.tracks.end() - 1;
		}
		return static_cast<size_t>(track - _sound.tracks.begin());
	}

	void PlayPart(const Line &line, const std::string &name) {
		const Part &part = FindPart(line, name);
		const std::vector<ChordChange> chords = ReadChords(part);
		if (chords.empty()) {
			for (const Line &each : part.lines)
				_partLength = std::max(_partLength, ReadNotes(each, each.WordsFrom(1), _phrases, _bar, 0).length);
		}
		for (const Line &each : part.lines) {
			if (each.words[0] != "chords")
				PlayLine(each, chords, part.level);
		}
		for (double bar = 0; _bar != 0 && bar < _partLength; bar += _bar)
			_sound.bars.push_back(SecondsAt(_now + bar));
		_now += _partLength;
	}

	std::vector<std::string> WithPhrases(const Line &line) const {
		std::vector<std::string> words;
		for (const std::string &word : line.WordsFrom(1)) {
			if (!word.starts_with('@')) {
				words.push_back(word);
				continue;
			}
			const auto phrase = _phrases.find(word.substr(1));
			if (phrase == _phrases.end())
				throw TextError(line, fmt::format("there is no phrase '{}'", word.substr(1)));
			words.insert(words.end(), phrase->second.begin(), phrase->second.end());
		}
		return words;
	}

	// "| F | C/E Gm |": each bar is shared evenly by its chords. They also tell how long the part is.
	std::vector<ChordChange> ReadChords(const Part &part) {
		std::vector<ChordChange> changes;
		_partLength = 0;
		for (const Line &line : part.lines) {
			if (line.words[0] != "chords")
				continue;
			std::vector<Chord> bar;
			for (const std::string &word : WithPhrases(line)) {
				if (word != "|") {
					bar.push_back(ReadChord(line, word));
					continue;
				}
				for (size_t i = 0; i < bar.size(); i++) {
					const double within = _bar * static_cast<double>(i) / static_cast<double>(bar.size());
					changes.push_back({_partLength + within, bar[i]});
				}
				_partLength += bar.empty() ? 0 : _bar;
				bar.clear();
			}
			if (!bar.empty())
				throw TextError(line, "the last bar of the chords isn't closed with '|'");
		}
		return changes;
	}

	void PlayLine(const Line &line, const std::vector<ChordChange> &chords, float level) {
		const size_t track = FindTrack(line);
		const WrittenLine written = ReadNotes(line, line.WordsFrom(1), _phrases, _bar, _partLength);
		if (!chords.empty() && std::fabs(written.length - _partLength) > 1e-6)
			throw TextError(line, fmt::format("this line has {:g} steps, its part {:g}", written.length, _partLength));

		const int around = _sound.tracks[track].around;
		Voicing &voicing = _voicings.try_emplace(track, around).first->second;
		std::vector<std::vector<int>> voiced;
		for (const ChordChange &change : chords)
			voiced.push_back(voicing.Next(change.chord));

		for (const WrittenNote &note : written.notes) {
			const auto later = std::find_if(chords.begin(), chords.end(),
											[&](const ChordChange &change) { return change.step > note.start + 1e-6; });
			const auto chord = static_cast<size_t>(std::max<std::ptrdiff_t>(later - chords.begin() - 1, 0));
			std::vector<int> pitches;
			for (const Tone &tone : note.tones) {
				if (tone.kind == Tone::Kind::Pitch)
					pitches.push_back(tone.value + tone.shift);
				else if (tone.kind == Tone::Kind::Home)
					pitches.push_back(static_cast<int>(_sound.tracks[track].instrument->home) + tone.shift);
				else if (chords.empty())
					throw TextError(line, "there are no chords to take this tone from");
				else if (tone.kind == Tone::Kind::Bass)
					pitches.push_back(Nearest(chords[chord].chord.bass, around) + tone.shift);
				else
					AddChordTones(tone, voiced[chord], pitches);
			}
			AddNotes(track, note, pitches, level);
		}
	}

	static void AddChordTones(const Tone &tone, const std::vector<int> &voiced, std::vector<int> &pitches) {
		const int count = static_cast<int>(voiced.size());
		if (tone.kind == Tone::Kind::WholeChord) {
			for (int pitch : voiced)
				pitches.push_back(pitch + tone.shift);
		} else {
			pitches.push_back(voiced[static_cast<size_t>(tone.value % count)] + tone.value / count * Octave +
							  tone.shift);
		}
	}

	void AddNotes(size_t track, const WrittenNote &written, const std::vector<int> &pitches, float level) {
		const double start = SecondsAt(_now + written.start);
		const auto seconds = static_cast<float>(SecondsAt(_now + written.start + written.length) - start);
		const float wander = _random.Around(_looseness);
		float strummed = 0;
		for (int pitch : pitches) {
			Note note{track, std::max(0., start + wander + strummed), seconds, static_cast<float>(pitch)};
			note.loudness = level + written.accent + _random.Around(_looseness * 120);
			note.hasPitch = written.tones[0].kind != Tone::Kind::Home;
			_sound.notes.push_back(note);
			strummed += _sound.tracks[track].strum;
		}
	}

	// Swing delays every other step.
	double SecondsAt(double step) const {
		const double pair = std::floor(step / 2) * 2;
		const double within = step - pair;
		const double swung = within < 1 ? within * (1 + _swing) : 1 + _swing + (within - 1) * (1 - _swing);
		return (pair + swung) * _stepSeconds;
	}

	const Line &_line;
	const Instruments &_instruments;
	const Phrases &_phrases;
	Sound _sound;
	std::map<std::string, Part, std::less<>> _parts;
	std::map<size_t, Voicing> _voicings;
	Random _random{1};
	double _now = 0; // in steps
	double _partLength = 0;
	double _stepSeconds = .1;
	double _swing = 0;
	float _looseness = 0;
	int _bar = 0;
};

}

SoundBook ReadSounds(const fs::path &folder) {
	std::set<fs::path> files;
	for (const auto &entry : fs::recursive_directory_iterator(folder)) {
		if (entry.path().extension() == ".score")
			files.insert(entry.path());
	}

	SoundBook book;
	Phrases phrases;
	std::map<std::string, std::string, std::less<>> texts; // of instruments and phrases
	std::map<std::string, Line, std::less<>> sounds;
	for (const fs::path &file : files) {
		const std::string name = file.lexically_relative(folder).replace_extension();
		for (Line &line : ReadLines(file)) {
			const bool isInstrument = line.words[0] == "instrument";
			if (!isInstrument && line.words[0] != "phrase") {
				sounds.try_emplace(name, Line{line.file, 1, {}, {}}).first->second.below.push_back(std::move(line));
				continue;
			}
			if (line.words.size() < 2 || !texts.emplace(line.words[1], TextOf(line)).second)
				throw TextError(line, "this needs a name of its own");
			if (isInstrument)
				book.instruments[line.words[1]] = ReadInstrument(line);
			else
				phrases[line.words[1]] = line.WordsFrom(2);
		}
	}
	for (const auto &[name, line] : sounds) {
		Sound sound = SoundReader(name, line, book.instruments, phrases).Read();
		std::string text = TextOf(line);
		for (const auto &[phrase, words] : phrases)
			text += texts[phrase];
		for (const Track &track : sound.tracks)
			text += texts[track.instrument->name];
		sound.fingerprint = std::hash<std::string>()(text);
		book.sounds.push_back(std::move(sound));
	}
	return book;
}

}
