#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace synth {

// One line of a sound text, with the lines that are indented below it. The whole text language is made of these:
// what a line means is decided by whoever reads it.
struct Line {
	std::string file;
	int number = 0;
	std::vector<std::string> words;
	std::vector<Line> below;

	// The words from `first` on, and those of all lines below: long lines may be broken that way.
	std::vector<std::string> WordsFrom(size_t first) const;
};

// Tells the author of a sound text which line is wrong, and why.
class TextError : public std::runtime_error {
public:
	TextError(const Line &line, std::string_view what);
};

// The unindented lines of the file. A '#' followed by a space starts a comment.
std::vector<Line> ReadLines(const std::filesystem::path &file);

float ReadNumber(const Line &line, std::string_view word);
float NumberAt(const Line &line, size_t index); // the word there

}
