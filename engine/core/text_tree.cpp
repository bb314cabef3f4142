#include "engine/core/text_tree.h"

#include <algorithm>
#include <charconv>

#include "engine/core/log.h"

namespace engine {
namespace {

// Cuts one line into words, values and its text.
class LineReader {
public:
	LineReader(std::string_view rest, TextLine &line) : _rest(rest), _line(line) {}

	bool Read() {
		while (SkipBlanks())
			if (!ReadItem())
				return false;
		return true;
	}

private:
	bool SkipBlanks() {
		while (!_rest.empty() && (_rest[0] == ' ' || _rest[0] == '\t' || _rest[0] == '\r'))
			_rest.remove_prefix(1);
		return !_rest.empty() && !IsRemark();
	}

	// A '#' opens a remark only before a blank, so that "#FFB638" is a colour.
	bool IsRemark() const { return _rest[0] == '#' && (_rest.size() == 1 || _rest[1] == ' ' || _rest[1] == '\t'); }

	bool ReadItem() {
		std::string item;
		if (_rest[0] == '"') {
			if (!ReadQuoted(item))
				return false;
			_line.text = std::move(item);
			return true;
		}
		const size_t end = std::min(_rest.find_first_of(" \t\r=\""), _rest.size());
		std::string word(_rest.substr(0, end));
		_rest.remove_prefix(end);
		if (_rest.empty() || _rest[0] != '=') {
			_line.words.push_back(std::move(word));
			return true;
		}
		_rest.remove_prefix(1);
		if (!_rest.empty() && _rest[0] == '"') {
			if (!ReadQuoted(item))
				return false;
		} else {
			const size_t stop = std::min(_rest.find_first_of(" \t\r"), _rest.size());
			item = _rest.substr(0, stop);
			_rest.remove_prefix(stop);
		}
		_line.values.emplace_back(std::move(word), std::move(item));
		return true;
	}

	bool ReadQuoted(std::string &into) {
		for (size_t i = 1; i < _rest.size(); ++i) {
			if (_rest[i] == '"') {
				_rest.remove_prefix(i + 1);
				return true;
			}
			if (_rest[i] == '\\' && i + 1 < _rest.size())
				into += _rest[++i] == 'n' ? '\n' : _rest[i];
			else
				into += _rest[i];
		}
		_line.Complain("a text has no closing quote");
		return false;
	}

	std::string_view _rest;
	TextLine &_line;
};

}

const std::string &TextLine::Word(size_t index) const {
	static const std::string none;
	return index < words.size() ? words[index] : none;
}

const std::string *TextLine::Find(std::string_view key) const {
	for (auto it = values.rbegin(); it != values.rend(); ++it)
		if (it->first == key)
			return &it->second;
	return nullptr;
}

std::string TextLine::Text(std::string_view key, std::string_view otherwise) const {
	const std::string *value = Find(key);
	return value ? *value : std::string(otherwise);
}

float TextLine::Number(std::string_view key, float otherwise) const {
	const std::string *value = Find(key);
	if (!value)
		return otherwise;
	if (const auto number = ParseNumber(*value))
		return *number;
	Complain(fmt::format("{}={} is no number", key, *value));
	return otherwise;
}

Vec2 TextLine::Pair(std::string_view key, Vec2 otherwise) const {
	const std::string *value = Find(key);
	if (!value)
		return otherwise;
	const auto parts = Split(*value, ',');
	const auto first = ParseNumber(parts[0]);
	const auto second = parts.size() > 1 ? ParseNumber(parts[1]) : first;
	if (first && second && parts.size() <= 2)
		return {*first, *second};
	Complain(fmt::format("{}={} is no pair of numbers", key, *value));
	return otherwise;
}

bool TextLine::Flag(std::string_view key) const {
	if (const std::string *value = Find(key))
		return *value != "no";
	return std::find(words.begin(), words.end(), key) != words.end();
}

std::string TextLine::Place() const {
	return fmt::format("{}:{}", file ? *file : "?", number);
}

void TextLine::Complain(std::string_view what) const {
	if (std::ranges::count(complaints, what) > 0)
		return;
	complaints.emplace_back(what);
	file ? LogError("{}: {}", Place(), what) : LogError("{}", what);
}

TextLine ParseTextTree(std::string_view text, std::string fileName) {
	struct Level {
		int indent;
		TextLine *line;
	};
	TextLine root;
	root.file = std::make_shared<const std::string>(std::move(fileName));
	std::vector<Level> open{{-1, &root}};
	int number = 0;
	int skippedIndent = -1; // below a line that could not be read, everything deeper is skipped
	for (const std::string_view row : Split(text, '\n')) {
		++number;
		const size_t indent = std::min(row.find_first_not_of('\t'), row.size());
		TextLine line;
		line.file = root.file;
		line.number = number;
		const bool good = LineReader(row.substr(indent), line).Read();
		if (good && line.words.empty() && line.values.empty() && !line.text)
			continue;
		const int depth = static_cast<int>(indent);
		if (skippedIndent >= 0 && depth > skippedIndent)
			continue;
		skippedIndent = good ? -1 : depth;
		if (!good)
			continue;
		if (row[indent] == ' ')
			line.Complain("lines are indented with tabs");
		while (open.back().indent >= depth)
			open.pop_back();
		TextLine &parent = *open.back().line;
		if (line.Kind() == "+") {
			parent.words.insert(parent.words.end(), line.words.begin() + 1, line.words.end());
			std::move(line.values.begin(), line.values.end(), std::back_inserter(parent.values));
			if (line.text)
				parent.text = std::move(line.text);
			continue;
		}
		parent.children.push_back(std::move(line));
		open.push_back({depth, &parent.children.back()});
	}
	return root;
}

std::optional<float> ParseNumber(std::string_view text) {
	float value = 0;
	if (!text.empty() && text[0] == '+')
		text.remove_prefix(1);
	const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
	if (error != std::errc() || end != text.data() + text.size())
		return std::nullopt;
	return value;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
	std::vector<std::string_view> parts;
	for (size_t start = 0;;) {
		const size_t end = text.find(separator, start);
		parts.push_back(text.substr(start, end - start));
		if (end == std::string_view::npos)
			return parts;
		start = end + 1;
	}
}

}
