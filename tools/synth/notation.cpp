/*
 * Turns the words of a line into notes whose starts and lengths are counted in steps. ReadNotes
 * takes off a closing "...", lets a LineReader go through the words and then repeats the result up
 * to the wanted length. Notes, groups and phrases all come down to ReadStep, the one place that
 * moves the clock `_now`. A phrase is read by the same reader, so a hold or a bar line in it goes
 * by the whole line so far.
 */
#include "tools/synth/notation.h"

#include "tools/synth/pitch.h"

#include <cmath>

#include <fmt/format.h>

namespace synth {

namespace {

constexpr float AccentStep = 3; // decibels

// Takes the marks off the end of a note's word: octaves and accents.
void TakeMarks(std::string_view &word, int &shift, float &accent) {
	// Marks may stand in any order and add up: "!!" is 6 dB louder, and ",," two octaves lower.
	for (; !word.empty(); word.remove_suffix(1)) {
		switch (word.back()) {
			case '\'': shift += Octave; break;
			case ',': shift -= Octave; break;
			case '!': accent += AccentStep; break;
			case '?': accent -= AccentStep; break;
			default: return;
		}
	}
}

class LineReader {
public:
	LineReader(const Line &line, const Phrases &phrases, int bar) : _line(line), _phrases(phrases), _bar(bar) {}

	// Reads words until they end or a group is closed; `next` ends behind them.
	void Read(const std::vector<std::string> &words, size_t &next, double step, int transpose) {
		while (next < words.size()) {
			std::string_view word = words[next++];
			if (word == "|")
				CheckBar();
			else if (word.starts_with('@'))
				ReadPhrase(word.substr(1), step, transpose);
			else if (word.starts_with('['))
				ReadGroup(words, --next, step, transpose);
			else
				ReadStep(word, step, transpose);
		}
	}

	WrittenLine Take() { return {std::move(_notes), _now}; }

private:
	void CheckBar() const {
		// The remainder is the distance to the nearest multiple of the bar, so the small errors
		// left by split steps pass on either side. A bar of 0 turns the check off.
		if (_bar != 0 && std::fabs(std::remainder(_now, _bar)) > 1e-6)
			throw TextError(_line, fmt::format("the bar ending at step {:g} isn't {} steps long", _now, _bar));
	}

	// "@Name+5" plays a phrase a fourth higher.
	void ReadPhrase(std::string_view name, double step, int transpose) {
		const size_t sign = std::min(name.find_first_of("+-"), name.size());
		if (sign < name.size()) {
			// The plus is skipped but the minus stays part of the number. The shift adds to the
			// one passed in, so a phrase inside a phrase gets both.
			const std::string_view shift = name.substr(name[sign] == '+' ? sign + 1 : sign);
			transpose += static_cast<int>(ReadNumber(_line, shift));
		}
		const auto phrase = _phrases.find(name.substr(0, sign));
		if (phrase == _phrases.end())
			throw TextError(_line, fmt::format("there is no phrase '{}'", name.substr(0, sign)));
		size_t next = 0;
		Read(phrase->second, next, step, transpose);
	}

	// "[A4 B4 A4]" plays all of it in the time of one step.
	void ReadGroup(const std::vector<std::string> &words, size_t &next, double step, int transpose) {
		std::vector<std::string> group;
		bool closed = false;
		// Begins at the word with the '[' itself, to which Read has stepped back. One word may
		// both open and close the group.
		while (next < words.size() && !closed) {
			std::string word = words[next++];
			closed = word.ends_with(']');
			if (closed)
				word.pop_back();
			if (word.starts_with('['))
				word.erase(0, 1);
			group.push_back(word);
		}
		if (!closed)
			throw TextError(_line, "a group isn't closed with ']'");
		// Three words get a third of a step each, so the clock moves on by one step in all.
		for (const std::string &word : group)
			ReadStep(word, step / static_cast<double>(group.size()), transpose);
	}

	void ReadStep(std::string_view word, double step, int transpose) {
		if (word == "-") {
			if (_notes.empty())
				throw TextError(_line, "there is no note to hold");
			// A hold makes no new note: "C4 - -" is one note three steps long.
			_notes.back().length += step;
		} else if (word != ".") {
			_notes.push_back(ReadNote(word, step, transpose));
		}
		_now += step;
	}

	WrittenNote ReadNote(std::string_view word, double step, int transpose) const {
		// Starts at the present time, which ReadStep moves on only afterwards.
		WrittenNote note{_now, step, {}, 0};
		while (!word.empty()) {
			const size_t plus = std::min(word.find('+'), word.size());
			std::string_view tone = word.substr(0, plus);
			// Octave marks shift just the tone they stand on, so each tone starts afresh from the
			// transposition. Accents gather in the note: in "C4+E4!" both tones are louder.
			int shift = transpose;
			TakeMarks(tone, shift, note.accent);
			note.tones.push_back(ReadTone(tone, shift));
			word.remove_prefix(std::min(plus + 1, word.size()));
		}
		return note;
	}

	Tone ReadTone(std::string_view tone, int shift) const {
		if (tone == "x")
			return {Tone::Kind::Home, 0, shift};
		if (tone == "*")
			return {Tone::Kind::WholeChord, 0, shift};
		if (tone == "0")
			return {Tone::Kind::Bass, 0, shift};
		// Chord tones count from 1 in the text but from 0 here: "3" becomes 2.
		if (tone.size() == 1 && tone[0] >= '1' && tone[0] <= '9')
			return {Tone::Kind::OfChord, tone[0] - '1', shift};
		return {Tone::Kind::Pitch, ReadPitch(_line, tone), shift};
	}

	const Line &_line;
	const Phrases &_phrases;
	int _bar;
	std::vector<WrittenNote> _notes;
	double _now = 0;
};

void Repeat(WrittenLine &written, double length) {
	// A copy, because the loop adds to the notes it repeats.
	const std::vector<WrittenNote> once = written.notes;
	// A line of 4 steps that should fill 10 is repeated at 4 and at 8, without the notes that
	// would start at 10 or later.
	for (double start = written.length; start < length; start += written.length) {
		for (WrittenNote note : once) {
			note.start += start;
			if (note.start < length)
				written.notes.push_back(note);
		}
	}
	// A line already longer than wanted keeps its length.
	written.length = std::max(written.length, length);
}

}

WrittenLine ReadNotes(const Line &line, const std::vector<std::string> &words, const Phrases &phrases, int bar,
					  double length) {
	std::vector<std::string> once = words;
	const bool repeats = !once.empty() && once.back() == "...";
	if (repeats)
		once.pop_back();
	LineReader reader(line, phrases, bar);
	size_t next = 0;
	reader.Read(once, next, 1, 0);
	WrittenLine written = reader.Take();
	// With a length of 0, Repeat would never get any further.
	if (repeats && written.length > 0)
		Repeat(written, length);
	return written;
}

}
