/*
 * Puts the database through ordinary use, refused commits, damaged files and killed processes.
 * Changes are gathered in a Transaction and reach the tables only with Commit; reads go to the
 * Database itself. Several tests close the database by leaving a block and then open it again,
 * because what counts is what the folder holds. For damage, SoundFile builds a good file, its
 * bytes are spoilt, and the next opening must find everything still there, repair the file and
 * tell the loss, or throw DamagedDatabaseError.
 */
#include "engine/core/files.h"
#include "engine/storage/database.h"
#include "tests/support/full_disk.h"
#include "tests/support/temporary_folder.h"

#include <gtest/gtest.h>

#include <climits>
#include <fstream>
#include <random>
#include <thread>

#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

void PutRow(Database &database, std::string_view table, int32_t key, std::string text) {
	Database::Transaction transaction(database);
	transaction.Put(table, key, std::move(text));
	transaction.Commit();
}

std::vector<int32_t> Keys(const Database &database, std::string_view table) {
	std::vector<int32_t> keys;
	for (const auto &row : database.ReadAll(table))
		keys.push_back(row.key);
	return keys;
}

}

TEST(Database, KeepsRowsInOrderOverRestarts) {
	TemporaryFolder folder;
	// Neither folder exists yet; opening the database makes both.
	const auto path = folder.Path() / "new" / "save";
	EXPECT_FALSE(Database::FolderHoldsDatabase(path));
	{
		Database database(path);
		// These keys show up a wrong order: sorted as unsigned numbers, -1 would come after
		// INT_MAX, and sorted as text, 256 would come before 3.
		for (const int32_t key : {3, INT_MIN, -1, 256, 0, INT_MAX, -256})
			PutRow(database, "Items", key, std::to_string(key));
		PutRow(database, "Items", 3, "");
		PutRow(database, "Mail", 1, "old");
		PutRow(database, "Mail", 1, "new");
	}
	EXPECT_TRUE(Database::FolderHoldsDatabase(path));
	const Database database(path);
	EXPECT_EQ(Keys(database, "Items"), (std::vector<int32_t>{INT_MIN, -256, -1, 0, 3, 256, INT_MAX}));
	EXPECT_EQ(database.Read("Items", -256), "-256");
	EXPECT_EQ(database.Read("Items", 3), "") << "an empty text is a text";
	EXPECT_EQ(database.Read("Items", 4), std::nullopt);
	EXPECT_EQ(database.LastKey("Items"), INT_MAX);
	EXPECT_EQ(database.ReadAll("Mail").at(0).text, "new");
	EXPECT_EQ(database.TableNames(), (std::vector<std::string>{"Items", "Mail"}));

	EXPECT_FALSE(database.HasTable("Shop"));
	EXPECT_EQ(database.Read("Shop", 0), std::nullopt);
	EXPECT_TRUE(database.ReadAll("Shop").empty());
	EXPECT_EQ(database.LastKey("Shop"), std::nullopt);
}

TEST(Database, ATransactionTakesEffectAsAWhole) {
	TemporaryFolder folder;
	Database database(folder.Path());
	PutRow(database, "Items", 1, "one");
	{
		// No Commit follows, so leaving the block throws both changes away.
		Database::Transaction dropped(database);
		dropped.Put("Items", 1, "lost");
		dropped.Put("Shop", 1, "lost");
	}
	EXPECT_EQ(database.Read("Items", 1), "one");
	EXPECT_FALSE(database.HasTable("Shop"));

	Database::Transaction transaction(database);
	transaction.Remove("Items", 1);
	// Removing a row or a table that isn't there is no error.
	transaction.Remove("Items", 2);
	transaction.Remove("Mail", 1);
	transaction.Put("Shop", 7, "open");
	EXPECT_EQ(database.Read("Items", 1), "one") << "not before the commit";
	transaction.Commit();
	EXPECT_EQ(database.LastKey("Items"), std::nullopt);
	EXPECT_EQ(database.Read("Shop", 7), "open");
	EXPECT_EQ(database.TableNames(), std::vector<std::string>{"Shop"}) << "a table is there as long as it has a row";
}

TEST(Database, ARefusedCommitChangesNothing) {
	TemporaryFolder folder;
	Database database(folder.Path());
	Database::Transaction transaction(database);
	transaction.Put("Items", 1, "one");
	{
		// Writing fails as long as fullDisk lives. The transaction keeps its changes through the
		// failure, and another one may commit before it is tried again.
		const FullDisk fullDisk;
		EXPECT_THROW(transaction.Commit(), DatabaseError);
	}
	EXPECT_FALSE(database.HasTable("Items"));
	PutRow(database, "Items", 2, "two");
	EXPECT_EQ(Keys(database, "Items"), std::vector<int32_t>{2});
	transaction.Commit();
	EXPECT_EQ(Keys(database, "Items"), (std::vector<int32_t>{1, 2})) << "it may be tried again";
}

