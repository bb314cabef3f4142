/*
 * Runs LocalDataManager against a temporary folder, with a clock that the tests move by hand, and
 * checks what a newly opened manager finds there. A test changes records, lets frames pass or
 * quits, then opens the folder again with a new manager, since only that shows what reached the
 * disk. Damage is planted either through the database, as a row with bad text, or straight in the
 * bytes of the saves or of the copy beside them. The last test does the same with a forked process
 * that is killed at a random moment.
 */
#include "data/records/local_data_manager.h"
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "engine/storage/database.h"
#include "tests/support/full_disk.h"
#include "tests/support/slow_disk.h"
#include "tests/support/temporary_folder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

using namespace JXLite;

namespace {

// Start hands this key to InitDB and Secret encrypts with it, so a planted row is readable unless
// its text is bad on purpose.
const std::string Key = "0123456789ABCDEF0123456789ABCDEF";
// The tests round offsets to this size and blank whole pages by it, so it has to match the page
// size of the database, or the damage would land elsewhere.
constexpr size_t PageBytes = 4096; // of the files

enum class Mood { Calm, Cross };
struct Note {
	std::string Text;
	Mood Tone = Mood::Calm;
};
// Boost.Describe knows just the members listed here, so a new member of Note has to be added to
// the list as well.
BOOST_DESCRIBE_STRUCT(Note, (), (Text, Tone))

class Diary : public DataBlock {
public:
	// A diary that was made anew therefore shows Days 1, which is how many tests tell that nothing
	// was loaded.
	Diary() : DataBlock("Story_DB") { Days = 1; }
	Property<int> Days{*this, "Days"};
	// When empty it is stored as null, and it stands before the record's name, unlike the
	// properties.
	Field<std::optional<std::string>> Cover{*this, "Cover"};
	// When empty it is left out of the stored text altogether.
	Property<std::optional<std::string>> Motto{*this, "Motto"};
	Property<engine::OrderedMap<int, Note>> Notes{*this, "Notes"};
};

// The same record in a later version of the game, which counts hours.
class LaterDiary : public DataBlock {
public:
	// It has the same name as Diary on purpose, so both read and write the table Story_DB.
	LaterDiary() : DataBlock("Story_DB") {}
	Property<int> Hours{*this, "Hours"};
	// The version is also the key of the row: this record lies in row 2, and a Diary in row 0.
	int GetCompatibleVer() const override { return 2; }
	bool OnCompatible(const Json &json, int) override {
		// Days 2 becomes 48 hours. A text without Days gives -24, so a migration that ran where it
		// shouldn't would show.
		Hours = json.value("Days", -1) * 24;
		return true;
	}
};

class Purse : public DataBlock {
public:
	Purse() : DataBlock("Items_DB") {}
	Property<int> Coins{*this, "Coins"};
};

class Owner : public DataBlock {
public:
	// The Uid in this record tells whose saves or copy it is, and a copy is used for that player
	// alone.
	Owner() : DataBlock("Self_DB") {}
	Property<std::string> Uid{*this, "Uid"};
};

class LocalDataTest : public testing::Test {
protected:
	// Members are destroyed in reverse order, so the manager goes before the clock and the folder
	// that it was given.
	TemporaryFolder folder;
	engine::Clock clock;
	std::unique_ptr<LocalDataManager> saves;

