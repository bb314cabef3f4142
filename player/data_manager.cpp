/*
 * Looks up global settings by key, group and place, and turns their text into numbers. All the
 * Global functions go through FindGroup, which reads the index that GlobalCfgs builds on first
 * use. Failures are logged and end in 0 or something empty, so callers can't tell a missing value
 * from a real 0.
 */
#include "player/data_manager.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/core/log.h"
#include "framework/va_dozavu.h"

#include <charconv>

namespace Main {
namespace {

// Groups and places count from 0: in "1;2|3;4", group 1 and place 0 are the 3. leastSize is the
// last place wanted plus 1, so the caller may index the result without another check.
const std::vector<std::string> *FindGroup(std::string_view key, size_t group, size_t leastSize) {
	const auto &globals = DataManager::GlobalCfgs();
	const auto row = globals.find(key);
	if (row != globals.end() && group < row->second->Num.size() && row->second->Num[group].size() >= leastSize)
		return &row->second->Num[group];
	engine::LogError("The global number {} has no value {} in group {}", key, leastSize, group + 1);
	return nullptr;
}

template <class Number> Number Parse(std::string_view key, const std::string &text) {
	Number number = 0;
	// On failure from_chars leaves the number at 0. It stops at the first character that doesn't
	// fit, so "3.7" read as an int is 3, without an error.
	if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc())
		engine::LogError("The global number {} reads \"{}\"", key, text);
	return number;
}

template <class Number> Number GlobalNumber(std::string_view key, size_t group, size_t place) {
	const auto *values = FindGroup(key, group, place + 1);
	return values ? Parse<Number>(key, (*values)[place]) : 0;
}

}

const std::unordered_map<std::string_view, const GlobalCfg *> &DataManager::GlobalCfgs() {
	auto &globals = Ins()._globalCfgs;
	// The keys are views into the rows' own text, so the rows must outlive this map.
	if (globals.empty())
		for (const GlobalCfg &row : JXLite::VadoZavu::TableMgr().GetTable<GlobalCfg>())
			globals.emplace(row.Key, &row); // the first row of a key stays
	return globals;
}

std::string GlobalText(std::string_view key, size_t group, size_t place) {
	const auto *values = FindGroup(key, group, place + 1);
	return values ? (*values)[place] : std::string();
}

int GlobalInt(std::string_view key, size_t group, size_t place) {
	return GlobalNumber<int>(key, group, place);
}

float GlobalFloat(std::string_view key, size_t group, size_t place) {
	return GlobalNumber<float>(key, group, place);
}

std::vector<int> GlobalInts(std::string_view key, size_t group) {
	std::vector<int> numbers;
	// A text that can't be read becomes a 0 in its place, so the later numbers keep their
	// positions.
	if (const auto *values = FindGroup(key, group, 1))
		for (const std::string &text : *values)
			numbers.push_back(Parse<int>(key, text));
	return numbers;
}

}
