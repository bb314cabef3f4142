#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/geometry.h"

namespace engine {

// One line of a content file with the lines indented below it. Layouts, templates, particles and animations are all
// written this way:
//
//	button btn_close .round icon=icon-close right=32 top=40   # a remark
//		text title "Close" size=36
//		+ w=120 h=120                                         # goes on with the line above
//
// Bare words come first in meaning: the kind, then a name. `key=value` gives a value, "..." the line's text.
struct TextLine {
	std::shared_ptr<const std::string> file;
	int number = 0;
	std::vector<std::string> words;
	std::vector<std::pair<std::string, std::string>> values;
	std::optional<std::string> text;
	std::vector<TextLine> children;
	mutable std::vector<std::string> complaints; // made so far

	const std::string &Kind() const { return Word(0); }
	const std::string &Word(size_t index) const; // the empty text when there are fewer

	const std::string *Find(std::string_view key) const;
	std::string Text(std::string_view key, std::string_view otherwise = {}) const;
	float Number(std::string_view key, float otherwise = 0) const;
	Vec2 Pair(std::string_view key, Vec2 otherwise = {}) const; // "3,4"; a single number counts for both
	bool Flag(std::string_view key) const;						// "key=yes" or the bare word

	std::string Place() const;					// "ui/MainLevelWin.ui:12"
	void Complain(std::string_view what) const; // once, however often the line is used
};

// Reads a whole file; the returned line stands for the file itself. A line that can't be read is named in the log and
// left out with everything below it.
TextLine ParseTextTree(std::string_view text, std::string fileName);

// The number that the whole of `text` spells, or nothing.
std::optional<float> ParseNumber(std::string_view text);

std::vector<std::string_view> Split(std::string_view text, char separator);

}