	// As after a crash: nothing is written on the way.
	bool Start(const std::string &uid = "ann") {
		// The old manager goes first, as a folder that is still open can't be opened a second
		// time.
		saves.reset();
		saves = std::make_unique<LocalDataManager>(clock, folder.Path());
		saves->SetEnabled(true);
		return saves->InitDB(uid, Key);
	}
	// The clock moves before the update, so the manager sees the time as passed. A write that
	// begins here may still be running when Frame returns.
	void Frame(double seconds) {
		clock.BeginFrame(seconds);
		saves->OnUpdate();
	}
	void Wait(double seconds) { // with a disk that is quicker than a frame
		// The small tolerance keeps rounding in the sum from adding a frame: Wait(0.9) is 18
		// frames of 0.05 seconds.
		for (double passed = 0; passed < seconds - 1e-6; passed += 0.05) {
			Frame(0.05);
			saves->AwaitWrite();
		}
	}
	// An evening that ends in order.
	void Play(const std::string &uid, int days) {
		// A failed ASSERT leaves only this helper, and the calling test goes on.
		ASSERT_TRUE(Start(uid));
		saves->Load<Owner>().Uid = uid;
		saves->Load<Diary>().Days = days;
		// Play("ann", 7) thus leaves Days 7 and Coins 70, the numbers that most tests of the copy
		// look for.
		saves->Load<Purse>().Coins = days * 10;
		// After this the copy holds the same values, and some tests delete the saves right away
		// and rely on it.
		saves->OnApplicationQuit();
	}
	// Puts a text into a row as it is, so the caller encrypts it with Secret where that is wanted.
	// The manager is closed for it and stays null, so a new one has to be made before saves is
	// used again.
	void Store(const std::string &subfolder, const std::string &table, int key, const std::string &text) {
		saves.reset();
		engine::Database database(folder.Path() / subfolder);
		engine::Database::Transaction transaction(database);
		transaction.Put(table, key, text);
		transaction.Commit();
	}
	// The copy is a single file, whereas Database opens a folder with a data.db in it. So the copy
	// is moved into a folder under that name, changed there and moved back.
	void StoreInCopy(const std::string &uid, const std::string &table, const std::string &text) {
		const std::filesystem::path copy = folder.Path() / (uid + ".copy"), aside = folder.Path() / "aside";
		std::filesystem::create_directory(aside);
		std::filesystem::rename(copy, aside / "data.db");
		Store("aside", table, 0, text);
		std::filesystem::rename(aside / "data.db", copy);
	}
	// Until it is killed, and tells of all that was written.
	[[noreturn]] void PlayFrames(int listener) {
		// Tells the parent of a count only once its record is saved. _exit ends the child at once,
		// without the cleanup of the test program, and the parent sees that it wasn't killed.
		saves->onSaved.Add([listener](const std::string &record, const std::string &text) {
			const int coins = record == "Items_DB" ? Json::parse(text).at("Coins").get<int>() : 0;
			if (coins > 0 && write(listener, &coins, sizeof coins) != sizeof coins)
				_exit(1);
		});
		Diary &diary = saves->Load<Diary>();
		// Each pass moves the clock by two seconds, more than the one second of rest after which a
		// change is written.
		for (Purse &purse = saves->Load<Purse>();; Frame(2)) {
			purse.Coins += 1;
			// Days is one more than Coins after every pass. The parent checks this to find out
			// whether both records were saved together.
			diary.Days = purse.Coins + 1;
		}
	}
	// Gives the form in which a row holds its text: encrypted first, then as Base64.
	static std::string Secret(const std::string &text) { return engine::ToBase64(engine::EncryptAesEcb(text, Key)); }
};

}

TEST_F(LocalDataTest, TheStoredFormKeepsItsOrderHoweverItCameAbout) {
	ASSERT_TRUE(Start());
	Diary &diary = saves->Load<Diary>();
	// The motto is set, turned into text and cleared again, and no trace of it may stay in the
	// stored form.
	diary.Motto = "soon";
	diary.GetJSONString();
	diary.Motto = std::nullopt;
	// Key 9 goes in before key 2, and the text must keep this order instead of sorting the keys.
	diary.Notes.Edit([](auto &notes) { notes = {{9, {"late", Mood::Cross}}, {2, {"early"}}}; });
	const std::string stored =
		R"({"Cover":null,"Name":"Story_DB","CompatibleVer":-1,"Days":1,"Notes":{"9":{"Text":"late",)"
		R"("Tone":{"value__":1}},"2":{"Text":"early","Tone":{"value__":0}}},"Ver":0})";
	EXPECT_EQ(diary.GetJSONString(), stored);

	Wait(1.2);
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().GetJSONString(), stored);
	// Loading alone must not count as a change, or every start would write all records again.
	EXPECT_FALSE(saves->Load<Diary>().CheckNeedSave());
	ASSERT_TRUE(Start("bob"));
	EXPECT_TRUE(saves->Load<Diary>().Notes->empty());
}

TEST_F(LocalDataTest, ABurstIsWrittenOnceASecondAfterItsEnd) {
	ASSERT_TRUE(Start());
	int writes = 0;
	saves->onSaved.Add([&](const auto &, const auto &) { ++writes; });
	Diary &diary = saves->Load<Diary>();
	Wait(2);
	EXPECT_EQ(writes, 0) << "making a record is no change";
	for (int i = 0; i < 3; ++i) {
		// Days is 1 already, yet the assignment counts as a change. Each one comes 0.9 seconds
		// after the last, so the second of rest starts anew and nothing is written for 2.7
		// seconds.
		diary.Days = 1;
		Wait(0.9);
	}
	EXPECT_EQ(writes, 0);
	Wait(2);
	EXPECT_EQ(writes, 1);
}

