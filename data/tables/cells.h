#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// How the text of a cell becomes a value. Whoever reads a cell leaves out the empty ones: they mean 0, no text, no
// list.
//
// Lists are plain vectors. The text can't tell a list without elements from no list, so neither can the game.
namespace JXLite {

// Whether the text is well formed. When it isn't, the value is 0.
bool ReadCell(std::string_view cell, int &value);
bool ReadCell(std::string_view cell, float &value);
bool ReadCell(std::string_view cell, std::string &value);

template <class T> struct IsList : std::false_type {};
template <class T> struct IsList<std::vector<T>> : std::true_type {};

// Elements stand between semicolons, groups of them between bars: 1;2|3
template <class T> bool ReadCell(std::string_view cell, std::vector<T> &values) {
	constexpr char separator = IsList<T>::value ? '|' : ';';
	bool isGood = true;
	while (true) {
		const size_t end = cell.find(separator);
		isGood = ReadCell(cell.substr(0, end), values.emplace_back()) && isGood;
		if (end == std::string_view::npos)
			return isGood;
		cell.remove_prefix(end + 1);
	}
}

// What the authors of tables call a type: "text", "int[]", "float[][]".
template <class T> constexpr std::string_view TypeName;
template <> inline constexpr std::string_view TypeName<int> = "int";
template <> inline constexpr std::string_view TypeName<float> = "float";
template <> inline constexpr std::string_view TypeName<std::string> = "text";
template <> inline constexpr std::string_view TypeName<std::vector<int>> = "int[]";
template <> inline constexpr std::string_view TypeName<std::vector<float>> = "float[]";
template <> inline constexpr std::string_view TypeName<std::vector<std::string>> = "text[]";
template <> inline constexpr std::string_view TypeName<std::vector<std::vector<int>>> = "int[][]";
template <> inline constexpr std::string_view TypeName<std::vector<std::vector<float>>> = "float[][]";
template <> inline constexpr std::string_view TypeName<std::vector<std::vector<std::string>>> = "text[][]";

}
