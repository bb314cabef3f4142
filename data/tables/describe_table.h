#pragma once

#include "data/tables/cells.h"
#include "data/tables/table_type.h"

#include <boost/core/demangle.hpp>
#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>

#include <initializer_list>
#include <utility>

namespace JXLite {

template <class Row> std::string TableName() {
	std::string name = boost::core::demangle(typeid(Row).name());
	name.erase(0, name.rfind(':') + 1);
	if (name.ends_with("Cfg"))
		name.erase(name.size() - 3);
	return name;
}

struct AnyField {
	template <class Field> operator Field() const;
};
template <class Row, size_t... fields> constexpr bool CanHold(std::index_sequence<fields...>) {
	return requires { Row{(void(fields), AnyField{})...}; };
}

// A rule that only fits rows of this class.
template <class Row> struct RuleOf : Rule {};

// Reads off the row class's description what the other parts need to know about it.
template <class Row> TableType DescribeTable(std::initializer_list<RuleOf<Row>> rules = {}) {
	using Fields = boost::describe::describe_members<Row, boost::describe::mod_public>;
	static_assert(!CanHold<Row>(std::make_index_sequence<boost::mp11::mp_size<Fields>::value + 1>()),
				  "a field of this row class is missing in its BOOST_DESCRIBE_STRUCT");

	TableType type{TableName<Row>(), typeid(Row), {}, [] { return std::unique_ptr<TableBase>(new Table<Row>); }, {}};
	type.rules.assign(rules.begin(), rules.end());
	boost::mp11::mp_for_each<Fields>([&](auto field) {
		using Field = decltype(field);
		using Value = std::remove_cvref_t<decltype(std::declval<Row>().*Field::pointer)>;
		type.columns.push_back({Field::name, TypeName<Value>(), [](void *row, std::string_view cell) {
									Value &value = static_cast<Row *>(row)->*Field::pointer;
									value = {};
									return cell.empty() || ReadCell(cell, value);
								}});
	});
	return type;
}

}