TEST_F(LocalDataTest, ARecordThatNeverRestsIsWrittenWithTheOthers) {
	ASSERT_TRUE(Start());
	// The diary has rested for a second while the purse, last changed at 1.0 of the 1.5 seconds,
	// has not. Both must be written together, or a crash would leave a claim without its reward.
	saves->Load<Diary>().Days = 2; // "claimed"
	for (int i = 0; i < 3; ++i) {
		saves->Load<Purse>().Coins = 100; // the reward
		Wait(0.5);
	}
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 2);
	EXPECT_EQ(saves->Load<Purse>().Coins, 100);
}

TEST_F(LocalDataTest, WhatNeverRestsIsWrittenAfterFiveSeconds) {
	ASSERT_TRUE(Start());
	// The changes go on for 20 seconds without a second of rest. With a write at least every five
	// seconds the last one comes no earlier than second 15, when Coins is 30 or more.
	for (int coins = 1; coins <= 40; ++coins) {
		saves->Load<Purse>().Coins = coins;
		Wait(0.5);
	}
	ASSERT_TRUE(Start());
	EXPECT_GE(saves->Load<Purse>().Coins, 30);
}

TEST_F(LocalDataTest, WhatIsPendingIsWrittenBeforeABattleAndAtQuitButNotDuringABattle) {
	ASSERT_TRUE(Start());
	saves->Load<Diary>().Days = 2;
	// Disabling writes the 2 that is pending. The 3 comes afterwards and must stay unwritten, both
	// by the frames and at quit.
	saves->SetEnabled(false);
	saves->Load<Diary>().Days = 3;
	Wait(2);
	saves->OnApplicationQuit();
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 2);

	saves->Load<Diary>().Days = 4;
	saves->OnApplicationQuit();
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 4);
}

TEST_F(LocalDataTest, NoFrameWaitsForASlowDisk) {
	ASSERT_TRUE(Start());
	Diary &diary = saves->Load<Diary>();
	Purse &purse = saves->Load<Purse>();
	const SlowDisk slowDisk;
	// The count is that of the calling thread, so writing in another thread doesn't raise it.
	// Opening has raised it above zero, which proves that it counts at all.
	const int waits = SlowDisk::WaitsOfThisThread();
	ASSERT_GT(waits, 0) << "they were opened";
	diary.Days = 1;
	purse.Coins = 100;
	Frame(1.1); // begins to write
	diary.Days = 2;
	// The first write is still under way here. What has to be saved is the state of this moment,
	// Days 2 and Coins 100, and not the 3 and 300 that are set right after.
	saves->SetEnabled(false); // a battle
	diary.Days = 3;
	purse.Coins = 300;
	Frame(0.02);
	EXPECT_EQ(SlowDisk::WaitsOfThisThread(), waits);

	saves->AwaitWrite();
	Frame(0.02);
	EXPECT_EQ(SlowDisk::WaitsOfThisThread(), waits);
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 2) << "as it was when the battle began";
	EXPECT_EQ(saves->Load<Purse>().Coins, 100);
}

TEST_F(LocalDataTest, AWriteThatFailsIsTriedAgain) {
	ASSERT_TRUE(Start());
	Diary &diary = saves->Load<Diary>();
	Purse &purse = saves->Load<Purse>();
	diary.Days = 7;
	purse.Coins = 70;
	{
		const FullDisk fullDisk;
		// This is the first failure. The 3.3 seconds below bring three more, one for about each
		// second, which makes four.
		EXPECT_FALSE(saves->CheckSave());
		diary.Days = 8;
		Wait(3.3);
		EXPECT_EQ(saves->FailedWrites(), 4);
	}
	Wait(1.2);
	EXPECT_EQ(saves->FailedWrites(), 0);
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 8);
	// The purse wasn't touched after the failure, so this shows that a failed write leaves its
	// records pending.
	EXPECT_EQ(saves->Load<Purse>().Coins, 70);
}

TEST_F(LocalDataTest, OlderFormsAreMigratedOnceAndNewRecordsNever) {
	Store("ann", "Story_DB", 0, Secret(R"({"Days":2})"));
	// The second start must read the migrated row as it is. Migrating that text again would find
	// no Days in it and give -24.
	for (int start = 0; start < 2; ++start) {
		ASSERT_TRUE(Start());
		EXPECT_EQ(saves->Load<LaterDiary>().Hours, 48);
	}
	saves.reset();
	EXPECT_EQ(engine::Database(folder.Path() / "ann").ReadAll("Story_DB").size(), 2u) << "the older row stays";

	ASSERT_TRUE(Start("bob"));
	// Bob has no older row, so OnCompatible has nothing to work on and the 5 must come back
	// unchanged.
	saves->Load<LaterDiary>().Hours = 5;
	Wait(1.2);
	ASSERT_TRUE(Start("bob"));
	EXPECT_EQ(saves->Load<LaterDiary>().Hours, 5);
}

