/*
 * Loads the layouts and all tables before any rule runs, so a rule may look into another table
 * whatever the order of the files. The constructor does the whole check; Errors and MissingSoFar
 * then only put the results into words. _place is the state they share: whoever goes to a new line
 * or column sets it first, and Refuse files its text under it.
 */
#include "data/tables/content_check.h"

#include "engine/core/files.h"
#include "engine/graphics/font.h"

#include <algorithm>
#include <ranges>

#include <fmt/ranges.h>

namespace JXLite {

namespace fs = std::filesystem;

namespace {

void ForEachLine(const engine::TextLine &line, const auto &look) {
	look(line);
	for (const engine::TextLine &child : line.children)
		ForEachLine(child, look);
}

}

// _pictures and _sounds are built from _content, so it has to stay declared before them. _types is
// only a reference: the list must outlive this object.
ContentCheck::ContentCheck(const std::vector<TableType> &types, fs::path content)
	: _types(types), _content(std::move(content)), _pictures(_content / "pictures"), _sounds(FilesBelow("sounds")) {
	ReadLayouts();
	if (fs::is_directory(_content / "tables"))
		for (const auto &file : fs::directory_iterator(_content / "tables"))
			if (file.path().extension() == ".txt")
				ReadTable(file.path());
	// A type without an entry in _tables is passed over, so its rules never run.
	for (const TableType &type : _types)
		if (const auto content = _tables.find(type.row); content != _tables.end())
			CheckTable(type, content->second);
	CheckLayouts();
}

// All names by which a file may be called: "ui/panel" and "panel".
ContentCheck::Names ContentCheck::FilesBelow(const char *folder) const {
	const fs::path top = _content / folder;
	Names names;
	if (!fs::is_directory(top))
		return names;
	for (const auto &file : fs::recursive_directory_iterator(top)) {
		if (!file.is_regular_file() || file.path().extension() == ".md")
			continue;
		std::string name = file.path().lexically_relative(top).replace_extension();
		names.insert(name);
		// Each round cuts off the leading folder: "a/b/c" adds "b/c", then "c".
		for (size_t slash = name.find('/'); slash != std::string::npos; slash = name.find('/')) {
			name.erase(0, slash + 1);
			names.insert(name);
		}
	}
	return names;
}

void ContentCheck::ReadLayouts() {
	if (fs::is_directory(_content / "ui"))
		for (const auto &file : fs::recursive_directory_iterator(_content / "ui"))
			if (file.path().extension() == ".ui")
				_layouts.push_back(engine::ParseTextTree(engine::ReadFile(file).value_or(""),
														 file.path().lexically_relative(_content)));
}

// An address may also mean a component, "ui://Common/RedDot".
void ContentCheck::CheckLayouts() {
	// Components are gathered from all layouts before one is checked, since a layout may use a
	// component of a later one.
	Names components;
	for (const engine::TextLine &layout : _layouts)
		for (const engine::TextLine &component : layout.children)
			components.insert(component.Word(1));
	for (const engine::TextLine &layout : _layouts)
		ForEachLine(layout, [&](const engine::TextLine &line) {
			_place = {*layout.file, line.number, ""};
			for (const auto &[key, value] : line.values)
				if (const std::string name = value.substr(value.rfind('/') + 1);
					(key == "picture" || key == "icon" || key == "url") && !components.contains(name))
					NeedPicture(name);
		});
}

void ContentCheck::ForEachLayoutText(const std::function<void(const std::string &key)> &look) {
	// A rule calls this in the middle of its own work. Its place is put back at the end, or what
	// it refuses afterwards would be told by the last layout line.
	const Place asking = _place;
	const auto lookAt = [&](std::string_view text) {
		if (text.size() > 1 && text[0] == '@')
			look(std::string(text.substr(1)));
	};
	for (const engine::TextLine &layout : _layouts)
		ForEachLine(layout, [&](const engine::TextLine &line) {
			_place = {*layout.file, line.number, ""};
			lookAt(line.text.value_or(""));
			for (const auto &[key, value] : line.values)
				lookAt(value);
		});
	_place = asking;
}

void ContentCheck::ReadTable(const fs::path &path) {
	_place = {"tables/" + path.filename().string(), 0, ""};
	const auto type = std::ranges::find(_types, path.stem().string(), &TableType::name);
	if (type == _types.end())
		return Refuse("the game has no table of this name");

	const std::string text = engine::ReadFile(path).value_or("");
	if (text.find('\r') != std::string::npos)
		return Refuse("lines end in carriage returns; save it with plain line feeds");
	if (engine::DecodeUtf8(text).find(U'\uFFFD') != std::u32string::npos)
		return Refuse("the file isn't all UTF-8");

	TableContent content = ParseCSV(*type, text);
	// Faults don't keep the table out: what was parsed is stored anyway, for its own rules and for
	// those of other tables.
	for (const TableFault &fault : content.faults) {
		_place.line = fault.line;
		_place.column = fault.column;
		Refuse(fault.text);
	}
	_tables.emplace(type->row, std::move(content));
}

void ContentCheck::CheckTable(const TableType &type, const TableContent &content) {
	_place.file = "tables/" + type.name + ".txt";
	for (const Rule &rule : type.rules) {
		_place.column = rule.column;
		_place.line = 1;
		if (rule.lookAtTable)
			rule.lookAtTable(*this);
		for (size_t row = 0; rule.lookAtRow && row < content.table->RowCount(); ++row) {
			_place.line = content.lines[row];
			rule.lookAtRow(content.table->RowAt(row), *this);
		}
	}
}

void ContentCheck::NeedPicture(std::string_view name) {
	if (!_pictures.Has(name))
		Refuse(fmt::format("there is no picture {}", name));
}

void ContentCheck::NeedTemplate(std::string_view location) {
	// Not an error, only counted. The set keeps a location once, however many rows name it.
	if (!fs::is_regular_file(_content / "templates" / fmt::format("{}.txt", location)))
		_missing["templates"].emplace(location);
}

void ContentCheck::NeedSound(std::string_view name) {
	if (!_sounds.contains(name))
		Refuse(fmt::format("there is no sound {}", name));
}

void ContentCheck::NeedNew(std::string_view value) {
	if (!_seen[{_place.file, _place.column}].emplace(value).second)
		Refuse(fmt::format("\"{}\" was there before", value));
}

void ContentCheck::Refuse(std::string_view text) {
	_errors.emplace(_place, text);
}

const TableBase *ContentCheck::Find(std::type_index row) {
	if (const auto content = _tables.find(row); content != _tables.end())
		return content->second.table.get();
	// Asking for an absent table is what gets it counted. NeedRow and NeedValue then let the value
	// pass.
	_missing["tables"].insert(NameOf(row));
	return nullptr;
}

const std::string &ContentCheck::NameOf(std::type_index row) const {
	// The row type must be among _types, as the search result is used without asking whether it
	// found one.
	return std::ranges::find(_types, row, &TableType::row)->name;
}

std::vector<std::string> ContentCheck::Errors() const {
	std::vector<std::string> errors;
	// The map is sorted by file, line and column, so no sorting is needed here.
	for (const auto &[place, text] : _errors) {
		std::string where = (_content.filename() / place.file).string() + ":";
		if (place.line > 0)
			where += fmt::format("{}:", place.line);
		if (!place.column.empty())
			where += fmt::format(" column \"{}\":", place.column);
		errors.push_back(where + " " + text);
	}
	return errors;
}

std::string ContentCheck::MissingSoFar() const {
	std::string line;
	// Gives, say, "missing so far: 2 tables (A, B), 5 templates (p, q, r, …)": at most three names
	// of a kind, in the order of the set.
	for (const auto &[kind, names] : _missing)
		line += fmt::format("{} {} {} ({}{})", line.empty() ? "missing so far:" : ",", names.size(), kind,
							fmt::join(names | std::views::take(3), ", "), names.size() > 3 ? ", …" : "");
	return line;
}

}
