/*
 * Writes and reads the order data that travels with a payment, and picks single fields out of Ext.
 */
#include "services/payments/order_ext_data.h"

#include "data/records/record_json.h"
#include "engine/core/text_tree.h"
#include "services/server/read_answer.h"

#include <charconv>

namespace Main {

// isOurs is left out, so it is neither sent nor read back: after FromText it is false, whatever
// the text says.
BOOST_DESCRIBE_STRUCT(OrderExtData, (), (FuncId, Ext))

std::string OrderExtData::ToText() const {
	return JXLite::ToText(JXLite::ToJson(*this));
}

std::optional<OrderExtData> OrderExtData::FromText(std::string_view text) {
	try {
		OrderExtData good;
		JXLite::FromJson(JXLite::ParseAnswer(text), good);
		return good;
	} catch (const std::exception &) {
		return std::nullopt;
	}
}

std::string_view OrderExtData::Field(size_t place) const {
	// The views point into Ext and hold only as long as it is unchanged.
	const std::vector<std::string_view> fields = engine::Split(Ext, ';');
	return place < fields.size() ? fields[place] : std::string_view();
}

std::optional<int> OrderExtData::Number(size_t place) const {
	const std::string_view field = Field(place);
	int number = 0;
	const auto [end, error] = std::from_chars(field.data(), field.data() + field.size(), number);
	// The whole field must be a number that fits an int: in "Key;301" Number(1) gives 301, while
	// Number(0), a field like "301x" and an empty one give nothing.
	if (error != std::errc() || end != field.data() + field.size())
		return std::nullopt;
	return number;
}

}