TEST_F(LocalDataTest, ARowThatCantBeReadIsSetAsideAndCostsNoLaterProgress) {
	int user = 0;
	// The three texts fail at different steps: the first is no Base64, the second decrypts to
	// broken JSON, and the third is valid JSON whose Notes don't fit the record.
	for (const std::string &bad : {std::string("no Base64!"), Secret("[1"), Secret(R"({"Days":9,"Notes":[3]})")}) {
		const std::string uid = "user" + std::to_string(++user);
		// Row 3 lies above the row 0 of a Diary, so the test would show if the bad row were still
		// preferred to what is saved later.
		Store(uid, "Story_DB", 3, bad);
		ASSERT_TRUE(Start(uid));
		EXPECT_EQ(saves->Load<Diary>().Days, 1);
		saves->Load<Diary>().Days = 5;
		Wait(1.2);
		ASSERT_TRUE(Start(uid));
		EXPECT_EQ(saves->Load<Diary>().Days, 5);
		saves.reset();
		// The bad text is kept unchanged in a table of its own, numbered from 0.
		EXPECT_EQ(engine::Database(folder.Path() / uid).Read("Story_DB_unreadable", 0), bad);
	}
}

TEST_F(LocalDataTest, WhatIsDamagedComesBackFromTheCopyAndIsKept) {
	Play("ann", 7);
	std::vector<std::string> restored;
	for (const std::string &bad : {std::string("no Base64!"), Secret("[1")}) {
		Store("ann", "Story_DB", 0, bad);
		saves = std::make_unique<LocalDataManager>(clock, folder.Path());
		// Restoring is told of during InitDB, so the listener has to be there before it. Start
		// would leave no room for that.
		saves->onRecordRestored.Add([&](const std::string &record) { restored.push_back(record); });
		ASSERT_TRUE(saves->InitDB("ann", Key));
		EXPECT_EQ(saves->Load<Diary>().Days, 7);
	}
	EXPECT_EQ(restored, std::vector<std::string>(2, "Story_DB"));
	saves.reset();
	EXPECT_EQ(engine::Database(folder.Path() / "ann").ReadAll("Story_DB_unreadable").size(), 2u);

	// Now the whole folder is gone, and every record has to come from the copy.
	std::filesystem::remove_all(folder.Path() / "ann");
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 7);
	EXPECT_EQ(saves->Load<Purse>().Coins, 70);
}

TEST_F(LocalDataTest, AFlippedBitInTheCopyCostsSoundSavesNothing) {
	Play("ann", 7);
	ASSERT_TRUE(Start());
	// 75 is newer than the 70 that Play left, so a purse wrongly taken from the copy would show.
	saves->Load<Purse>().Coins = 75;
	saves->CheckSave();

	const std::filesystem::path copy = folder.Path() / "ann.copy";
	const std::string sound = engine::ReadFile(copy).value(), record = "Items_DB";
	std::set<size_t> places; // what says of which kind a page is, and which record and version a row
	for (size_t page = PageBytes; page < sound.size(); page += PageBytes)
		places.insert(page);
	// For each place where the name stands, the 8 bytes before it, the name itself and the byte
	// after it are taken: 17 places for the 8 letters of Items_DB.
	for (size_t name = sound.find(record); name != sound.npos; name = sound.find(record, name + 1))
		for (size_t place = name - 8; place <= name + record.size(); ++place)
			places.insert(place);
	ASSERT_GT(places.size(), 2 * record.size()) << "it is named in a table and in its index";

	for (const size_t place : places)
		for (int bit = 0; bit < 8; ++bit) {
			// Every round starts from the sound bytes, so exactly one bit is wrong at a time.
			std::string flipped = sound;
			flipped[place] = static_cast<char>(flipped[place] ^ (1 << bit));
			// The stream is a temporary and closes at the end of this statement, so the file is
			// complete before the manager opens it.
			std::ofstream(copy) << flipped;
			saves = std::make_unique<LocalDataManager>(clock, folder.Path());
			std::string told;
			saves->onRecordLost.Add([&](const std::string &lost) { told += "lost " + lost; });
			saves->onRecordRestored.Add([&](const std::string &restored) { told += "restored " + restored; });
			ASSERT_TRUE(saves->InitDB("ann", Key));
			ASSERT_EQ(told, "") << "byte " << place << ", bit " << bit;
			ASSERT_EQ(saves->Load<Purse>().Coins, 75) << "byte " << place << ", bit " << bit;
		}
}

