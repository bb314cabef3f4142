#pragma once

#include "data/enum_names.h"
#include "data/tables/content_check.h"
#include "data/tables/describe_table.h"

#include <algorithm>
#include <type_traits>

// What columns may hold, beyond being well formed. Rules stand with their table in hero_rows.cpp and its neighbours:
//
//	DescribeTable<HeroCfg>({IsPicture(&HeroCfg::HeroIcon), Refers<QualityIconCfg>(&HeroCfg::Quality)})
//
// Empty texts and the number 0 mean "none" and pass all rules but IsFilled and IsValueOf.
namespace JXLite {

// Which elements of a list a rule is about. In a list of groups, those of each group.
enum Element { Every, First, Second };

template <class Value, class Look> void ForEach(Element element, const Value &value, const Look &look) {
	if constexpr (!IsList<Value>::value) {
		look(value);
	} else if constexpr (IsList<typename Value::value_type>::value) {
		for (const auto &group : value)
			ForEach(element, group, look);
	} else if (element == Every) {
		for (const auto &each : value)
			look(each);
	} else if (const size_t place = element == First ? 0 : 1; place < value.size()) {
		look(value[place]);
	}
}

template <class Row, class Field> std::string ColumnName(Field Row::*field) {
	std::string name;
	boost::mp11::mp_for_each<boost::describe::describe_members<Row, boost::describe::mod_public>>([&](auto member) {
		if constexpr (std::is_same_v<std::remove_cv_t<decltype(member.pointer)>, Field Row::*>)
			if (member.pointer == field)
				name = member.name;
	});
	return name;
}

// Whatever the rules below can't say. The function gets the row and the check.
template <class Row, class Field, class Look> RuleOf<Row> Checked(Field Row::*field, Look look) {
	return {{ColumnName(field),
			 [look](const void *row, ContentCheck &check) { look(*static_cast<const Row *>(row), check); },
			 {}}};
}

// The same for each value in the column. The function gets the value and the check.
template <class Row, class Field, class Look> RuleOf<Row> CheckedEach(Field Row::*field, Element element, Look look) {
	return Checked(field, [=](const Row &row, ContentCheck &check) {
		ForEach(element, row.*field, [&](const auto &value) {
			if (value != std::remove_cvref_t<decltype(value)>())
				look(value, check);
		});
	});
}

// To the row of that key.
template <class Target, class Row, class Field> RuleOf<Row> Refers(Field Row::*field, Element element = Every) {
	return CheckedEach(field, element, [](const auto &key, ContentCheck &check) { check.NeedRow<Target>(key); });
}

// To whatever rows have the value in that column.
template <class Target, class Value, class Row, class Field>
RuleOf<Row> Refers(Field Row::*field, Value Target::*column, Element element = Every) {
	return CheckedEach(field, element, [column, name = ColumnName(column)](const Value &value, ContentCheck &check) {
		check.NeedValue(column, name, value);
	});
}

template <class Row, class Field> RuleOf<Row> IsPicture(Field Row::*field, Element element = Every) {
	return CheckedEach(field, element, [](std::string_view name, ContentCheck &check) { check.NeedPicture(name); });
}

// The cell is the end of a location; `folder` is what the game puts before it.
template <class Row, class Field>
RuleOf<Row> IsTemplate(Field Row::*field, std::string folder, Element element = Every) {
	return CheckedEach(field, element, [folder](std::string_view name, ContentCheck &check) {
		check.NeedTemplate(folder + std::string(name));
	});
}

template <class Row, class Field> RuleOf<Row> IsSound(Field Row::*field, Element element = Every) {
	return CheckedEach(field, element, [](std::string_view name, ContentCheck &check) { check.NeedSound(name); });
}

template <class Row> RuleOf<Row> IsUnique(std::string Row::*field) {
	return CheckedEach(field, Every, [](std::string_view value, ContentCheck &check) { check.NeedNew(value); });
}

// The text is the name of one of the enumeration's values.
template <class Enum, class Row> RuleOf<Row> IsNameOf(std::string Row::*field) {
	return CheckedEach(field, Every, [](std::string_view name, ContentCheck &check) {
		if (!Main::FromName<Enum>(name))
			check.Refuse(fmt::format("the game knows no \"{}\"", name));
	});
}

void AddChoice(std::string &choices, int value, std::string_view name);

template <class Enum> void NeedValueOf(int value, ContentCheck &check) {
	if (!Main::NameOf(Enum{value}).empty())
		return;
	std::string known;
	boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
		[&](auto each) { AddChoice(known, static_cast<int>(each.value), each.name); });
	check.Refuse(fmt::format("{} is none of {}", value, known));
}

// The numbers are values of the enumeration. 0 too must be one; where it means "none", write
// CheckedEach(field, Every, NeedValueOf<Enum>).
template <class Enum, class Row, class Field> RuleOf<Row> IsValueOf(Field Row::*field, Element element = Every) {
	return Checked(field, [=](const Row &row, ContentCheck &check) {
		ForEach(element, row.*field, [&](auto value) { NeedValueOf<Enum>(static_cast<int>(value), check); });
	});
}

// The list, or each of its groups, has so many elements.
template <class Row, class Value> RuleOf<Row> HasLength(std::vector<Value> Row::*field, size_t length) {
	return Checked(field, [=](const Row &row, ContentCheck &check) {
		const auto measure = [&](const auto &list) {
			if (!list.empty() && list.size() != length)
				check.Refuse(fmt::format("needs {} numbers, and has {}", length, list.size()));
		};
		if constexpr (IsList<Value>::value)
			std::ranges::for_each(row.*field, measure);
		else
			measure(row.*field);
	});
}

template <class Row> RuleOf<Row> IsFilled(std::string Row::*field) {
	return Checked(field, [field](const Row &row, ContentCheck &check) {
		if ((row.*field).empty())
			check.Refuse("is empty");
	});
}

// The column has all of these values, each in some row.
template <class Row, class Field, class Values> RuleOf<Row> HasAll(Field Row::*field, const Values &values) {
	return {{ColumnName(field), {}, [=, name = ColumnName(field)](ContentCheck &check) {
				 for (const auto &value : values)
					 check.NeedValue(field, name, Field(value));
			 }}};
}

// The column has every text that a layout names by "@key".
template <class Row> RuleOf<Row> HasLayoutTexts(std::string Row::*field) {
	return {{ColumnName(field), {}, [=, name = ColumnName(field)](ContentCheck &check) {
				 check.ForEachLayoutText([&](const std::string &key) { check.NeedValue(field, name, key); });
			 }}};
}

}
