/*
 * Turns the text of a template's settings into typed values, and compares the line with the
 * requests when the reader dies. Each request notes its key before it looks for a value, so the
 * destructor can complain of whatever nobody asked for. The keys are kept as views, so their text
 * must outlive the reader.
 */
#include "battle/shots/support/configured.h"

#include <charconv>

#include "engine/app/engine.h"

namespace DOvid {
namespace {

template <class Value> bool Take(const std::optional<Value> &found, Value &value) {
	value = found.value_or(value);
	return found.has_value();
}

}

Settings::~Settings() {
	const auto check = [this](const std::string &key) {
		if (std::ranges::count(_asked, key) == 0)
			_line.Complain("there is no setting called " + key);
	};
	for (size_t i = 1; i < _line.words.size(); ++i)
		check(_line.words[i]);
	for (const auto &[key, value] : _line.values)
		check(key);
}

void Settings::operator()(std::string_view key, bool &value) {
	Skip(key);
	// Without Find, "=no" would look like a missing key, and a default of true could never be
	// switched off.
	if (_line.Find(key) || _line.Flag(key))
		value = _line.Flag(key);
}

bool Settings::Parse(std::string_view text, float &value) const {
	return Take(engine::ParseNumber(text), value);
}

bool Settings::Parse(std::string_view text, int &value) const {
	const char *end = text.data() + text.size();
	const auto [stop, error] = std::from_chars(text.data(), end, value);
	// The whole text must be the number: "12" passes, "12x" doesn't.
	return error == std::errc{} && stop == end;
}

bool Settings::Parse(std::string_view text, Vec2 &value) const {
	std::vector<float> numbers;
	if (!Parse(text, numbers) || numbers.empty() || numbers.size() > 2)
		return false;
	// A single number fills both axes: "2" gives {2, 2}.
	value = {numbers.front(), numbers.back()};
	return true;
}

bool Settings::Parse(std::string_view text, std::string &value) const {
	value = text;
	return true;
}

bool Settings::Parse(std::string_view text, engine::Color &value) const {
	return Take(_engine.palette.Find(text), value);
}

bool Settings::Parse(std::string_view text, const engine::Picture *&value) const {
	value = &_engine.pictures.Get(std::string(text), _line);
	return true;
}

}
