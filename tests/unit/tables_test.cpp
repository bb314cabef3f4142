/*
 * Checks how table text becomes typed rows and how the manager chooses, decrypts and keeps table
 * files. The first tests hand text straight to the parser. Those with the fixture write encrypted
 * files into a temporary folder and read them back through a manager, counting the log lines on
 * the way. In the text, "^" parts the columns, the first line names them, the second is skipped
 * and the rows follow.
 */
#include "data/tables/describe_table.h"
#include "data/tables/table_manager.h"
#include "data/tables/table_reader.h"
#include "tests/support/temporary_folder.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/cipher.h"

#include <boost/describe/class.hpp>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <algorithm>

using namespace JXLite;

// Has one field for each kind of cell under test. The description below must list a field, or no
// column can fill it.
struct SampleCfg {
	int ID = 0;
	int Number = 0;
	float Rate = 0;
	std::string Text;
	std::vector<int> Numbers;
	std::vector<std::string> Texts;
	std::vector<std::vector<int>> Groups;
};
BOOST_DESCRIBE_STRUCT(SampleCfg, (), (ID, Number, Rate, Text, Numbers, Texts, Groups))

struct NamedCfg {
	std::string ID;
	int Number = 0;
};
BOOST_DESCRIBE_STRUCT(NamedCfg, (), (ID, Number))

static std::string Shown(const SampleCfg &row) {
	// The braces make a JSON array, so a whole row compares as one string and a cell that spills
	// into another field is noticed too.
	return nlohmann::json{row.ID, row.Number, row.Rate, row.Text, row.Numbers, row.Texts, row.Groups}.dump();
}

TEST(Tables, CellsBecomeWhatTheirColumnHolds) {
	struct Case {
		const char *column, *cell, *row; // no row: the table is refused
	};
	// A number that can't be read or doesn't fit becomes 0 and the row stays, as with "5.0".
	// "#ffffffff" fills all 32 bits and so gives -1. An unclosed quote or an empty number within a
	// list costs the whole table, while an empty text within a list is kept as a text.
	const Case cases[] = {
		{"Number", "-7", R"([1,-7,0.0,"",[],[],[]])"},
		{"Number", " +7\r", R"([1,7,0.0,"",[],[],[]])"},
		{"Number", "0x1F", R"([1,31,0.0,"",[],[],[]])"},
		{"Number", "#ffffffff", R"([1,-1,0.0,"",[],[],[]])"},
		{"Number", "5.0", R"([1,0,0.0,"",[],[],[]])"},
		{"Number", "99999999999", R"([1,0,0.0,"",[],[],[]])"},
		{"nUMBER", "3", R"([1,3,0.0,"",[],[],[]])"},
		{"Rate", "1.5e1", R"([1,0,15.0,"",[],[],[]])"},
		{"Rate", "1,5", R"([1,0,0.0,"",[],[],[]])"},
		{"Rate", "nan", R"([1,0,0.0,"",[],[],[]])"},
		{"Text", " a;b ", R"([1,0,0.0," a;b ",[],[],[]])"},
		{"Text", R"("a^""b""
c"d)",
		 R"([1,0,0.0,"a^\"b\"\ncd",[],[],[]])"},
		{"Text", R"( "a")", R"([1,0,0.0,"a",[],[],[]])"},
		{"Text", R"(a "b")", R"([1,0,0.0,"a \"b\"",[],[],[]])"},
		{"Text", "\"a", nullptr},
		{"Numbers", "1; 2", R"([1,0,0.0,"",[1,2],[],[]])"},
		{"Numbers", "", R"([1,0,0.0,"",[],[],[]])"},
		{"Texts", "", R"([1,0,0.0,"",[],[],[]])"},
		{"Groups", "", R"([1,0,0.0,"",[],[],[]])"},
		{"Numbers", "1;;2", nullptr},
		{"Numbers", "1;2;", nullptr},
		{"Texts", "a;;b", R"([1,0,0.0,"",[],["a","","b"],[]])"},
		{"Groups", "1;2|3", R"([1,0,0.0,"",[],[],[[1,2],[3]]])"},
		{"Groups", "1|", nullptr},
		{"Other", "8", R"([1,0,0.0,"",[],[],[]])"},
	};
	const TableType type = DescribeTable<SampleCfg>();
	for (const auto &[column, cell, row] : cases) {
		SCOPED_TRACE(fmt::format("{}: {}", column, cell));
		const TableContent content = ParseCSV(type, fmt::format("ID^{}\n\n1^{}\n", column, cell));
		// Faults that cost less than the table may be listed as well; they don't count as a
		// refusal.
		const bool isRefused = std::ranges::count(content.faults, TableFault::Table, &TableFault::cost) != 0;
		EXPECT_EQ(isRefused, row == nullptr);
		if (row) {
			EXPECT_EQ(Shown(*static_cast<const SampleCfg *>(content.table->RowAt(0))), row);
		}
	}
}