TEST_F(LocalDataTest, EvenADamagedCopyHasTheVersionThatTheSavesHaveLost) {
	// The 2025 characters of this JSON grow to 2032 by encryption and to 2712 as Base64. Two such
	// rows don't fit into one page of 4096 bytes, so one can be blanked without the other.
	const std::string padding = std::string(2000, 'x'), latest = Secret(R"({"Hours":50,"Padding":")" + padding + "\"}");
	Store("ann", "Story_DB", 0, Secret(R"({"Days":1,"Padding":")" + padding + "\"}")); // fills a page of its own
	Store("ann", "Story_DB", 2, latest);
	ASSERT_TRUE(Start());
	saves.reset();
	const auto damage = [](const std::filesystem::path &file, const auto &change) {
		std::string bytes = engine::ReadFile(file).value();
		change(bytes);
		std::ofstream(file) << bytes;
	};
	damage(folder.Path() / "ann.copy", [](std::string &bytes) { bytes[PageBytes] ^= 8; });
	damage(folder.Path() / "ann" / "data.db", [&](std::string &bytes) {
		// Dividing and multiplying rounds down to the start of the page: a find at 9000 gives
		// 8192. The saves keep the older row, which would migrate to 24 hours, so the 50 can only
		// come from the copy.
		bytes.replace(bytes.find(latest) / PageBytes * PageBytes, PageBytes, PageBytes, '\0');
	});
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<LaterDiary>().Hours, 50);
}

// Whose it is stands in one of its rows, and any of them may be damaged.
TEST_F(LocalDataTest, ADamagedCopyGivesWhatCanBeReadOfIt) {
	for (const char *damaged : {"Self_DB", "Story_DB"}) {
		Play("ann", 7);
		StoreInCopy("ann", damaged, "no Base64!");
		std::filesystem::remove_all(folder.Path() / "ann");
		saves = std::make_unique<LocalDataManager>(clock, folder.Path());
		std::vector<std::string> lost;
		saves->onRecordLost.Add([&](const std::string &record) { lost.push_back(record); });
		ASSERT_TRUE(saves->InitDB("ann", Key));
		EXPECT_EQ(saves->Load<Purse>().Coins, 70) << damaged;
		// Just the damaged record is reported. The purse comes back even when the record that
		// names the owner is the one that can't be read.
		EXPECT_EQ(lost, std::vector<std::string>{damaged});
	}
}

TEST_F(LocalDataTest, ACopyOfWhichNothingCountsIsKeptBesideTheNewOne) {
	Play("ann", 7);
	const std::filesystem::path copy = folder.Path() / "ann.copy";
	std::ofstream(copy) << "soot";
	ASSERT_TRUE(Start());
	EXPECT_EQ(engine::ReadFile(copy.string() + ".damaged"), "soot");
	saves.reset();
	std::filesystem::remove(copy);
	std::filesystem::create_directory(copy);
	ASSERT_TRUE(Start());
	// The name with ".damaged" is taken by the first one, so the next gets a number and neither is
	// overwritten.
	EXPECT_TRUE(std::filesystem::is_directory(copy.string() + ".damaged-2"));
	saves.reset();
	// The copy that was written in place of the damaged ones has to be good enough to restore
	// from.
	std::filesystem::remove_all(folder.Path() / "ann");
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Purse>().Coins, 70);

	ASSERT_TRUE(Start("bob"));
	ASSERT_TRUE(Start("bob"));
	EXPECT_FALSE(std::filesystem::exists(folder.Path() / "bob.copy.damaged")) << "it was empty, as his saves are";
}

// As after a flipped bit in a row's number.
TEST_F(LocalDataTest, AnotherRecordsTextIsDamage) {
	Play("ann", 7);
	// The text decrypts and parses, but its Name is that of another record. Taken as it is, it
	// would give a purse without Coins, so the 70 has to come from the copy.
	Store("ann", "Items_DB", 0, Secret(R"({"Name":"Story_DB","Days":7})"));
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Purse>().Coins, 70);

	// Bob has no copy, so the same damage is reported as lost here.
	Store("bob", "Items_DB", 0, Secret(R"({"Name":"Story_DB","Days":7})"));
	Store("bob", "Story_DB", 0, Secret(R"({"Name":5,"Days":7})"));
	saves = std::make_unique<LocalDataManager>(clock, folder.Path());
	std::vector<std::string> lost;
	saves->onRecordLost.Add([&](const std::string &record) { lost.push_back(record); });
	ASSERT_TRUE(saves->InitDB("bob", Key));
	saves->Load<Purse>();
	EXPECT_EQ(saves->Load<Diary>().Days, 7) << "an odd name isn't another record's";
	EXPECT_EQ(lost, std::vector<std::string>{"Items_DB"});
}

