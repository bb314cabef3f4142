#include "tools/synth/pitch.h"

#include <fmt/format.h>

namespace synth {

std::optional<int> TakeNoteName(std::string_view &text) {
	constexpr int SemitonesOfLetters[] = {9, 11, 0, 2, 4, 5, 7}; // A to G
	if (text.empty() || text[0] < 'A' || text[0] > 'G')
		return std::nullopt;
	int semitone = SemitonesOfLetters[text[0] - 'A'];
	text.remove_prefix(1);
	if (text.starts_with('#') || text.starts_with('b')) {
		semitone += text[0] == '#' ? 1 : -1;
		text.remove_prefix(1);
	}
	return semitone;
}

int ReadPitch(const Line &line, std::string_view word) {
	std::string_view rest = word;
	const std::optional<int> semitone = TakeNoteName(rest);
	if (!semitone || rest.size() != 1 || rest[0] < '0' || rest[0] > '9')
		throw TextError(line, fmt::format("'{}' is no note", word));
	return *semitone + Octave * (rest[0] - '0' + 1);
}

}