TEST(Tables, RowsKeepTheOrderInWhichTheirKeysFirstAppear) {
	// The row of 7 stands on the skipped second line. The key "x" is no number, so its row is
	// dropped. The second row of 5 replaces the first but keeps its place, which gives 51 before
	// 30, and its surplus fourth cell is ignored.
	const TableContent content = ParseCSV(DescribeTable<SampleCfg>(), "\xEF\xBB\xBFID^Number^Text\r\n"
																	  "7^not read\n"
																	  "5^50^a\n"
																	  "\n"
																	  "x^1\n"
																	  "3^30\n"
																	  "5^51^b^more");
	const auto &table = static_cast<const Table<SampleCfg> &>(*content.table);
	std::string rows;
	for (const SampleCfg &row : table)
		rows += fmt::format("{}:{}:{} ", row.ID, row.Number, row.Text);
	EXPECT_EQ(rows, "5:51: 3:30: "); // the carriage return belongs to the name of the last column
	EXPECT_EQ(table.Find(5)->Number, 51);
	EXPECT_EQ(table.Find(7), nullptr);

	const TableContent named = ParseCSV(DescribeTable<NamedCfg>(), "ID^Number\n\n\n a^1");
	// With text keys an empty line is a row whose key is empty, and a blank before a key belongs
	// to it.
	EXPECT_NE(static_cast<const Table<NamedCfg> &>(*named.table).Find(""), nullptr);
	EXPECT_NE(static_cast<const Table<NamedCfg> &>(*named.table).Find(" a"), nullptr);
}

class TableFiles : public testing::Test {
protected:
	// A failed ASSERT_TRUE leaves only this method; the test that called it goes on.
	void Write(const char *path, std::string_view text, std::string_view fileKey) {
		ASSERT_TRUE(engine::WriteFileAtomically(folder.Path() / path, engine::EncryptAesCbc(text, fileKey, iv)));
	}
	// The key is handed over as a function that reads the member when called, so a test can change
	// the key after the manager is made.
	TableManager Manager() {
		return {types, {folder.Path() / "assets", folder.Path() / "hotfix", [this] { return key; }, iv}};
	}

	TemporaryFolder folder;
	const std::vector<TableType> types{DescribeTable<SampleCfg>(), DescribeTable<NamedCfg>()};
	const std::string iv = "0123456789abcd==";
	std::string key = std::string(32, 'A');
};

TEST_F(TableFiles, AHotFixCountsUnlessItIsDamaged) {
	const std::string otherKey(32, 'B');
	struct Case {
		const char *hotfix;
		std::string_view fileKey;
		int number;
		size_t lines;
	};
	// The case without a hotfix must stay first, because the file that a case writes is still
	// there for the next. In the fourth case "6;" ends in an empty number, which refuses the whole
	// hotfix, good rows included, and the number from the assets counts.
	const Case cases[] = {
		{nullptr, key, 1, 0},
		{"ID^Number\n\n1^2", key, 2, 0},
		{"ID^Number\n\n1^2", otherKey, 1, 1},
		{"ID^Number^Numbers\n\n1^2^\n^3^\n4^5^6;", key, 1, 1},
		{"no table at all", key, 1, 1},
	};
	Write("assets/TableEncryption/Sample.bytes", "ID^Number\n\n1^1", key);
	for (const auto &[hotfix, fileKey, number, lines] : cases) {
		SCOPED_TRACE(hotfix ? hotfix : "none");
		if (hotfix)
			Write("hotfix/Sample.bytes", hotfix, fileKey);
		std::vector<std::string> log;
		const engine::LogListener listener([&](auto, std::string_view line) { log.emplace_back(line); });
		TableManager tables = Manager();
		EXPECT_EQ(tables.GetTableData<SampleCfg>(1)->Number, number);
		// Asking again must add no line: a damaged hotfix is told once.
		tables.GetTable<SampleCfg>();
		EXPECT_EQ(log.size(), lines);
	}
}

TEST_F(TableFiles, TheKeyOfTheFirstReadServesAllTables) {
	Write("assets/TableEncryption/Sample.bytes", "ID\n\n1", key);
	Write("assets/TableEncryption/Named.bytes", "ID\n\na", key);
	TableManager tables = Manager();
	const SampleCfg *row = tables.GetTableData<SampleCfg>(1);
	key = std::string(32, 'B');
	// Both files are encrypted with the first key. Asking for the key again would yield the new
	// one, and this table could not be read.
	EXPECT_NE(tables.GetTableData<NamedCfg>("a"), nullptr);
	// The same address shows that the table was not read a second time, so pointers to its rows
	// stay good.
	EXPECT_EQ(tables.GetTableData<SampleCfg>(1), row);
}

TEST_F(TableFiles, WhatIsMissingIsToldAndNotThere) {
	Write("assets/TableEncryption/Sample.bytes", "ID\n\n1", key);
	TableManager tables = Manager();
	std::vector<std::string> log;
	const engine::LogListener listener([&](auto, std::string_view line) { log.emplace_back(line); });
	EXPECT_EQ(tables.GetTableData<SampleCfg>(2), nullptr);
	EXPECT_TRUE(tables.GetTable<NamedCfg>().empty());
	EXPECT_EQ(tables.GetTableData<NamedCfg>("a"), nullptr);
	// The file that can't be found is told once, although its table is asked for twice.
	EXPECT_EQ(log, (std::vector<std::string>{
					   "Main.Table.SampleCfg表中没有ID为2的数据！",
					   "Load table failed: Named: File not found! TableEncryption/Named.bytes",
					   "未加载名为:NamedCfg的表",
				   }));
}