TEST_F(LocalDataTest, WhatLiesInThePlaceOfTheSavesIsSetAside) {
	const std::filesystem::path ann = folder.Path() / "ann";
	for (const bool isFolder : {true, false}) {
		Play("ann", 7);
		saves.reset();
		// The first round puts a folder where the database file belongs, the second a file where
		// the player's folder belongs.
		std::filesystem::remove_all(isFolder ? ann / "data.db" : ann);
		if (isFolder)
			std::filesystem::create_directory(ann / "data.db");
		else
			std::ofstream(ann) << "soot";
		EXPECT_FALSE(Start());
		EXPECT_FALSE(saves->AreMissing("ann")) << "that has its own notice";
		ASSERT_TRUE(saves->IsDamaged());
		// The same manager can open the saves once the obstacle is moved away, and fills them from
		// the copy.
		ASSERT_TRUE(saves->SetDamagedAside());
		ASSERT_TRUE(saves->InitDB("ann", Key));
		EXPECT_EQ(saves->Load<Purse>().Coins, 70);
	}
}

TEST_F(LocalDataTest, AUserIsKnownByHisCopy) {
	Play("ann", 7);
	saves.reset();
	std::filesystem::remove_all(folder.Path() / "ann");
	saves = std::make_unique<LocalDataManager>(clock, folder.Path());
	// Asked before InitDB, when the name of the copy is all that is left of her.
	EXPECT_EQ(saves->LatestUser(), "ann");
}

TEST_F(LocalDataTest, WhatComesFromTheCopyIsToldOfBeforeItIsWritten) {
	Play("ann", 7);
	Store("ann", "Story_DB", 0, "no Base64!");
	int told = 0;
	for (const bool isKilled : {true, false}) {
		saves = std::make_unique<LocalDataManager>(clock, folder.Path());
		saves->onRecordRestored.Add([&](const std::string &) {
			++told;
			// The exception stands for a kill while the player is being told. InitDB has to return
			// false, and as nothing is written yet, the next start tells him again.
			if (isKilled)
				throw std::runtime_error("killed");
		});
		EXPECT_EQ(saves->InitDB("ann", Key), !isKilled);
	}
	EXPECT_EQ(told, 2);
	EXPECT_EQ(saves->Load<Diary>().Days, 7);
}

// A game that is killed after the rescue finds a sound file, and nothing to tell of.
TEST_F(LocalDataTest, WhatADamagedPageHasCostIsToldOfAtOnce) {
	ASSERT_TRUE(Start());
	saves->Load<Purse>().Coins = 5;
	// As Base64 this text takes more than six pages, so a page near the end of the file belongs to
	// it.
	saves->Load<Diary>().Motto = std::string(20000, 'x');
	saves->OnApplicationQuit();
	const std::filesystem::path copy = folder.Path() / "ann.copy", file = folder.Path() / "ann" / "data.db";
	// Without a copy nothing can be restored, and the damage has to be reported as a loss.
	std::filesystem::remove(copy);
	std::string bytes = engine::ReadFile(file).value();
	bytes.replace(bytes.size() - 2 * PageBytes, PageBytes, PageBytes, '\0');
	engine::WriteFileAtomically(file, bytes);

	saves = std::make_unique<LocalDataManager>(clock, folder.Path());
	std::vector<std::string> lost;
	saves->onRecordLost.Add([&](const std::string &record) {
		lost.push_back(record);
		EXPECT_FALSE(std::filesystem::exists(copy)) << "it takes its time";
	});
	ASSERT_TRUE(saves->InitDB("ann", Key));
	EXPECT_EQ(lost, std::vector<std::string>{"Story_DB"});
	EXPECT_TRUE(saves->KeepCopy());
	// Keeping a copy afterwards must not report the same loss a second time.
	EXPECT_EQ(lost.size(), 1u);
	EXPECT_EQ(saves->Load<Purse>().Coins, 5);
}

TEST_F(LocalDataTest, ACopyFromBeforeAnUpdateIsMigrated) {
	Play("ann", 2);
	// Row 2 can't be read, so the hours have to come from the Days 2 of row 0: 2 * 24 = 48.
	Store("ann", "Story_DB", 2, "what the update wrote, damaged");
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<LaterDiary>().Hours, 48);
}

