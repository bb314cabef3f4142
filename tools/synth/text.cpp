#include "tools/synth/text.h"

#include "engine/core/files.h"

#include <charconv>
#include <sstream>

#include <fmt/format.h>

namespace synth {

namespace {

std::vector<std::string> SplitWords(const std::string &text) {
	std::vector<std::string> words;
	std::istringstream stream(text);
	for (std::string word; stream >> word && word != "#";)
		words.push_back(word);
	return words;
}

// Takes the lines from `next` on that are indented deeper than `depth`; `next` ends at the first one that isn't.
std::vector<Line> TakeDeeper(const std::vector<std::pair<size_t, Line>> &flat, size_t &next, size_t depth) {
	std::vector<Line> lines;
	while (next < flat.size() && flat[next].first >= depth) {
		const size_t ownDepth = flat[next].first;
		Line line = flat[next++].second;
		line.below = TakeDeeper(flat, next, ownDepth + 1);
		lines.push_back(std::move(line));
	}
	return lines;
}

}

std::vector<std::string> Line::WordsFrom(size_t first) const {
	std::vector<std::string> all(words.begin() + static_cast<std::ptrdiff_t>(std::min(first, words.size())),
								 words.end());
	for (const Line &line : below) {
		const std::vector<std::string> more = line.WordsFrom(0);
		all.insert(all.end(), more.begin(), more.end());
	}
	return all;
}

TextError::TextError(const Line &line, std::string_view what)
	: std::runtime_error(fmt::format("{}:{}: {}", line.file, line.number, what)) {}

std::vector<Line> ReadLines(const std::filesystem::path &file) {
	const std::optional<std::string> text = engine::ReadFile(file);
	if (!text)
		throw std::runtime_error(fmt::format("can't read {}", file.string()));
	std::vector<std::pair<size_t, Line>> flat;
	std::istringstream stream(*text);
	int number = 0;
	for (std::string row; std::getline(stream, row);) {
		number++;
		Line line{file.string(), number, SplitWords(row), {}};
		if (!line.words.empty())
			flat.emplace_back(row.find_first_not_of('\t'), std::move(line));
	}
	size_t next = 0;
	return TakeDeeper(flat, next, 0);
}

float ReadNumber(const Line &line, std::string_view word) {
	float number = 0;
	const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
	if (error != std::errc() || end != word.data() + word.size())
		throw TextError(line, fmt::format("'{}' is no number", word));
	return number;
}

float NumberAt(const Line &line, size_t index) {
	if (index >= line.words.size())
		throw TextError(line, "a number is missing");
	return ReadNumber(line, line.words[index]);
}

}