TEST(Database, GrowsWithItsContent) {
	TemporaryFolder folder;
	// At 11 MiB a row, four make 44 MiB in a single commit, and a fifth follows after reopening.
	const std::string big(11 << 20, 'x');
	{
		Database database(folder.Path());
		Database::Transaction transaction(database);
		for (int32_t key = 0; key < 4; ++key)
			transaction.Put("Items", key, big);
		transaction.Commit();
	}
	Database database(folder.Path());
	PutRow(database, "Mail", 1, big);
	EXPECT_EQ(database.Read("Items", 3), big);
	EXPECT_EQ(database.Read("Mail", 1), big);
}

TEST(Database, SaysWhyItCannotOpen) {
	TemporaryFolder folder;
	const auto open = [](const std::filesystem::path &path) { Database database(path); };
	{
		Database database(folder.Path());
		EXPECT_THROW(open(folder.Path()), DatabaseError) << "in use";
	}
	EXPECT_NO_THROW(open(folder.Path()));

	WriteFileAtomically(folder.Path() / "file", "soot");
	// A plain file stands where a folder is needed.
	EXPECT_THROW(open(folder.Path() / "file"), DatabaseError);
	WriteFileAtomically(folder.Path() / "damaged" / "data.db", std::string(100000, 'x'));
	EXPECT_THROW(open(folder.Path() / "damaged"), DatabaseError);
}

// Taking a sound file for damaged would cost a player everything.
TEST(Database, OpensWhateverShapeItsTreesHaveTaken) {
	TemporaryFolder folder;
	std::minstd_rand random(3);
	// Of each 50 rounds, the first 30 remove in about 2 of 10 changes and the other 20 in about 9
	// of 10, so the tables grow and shrink three times. The opening at the top of a round is the
	// check: an exception there fails the test.
	for (int round = 0; round < 150; ++round) {
		Database database(folder.Path());
		Database::Transaction transaction(database);
		for (auto changes = random() % 200; changes > 0; --changes) {
			// More than half of the changes go to Table0, while the rest spread thinly over the
			// other tables, so large and small trees stand side by side.
			const std::string table = "Table" + std::to_string(random() % 2 ? 0 : random() % 120);
			const auto key = static_cast<int32_t>(random() % 300);
			if (random() % 10 < (round % 50 < 30 ? 2u : 9u))
				transaction.Remove(table, key);
			else
				transaction.Put(table, key, std::string(random() % (random() % 8 ? 900 : 20000), 'x'));
		}
		transaction.Commit();
	}
}

namespace {

constexpr size_t PageBytes = 4096;

// Twelve records like a player's, of up to three pages each.
std::string SoundFile() {
	TemporaryFolder folder;
	{
		Database database(folder.Path());
		Database::Transaction transaction(database);
		// Records 0, 4 and 8 get 9000 bytes, the other nine get 700.
		for (int32_t i = 0; i < 12; ++i)
			transaction.Put("Record" + std::to_string(i), i, std::string(static_cast<size_t>(i % 4 ? 700 : 9000), 'x'));
		transaction.Commit();
	}
	// Read only after the block has closed the database.
	return ReadFile(folder.Path() / "data.db").value();
}

void Damage(std::string &bytes, std::minstd_rand &random) {
	// Picks the start of a page, a whole page number times 4096, so a shorter piece at the end is
	// never chosen. The file needs at least one whole page, or the remainder would divide by zero.
	const auto anyPage = [&] {
		return bytes.begin() + static_cast<ptrdiff_t>(random() % (bytes.size() / PageBytes) * PageBytes);
	};
	switch (random() % 4) {
		case 0: {
			// About half of the flipped bits fall into the first 100 bytes, SQLite's header, which
			// chance alone would rarely hit.
			char &hit = random() % 2 ? bytes[random() % bytes.size()] : bytes[random() % 100]; // the file's head
			// The shift binds first: if 3 is drawn, 1 << 3 is 8 and just that bit changes.
			hit = static_cast<char>(hit ^ 1 << random() % 8);
			break;
		}
		case 1: std::fill_n(anyPage(), PageBytes, '\0'); break;
		case 2: bytes.resize(random() % bytes.size()); break;
		case 3:
			const auto one = anyPage(), other = anyPage();
			// swap_ranges needs ranges that don't overlap; if the same page is drawn twice, the
			// file stays as it was.
			if (one != other)
				std::swap_ranges(one, one + PageBytes, other);
	}
}

}

TEST(Database, DamageCostsWhatItHitAndIsNeverHidden) {
	const std::string sound = SoundFile();
	std::minstd_rand random(5);
	int allLost = 0;
	constexpr int rounds = 200;
	for (int round = 0; round < rounds; ++round) {
		SCOPED_TRACE(round);
		std::string bytes = sound;
		Damage(bytes, random);
		TemporaryFolder folder;
		const auto file = folder.Path() / "data.db";
		std::ofstream(file, std::ios::binary) << bytes;
		try {
			const Database database(folder.Path());
			// An empty optional means that nothing was found wrong, and then all twelve records
			// must be there. A set, even an empty one, means a repair, with the file as it was
			// kept beside the new one.
			if (database.LostOnOpening()) {
				EXPECT_TRUE(ReadFile(file.string() + ".damaged") == bytes);
			} else {
				for (int32_t i = 0; i < 12; ++i)
					EXPECT_TRUE(database.Read("Record" + std::to_string(i), i)) << i;
			}
		} catch (const DamagedDatabaseError &) {
			++allLost;
			EXPECT_TRUE(ReadFile(file) == bytes) << "what can't be helped is left alone";
		}
	}
	// 200 / 6 is 33, so at most 32 rounds may lose everything, though about a quarter of all
	// rounds cut the file short.
	EXPECT_LT(allLost, rounds / 6) << "only a file that ends before its first rows loses all";
}