TEST_F(LocalDataTest, AFaultOfTheCodeIsNoDamage) {
	Play("ann", 7);
	// The text is sound JSON and only fails to fit Diary. It must bring neither its own 9 nor the
	// 7 of the copy, so the record starts anew with 1.
	Store("ann", "Story_DB", 0, Secret(R"({"Days":9,"Notes":[3]})"));
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 1);
}

TEST_F(LocalDataTest, ACopyMendsItsOwnPlayersSavesAlone) {
	Play("ann", 7);
	std::filesystem::copy(folder.Path() / "ann.copy", folder.Path() / "bob.copy");
	ASSERT_TRUE(Start("bob"));
	EXPECT_EQ(saves->Load<Diary>().Days, 1) << "the copy is Ann's";

	Play("cid", 9);
	std::filesystem::remove_all(folder.Path() / "ann");
	// Cid's saves now lie under Ann's name beside Ann's copy. The purse that is removed below must
	// not be filled from it, as the Uid in the saves is still Cid's.
	std::filesystem::rename(folder.Path() / "cid", folder.Path() / "ann");
	{
		engine::Database database(folder.Path() / "ann");
		engine::Database::Transaction transaction(database);
		transaction.Remove("Items_DB", 0);
		transaction.Commit();
	}
	ASSERT_TRUE(Start("ann"));
	EXPECT_EQ(saves->Load<Purse>().Coins, 0) << "the saves are Cid's";
	saves.reset();
	// The start with Cid's saves must not have replaced Ann's copy, which now restores her purse.
	std::filesystem::remove_all(folder.Path() / "ann");
	ASSERT_TRUE(Start("ann"));
	EXPECT_EQ(saves->Load<Purse>().Coins, 70) << "her copy is still there";
}

TEST_F(LocalDataTest, TheOlderLayoutGoesToTheFirstUserAlone) {
	// The rows of the older layout hold plain JSON, without Secret. They go to whoever starts
	// first.
	Store("Q7DBFILEV1", "Story_DB", 0, R"({"Days":12})");
	Store("ann.converting", "Story_DB", 1, "left by a crash");
	ASSERT_TRUE(Start());
	EXPECT_EQ(saves->Load<Diary>().Days, 12);
	ASSERT_TRUE(Start("bob"));
	EXPECT_EQ(saves->Load<Diary>().Days, 1);
}

TEST_F(LocalDataTest, OpeningFailsForOddUserIdsAndWhileAnotherGameRuns) {
	for (const char *uid : {"", "..", "a/b", "a\\b"})
		EXPECT_FALSE(Start(uid)) << uid;
	auto other = std::make_unique<engine::Database>(folder.Path() / "ann");
	EXPECT_FALSE(Start());
	other.reset();
	// A failed opening leaves the manager usable, so it can try again once the other has closed.
	EXPECT_TRUE(saves->InitDB("ann", Key));
}

TEST_F(LocalDataTest, AWipeLeavesNoSavesButTheDevicesOwnFiles) {
	ASSERT_TRUE(Start());
	saves->Load<Diary>().Days = 2;
	saves->CheckSave();
	std::ofstream(folder.Path() / "preferences.json") << "{}";
	// This change is still pending when the wipe comes. Neither the frames nor the quit below may
	// write it, as that would bring the folder back.
	saves->Load<Diary>().Days = 3;
	saves->CleanLocalData();
	EXPECT_NO_THROW(saves->Load<Purse>()); // the game runs on until its farewell is answered
	Wait(2);
	saves->OnApplicationQuit();
	EXPECT_FALSE(std::filesystem::exists(folder.Path() / "ann"));
	EXPECT_FALSE(std::filesystem::exists(folder.Path() / "ann.copy"));
	EXPECT_TRUE(std::filesystem::exists(folder.Path() / "preferences.json"));
}

TEST_F(LocalDataTest, RestoredRecordsLieUnderTheirVersions) {
	ASSERT_TRUE(Start());
	// The Ver 2 in the text puts it into row 2, so LaterDiary reads the 6 without migrating. The
	// broken text and the entry that is no text are passed over without stopping the rest.
	saves->SyncToDB({{"data", {{"Story_DB", R"({"Hours":6,"Ver":2})"}, {"Items_DB", R"({"Coins":)"}, {"Odd", 4}}}});
	EXPECT_EQ(saves->Load<LaterDiary>().Hours, 6);
	EXPECT_EQ(saves->Load<Purse>().Coins, 0);
}

