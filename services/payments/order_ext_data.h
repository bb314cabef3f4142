#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Main {

// What is being bought. It travels with the payment and comes back from outside, perhaps days later and to another
// version of the game: nothing in it is believed unchecked.
struct OrderExtData {
	int FuncId = 0;		 // the row of MoneyTemplateCfg
	std::string Ext;	 // the seller's own words, "Key;301"
	bool isOurs = false; // as our ledger has it, not as it came back

	std::string ToText() const;
	static std::optional<OrderExtData> FromText(std::string_view text);

	// The fields of Ext, between its semicolons. One that is missing is empty, and no number.
	std::string_view Field(size_t place) const;
	std::optional<int> Number(size_t place = 0) const;

	// Whether what has this price, a row of MoneyTemplateCfg, was paid for. What came back from outside may name
	// dearer goods; what was bought here was bought at the price of its day.
	bool Pays(int price) const { return isOurs || price == FuncId; }
};

// Hands over one kind of goods, from the order and the tables alone: no window need be open. It checks all first, the
// price too, then grants and shows what it granted. False: the order can't be read, or there is no season to put it in.
// Nothing has changed then, and the store offers it again at the next start.
using Delivery = bool (*)(const OrderExtData &good);

}
