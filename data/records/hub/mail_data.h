#pragma once

#include "data/records/data_block.h"
#include "data/records/db_name_config.h"

namespace Main {

// A reward that the game server hands out, with a letter or for a gift code.
struct Item {
	int item_id = 0, item_num = 0;
};
BOOST_DESCRIBE_STRUCT(Item, (), (item_id, item_num))

// A letter, with the names that the game server gives its parts.
struct Mail {
	std::string mail_id, unique_id;
	std::string cap, txt; // its caption and its text
	std::vector<Item> items;
	bool can_del = false;
	int64_t ts = 0, valid_ts = 0;
	int status = 0;
	bool forever = false;
	bool IsOnline = false; // false for one that the game wrote itself

	bool operator==(const Mail &other) const { return unique_id == other.unique_id; }
};
BOOST_DESCRIBE_STRUCT(Mail, (), (mail_id, unique_id, cap, txt, items, can_del, ts, valid_ts, status, forever, IsOnline))

// The letters that the game wrote itself. Those of the server are never kept.
class MailData : public DataBlock {
public:
	MailData() : DataBlock(DBNameConfig::MailDBName) {}

	Property<std::vector<Mail>> Mails{*this, "Mails"};
};

}