TEST_F(LocalDataTest, ARestoreTakesThePlaceOfWhatIsStillPendingUnlessItFails) {
	const Json restored = {{"data", {{"Items_DB", R"({"Coins":5})"}}}};
	for (const auto &[isFailing, days] : {std::pair{true, 7}, {false, 8}}) {
		ASSERT_TRUE(Start());
		Purse &purse = saves->Load<Purse>();
		{
			const FullDisk fullDisk;
			purse.Coins = 70;
			saves->Load<Diary>().Days = days;
			EXPECT_FALSE(saves->CheckSave());
			// 70 is left from the failed write and 71 is newer still. A restore that works must
			// win over both with its 5, and one that fails must leave the 71 to be written.
			purse.Coins = 71;
			if (isFailing)
				EXPECT_ANY_THROW(saves->SyncToDB(restored));
		}
		if (!isFailing)
			saves->SyncToDB(restored);
		Wait(2.2);
		ASSERT_TRUE(Start());
		EXPECT_EQ(saves->Load<Purse>().Coins, isFailing ? 71 : 5);
		EXPECT_EQ(saves->Load<Diary>().Days, days) << "no part of the restore";
	}
}

TEST(AppVersions, OnlyMajorAndMinorCount) {
	// The parts are compared as numbers, so 1.10 is newer than 1.9, and a change in the third part
	// alone doesn't count.
	const std::tuple<const char *, const char *, bool> cases[] = {{"1.4.1", "1.5.0", true}, {"1.4.1", "1.4.7", false},
																  {"1.9", "1.10", true},	{"2.0", "1.9", false},
																  {"", "1.0", true},		{"1.4", "1", false}};
	for (const auto &[current, next, isNewer] : cases)
		EXPECT_EQ(LocalDataManager::IsNewVer(current, next), isNewer) << current << " to " << next;
}

// A process of its own opens the saves, writes two records as fast as it can, and tells of every pass that is done.
// Every tenth writes the copy as well, and then only that is left. Half of them leave the writing to the frames.
TEST_F(LocalDataTest, AThousandKillsLoseNothingThatWasAcknowledged) {
	std::minstd_rand random(7);
	int acknowledged = 0;
	for (int round = 0; round < 1000; ++round) {
		const bool isCopied = round % 10 == 9, isInFrames = round % 4 >= 2 && !isCopied;
		int ends[2];
		ASSERT_EQ(pipe(ends), 0);
		const pid_t saver = fork();
		ASSERT_GE(saver, 0);
		// Only the child enters this loop, as fork gives it 0. It leaves by _exit or by being
		// killed, so it never runs the parent's part.
		while (saver == 0) {
			if (!saves && !Start())
				_exit(1);
			if (isInFrames)
				PlayFrames(ends[1]);
			const int count = saves->Load<Purse>().Coins + 1;
			saves->Load<Owner>().Uid = "ann";
			saves->Load<Purse>().Coins = count;
			saves->Load<Diary>().Days = count + 1;
			// The count goes into the pipe only after the save, and after the copy where one is
			// made, so whatever the parent reads must be on the disk.
			if (!saves->CheckSave() || (isCopied && !saves->KeepCopy()) ||
				write(ends[1], &count, sizeof count) != sizeof count)
				_exit(1);
		}
		// As long as the parent held this end open, the reading loop below would never see the end
		// of the pipe.
		close(ends[1]);
		if (round % 2) { // every other kill falls among the saves, however slow the machine; the rest also into opening
			ASSERT_EQ(read(ends[0], &acknowledged, sizeof acknowledged), ssize_t{sizeof acknowledged});
		}
		usleep(static_cast<useconds_t>(random() % 4000));
		kill(saver, SIGKILL);
		int status = 0;
		// Waiting makes sure that the child is gone, and with it its hold on the folder, before
		// Start opens the same saves.
		waitpid(saver, &status, 0);
		ASSERT_TRUE(WIFSIGNALED(status)) << "the saver gave up in round " << round;
		// Reads on to the last count. If nothing was told, the value of an earlier round stays and
		// still holds, since the counts go on from round to round.
		while (read(ends[0], &acknowledged, sizeof acknowledged) > 0) {
		}
		close(ends[0]);

		if (isCopied)
			std::filesystem::remove_all(folder.Path() / "ann");
		ASSERT_TRUE(Start()) << "round " << round;
		// It may be more than was acknowledged, as the kill can fall between the save and the
		// message.
		ASSERT_GE(saves->Load<Purse>().Coins, acknowledged) << "round " << round;
		// This also holds for saves that were never written, with Days 1 and Coins 0.
		ASSERT_EQ(saves->Load<Diary>().Days, saves->Load<Purse>().Coins + 1) << "half a pass in round " << round;
		// The next fork must not hand an open manager to the child, which opens its own.
		saves.reset();
	}
}
