#pragma once

#include <cstddef>
#include <functional>
#include <map>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

namespace JXLite {

// What a table shows to the code that fills it, whatever its rows are.
class TableBase {
public:
	virtual ~TableBase() = default;

	virtual void *AddRow() = 0; // an empty row at the end
	// Files the last row under its key, and tells whether the key is new. If it isn't, the earlier row takes over the
	// values and keeps its place.
	virtual bool FileLastRow() = 0;
	virtual void DropLastRow() = 0;

	virtual size_t RowCount() const = 0;
	virtual const void *RowAt(size_t place) const = 0;
};

// The rows of one configuration table: found by key, walked in the order in which their keys first appear in the file.
//
//	for (const HeroCfg &hero : tables.GetTable<HeroCfg>())
template <class Row> class Table final : public TableBase {
	static const auto &KeyOf(const Row &row) {
		if constexpr (requires { row.ID; })
			return row.ID;
		else
			return row.Id;
	}

public:
	using Key = std::remove_cvref_t<decltype(KeyOf(std::declval<const Row &>()))>;
	using LookupKey = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

	const Row *Find(LookupKey key) const {
		const auto found = _places.find(key);
		return found == _places.end() ? nullptr : &_rows[found->second];
	}

	const std::vector<Row> &Rows() const { return _rows; }
	auto begin() const { return _rows.begin(); }
	auto end() const { return _rows.end(); }
	size_t size() const { return _rows.size(); }
	bool empty() const { return _rows.empty(); }

	void *AddRow() override { return &_rows.emplace_back(); }
	void DropLastRow() override { _rows.pop_back(); }
	size_t RowCount() const override { return _rows.size(); }
	const void *RowAt(size_t place) const override { return &_rows[place]; }
	bool FileLastRow() override {
		const auto [place, isNew] = _places.emplace(KeyOf(_rows.back()), _rows.size() - 1);
		if (!isNew) {
			_rows[place->second] = std::move(_rows.back());
			_rows.pop_back();
		}
		return isNew;
	}

private:
	std::vector<Row> _rows;
	std::conditional_t<std::is_same_v<Key, std::string>, std::map<std::string, size_t, std::less<>>,
					   std::unordered_map<Key, size_t>>
		_places;
};

}
