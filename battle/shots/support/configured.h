#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include <boost/describe/enum_from_string.hpp>

#include "battle/battle_config.h"
#include "engine/core/text_tree.h"
#include "engine/world/node.h"

namespace engine {
struct Picture;
}

namespace DOvid {

using PictureList = std::vector<const engine::Picture *>;

// Reads a template's line into fields: `read("Range", Range)`. A field that the line doesn't name keeps its value. A
// setting that nobody has asked for in the end is a slip of the pen, and is told.
class Settings {
public:
	Settings(const engine::TextLine &line, engine::Engine &engine) : _line(line), _engine(engine) {}
	~Settings();

	const engine::TextLine &Line() const { return _line; }
	void Skip(std::string_view key) { _asked.push_back(key); }

	void operator()(std::string_view key, bool &value); // the bare word, "=yes" or "=no"
	template <class Value> void operator()(std::string_view key, Value &value) {
		Skip(key);
		if (const std::string *text = _line.Find(key); text && !Parse(*text, value))
			_line.Complain(std::string(key) + " can't be " + *text);
	}

private:
	bool Parse(std::string_view text, float &value) const;
	bool Parse(std::string_view text, int &value) const;
	bool Parse(std::string_view text, Vec2 &value) const;
	bool Parse(std::string_view text, std::string &value) const;
	bool Parse(std::string_view text, engine::Color &value) const;
	bool Parse(std::string_view text, const engine::Picture *&value) const;
	template <class Enum>
		requires std::is_enum_v<Enum>
	bool Parse(std::string_view text, Enum &value) const {
		return boost::describe::enum_from_string(std::string(text).c_str(), value);
	}
	template <class Value> bool Parse(std::string_view text, std::optional<Value> &value) const {
		Value given{};
		if (!Parse(text, given))
			return false;
		value = given;
		return true;
	}
	template <class Value> bool Parse(std::string_view text, std::vector<Value> &values) const {
		std::vector<Value> given;
		for (const std::string_view part : engine::Split(text, ','))
			if (!Parse(part, given.emplace_back()))
				return false;
		values = std::move(given);
		return true;
	}

	const engine::TextLine &_line;
	engine::Engine &_engine;
	std::vector<std::string_view> _asked;
};

// A component whose settings stand in its template under the names of its fields.
class Configured : public engine::Component {
public:
	void Load(const engine::TextLine &line) {
		Settings read(line, GetEngine());
		Read(read);
	}

protected:
	virtual void Read(Settings &read) = 0;
};

}