// SQLite calls that too big, not damaged.
TEST(Database, ARowThatClaimsGigabytesIsRepaired) {
	constexpr std::string_view claim =
		"\xfd\xb9\xa2\x81\x17\x84\x86\xf0\x81\xda\xe2\xf1\x91\x6c\x65\x72\xd8\xf3\xab\x9f";
	TemporaryFolder folder;
	std::string bytes = SoundFile();
	// The claim covers as many bytes as it has itself, so nothing behind it moves. If the text
	// weren't found, npos - 9 would lie past the end and replace would throw.
	bytes.replace(bytes.find("tablerowsrows") - 9, claim.size(), claim);
	WriteFileAtomically(folder.Path() / "data.db", bytes);
	EXPECT_EQ(Database(folder.Path()).LostOnOpening(), std::set<std::string>()) << "opened, and nothing lost";
}

TEST(Database, TellsWhatAZeroedPageHasCost) {
	TemporaryFolder folder;
	std::string bytes = SoundFile();
	const size_t text = bytes.rfind("Record5");
	// Rounds down to the start of the page: an offset of 9000 gives 9000 / 4096 * 4096 = 8192.
	std::fill_n(bytes.begin() + static_cast<ptrdiff_t>(text / PageBytes * PageBytes), PageBytes, '\0');
	WriteFileAtomically(folder.Path() / "data.db", bytes);
	{
		const Database database(folder.Path());
		ASSERT_TRUE(database.LostOnOpening());
		EXPECT_TRUE(database.LostOnOpening()->contains("Record5"));
		// Lost and kept tables together make twelve, so none disappears without being told.
		EXPECT_EQ(database.LostOnOpening()->size() + database.TableNames().size(), 12u);
		EXPECT_GT(database.TableNames().size(), 4u);
	}
	EXPECT_FALSE(Database(folder.Path()).LostOnOpening()) << "it is sound from then on";
}

namespace {

// Counts up in two tables and reports every number whose commit has returned.
[[noreturn]] void CommitUntilKilled(const std::filesystem::path &folder, int32_t count, int report) {
	Database database(folder);
	for (;; ++count) {
		// Both rows go into one commit, so that the parent can tell half a transaction by
		// comparing them.
		Database::Transaction transaction(database);
		transaction.Put("Items", 0, std::to_string(count));
		transaction.Put("Mail", count % 50,
						std::to_string(count) + std::string(static_cast<size_t>(count % 9000), 'x'));
		transaction.Commit();
		// The number goes out only after Commit has returned, so the parent never hears of one
		// that isn't stored yet.
		if (::write(report, &count, sizeof(count)) != sizeof(count))
			::_exit(1);
	}
}

}

TEST(Database, NoCommitIsLostWhenTheProcessIsKilled) {
	TemporaryFolder folder;
	std::mt19937 random(1);
	int32_t reported = 0;
	for (int round = 0; round < 100; ++round) {
		int pipe[2];
		ASSERT_EQ(::pipe(pipe), 0);
		// No Database is open in this process at the fork: an SQLite connection mustn't be carried
		// into a child, and a folder in use can't be opened again.
		const pid_t child = ::fork();
		ASSERT_GE(child, 0);
		if (child == 0)
			CommitUntilKilled(folder.Path(), reported + 1, pipe[1]);
		::close(pipe[1]);
		// Every other process is left alone until its first commit, however slow the disk is.
		if (round % 2 == 1) {
			ASSERT_EQ(::read(pipe[0], &reported, sizeof(reported)), sizeof(reported)) << "it ended by itself";
		}
		std::this_thread::sleep_for(std::chrono::microseconds(random() % 20000));
		::kill(child, SIGKILL);
		::waitpid(child, nullptr, 0);
		// Reading ends when the pipe is empty, because the child is dead and this process has
		// closed its own writing end; with that end open it would wait forever.
		for (int32_t count; ::read(pipe[0], &count, sizeof(count)) == sizeof(count);)
			reported = count;
		::close(pipe[0]);

		const Database database(folder.Path());
		const int32_t stored = std::stoi(database.Read("Items", 0).value_or("0"));
		// A kill between Commit and the report leaves one more than was told: with 41 reported, 41
		// and 42 are both right, while 40 would be a lost commit.
		ASSERT_GE(stored, reported);
		ASSERT_LE(stored, reported + 1);
		if (stored > 0) {
			// stoi stops at the first x, so the number in front of the filling is compared.
			ASSERT_EQ(std::stoi(database.Read("Mail", stored % 50).value_or("0")), stored) << "half a transaction";
		}
		// The next child counts on from what is stored, not from what was told.
		reported = stored;
	}
}
