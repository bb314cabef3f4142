/*
 * Builds the TableType of a row class from its Boost.Describe description. Each described public
 * field becomes a Column with its name, its type's name and a ReadField that fills it through a
 * void pointer.
 */
#pragma once

#include "data/tables/cells.h"
#include "data/tables/table_type.h"

#include <boost/describe/members.hpp>
#include <boost/mp11/algorithm.hpp>

#include <initializer_list>
#include <string>
#include <typeinfo>
#include <utility>

namespace JXLite {

std::string TableName(const std::type_info &row);

struct AnyField {
	template <class Field> operator Field() const;
};
// Whether Row can be initialized with this many values. AnyField converts to whatever a field
// wants, and is never defined because it is only used unevaluated.
template <class Row, size_t... fields> constexpr bool CanHold(std::index_sequence<fields...>) {
	return requires { Row{(void(fields), AnyField{})...}; };
}

// A rule that only fits rows of this class.
template <class Row> struct RuleOf : Rule {};

// The pointer must be to a Row. An empty cell is good and leaves the field's default value.
template <class Row, class Field> bool ReadField(void *row, std::string_view cell) {
	auto &value = static_cast<Row *>(row)->*Field::pointer;
	value = {};
	return cell.empty() || ReadCell(cell, value);
}

template <class Row, class Field>
constexpr Column ColumnOf{Field::name, TypeName<std::remove_cvref_t<decltype(std::declval<Row>().*Field::pointer)>>,
						  &ReadField<Row, Field>};

template <class Row, template <class...> class List, class... Fields>
std::span<const Column> ColumnsOf(List<Fields...>) {
	// Static, because the returned span only points to it.
	static constexpr Column columns[] = {ColumnOf<Row, Fields>...};
	return columns;
}

// Reads off the row class's description what the other parts need to know about it.
template <class Row> TableType DescribeTable(std::initializer_list<RuleOf<Row>> rules = {}) {
	using Fields = boost::describe::describe_members<Row, boost::describe::mod_public>;
	// With two of three fields described, three values still fit and the build stops.
	static_assert(!CanHold<Row>(std::make_index_sequence<boost::mp11::mp_size<Fields>::value + 1>()),
				  "a field of this row class is missing in its BOOST_DESCRIBE_STRUCT");

	return {TableName(typeid(Row)),
			typeid(Row),
			ColumnsOf<Row>(Fields()),
			[] { return std::unique_ptr<TableBase>(new Table<Row>); },
			{rules.begin(), rules.end()}};
}

}
