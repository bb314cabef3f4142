/*
 * Runs ContentCheck over small content folders written on the spot and compares its errors with
 * the expected ones. The fixture describes three tables of its own and fills in files they may
 * refer to; a test then adds a table or layout and checks the whole folder. Something that is
 * named but not there may be an error or only a count in MissingSoFar, depending on its kind. The
 * last test puts single rows through the game's real tables from Main::AllTables.
 */
#include "data/tables/all_tables.h"
#include "data/tables/content_check.h"
#include "data/tables/rules.h"
#include "tests/support/temporary_folder.h"

#include "engine/core/files.h"

#include <boost/describe/class.hpp>
#include <gtest/gtest.h>

#include <algorithm>
#include <array>

using namespace JXLite;

namespace {

struct PhraseCfg {
	int ID = 0;
	std::string Key, English;
};
// The described names are the columns that a table file may use; a member left out here would be
// refused as a column.
BOOST_DESCRIBE_STRUCT(PhraseCfg, (), (ID, Key, English))

struct ThingCfg {
	int ID = 0;
	std::string Name, Icon, Model, Sound;
	int Next = 0;
	std::vector<std::vector<int>> Costs; // thing, amount
	std::vector<int> Places;
};
BOOST_DESCRIBE_STRUCT(ThingCfg, (), (ID, Name, Icon, Model, Sound, Next, Costs, Places))

struct PlaceCfg {
	int ID = 0;
};
BOOST_DESCRIBE_STRUCT(PlaceCfg, (), (ID))

class ContentChecks : public testing::Test {
protected:
	ContentChecks() {
		Write("tables/Phrase.txt", "ID^Key^English\n\n1^rope^Rope\n2^lamp^Lamp");
		Write("pictures/things/icon-rope.png", "");
		Write("templates/things/rope.txt", "");
		Write("templates/old/things/a.txt", ""); // where the game doesn't look
		Write("sounds/creak.ogg", "");
	}

	void Write(const char *path, std::string_view text) { engine::WriteFileAtomically(content / path, text); }

	TemporaryFolder folder;
	// Members are set up in this order: content needs folder, and both must be ready before the
	// constructor's body writes files.
	const std::filesystem::path content = folder.Path() / "content";
	// Place has to hold a row 7, but that is asked only once Place.txt exists; tests without that
	// file see no such error.
	const std::vector<TableType> types{
		DescribeTable<PhraseCfg>(
			{IsUnique(&PhraseCfg::Key), IsFilled(&PhraseCfg::English), HasLayoutTexts(&PhraseCfg::Key)}),
		DescribeTable<ThingCfg>({Refers(&ThingCfg::Name, &PhraseCfg::Key), IsPicture(&ThingCfg::Icon),
								 IsTemplate(&ThingCfg::Model, "things/"), IsSound(&ThingCfg::Sound),
								 Refers<ThingCfg>(&ThingCfg::Next), Refers<ThingCfg>(&ThingCfg::Costs, First),
								 Refers<PlaceCfg>(&ThingCfg::Places)}),
		DescribeTable<PlaceCfg>({HasAll(&PlaceCfg::ID, std::array{7})}),
	};
};

}

TEST_F(ContentChecks, SoundContentPasses) {
	// Row 1 fills the references: Next is row 2, and of each cost only the first number, 1 or 2,
	// is looked up as a thing, not the amount 900. Row 2 shows that empty cells and a 0 in Next
	// refer to nothing. Place.txt isn't there, yet it isn't counted, since no row names a place.
	Write("tables/Thing.txt", "ID^Name^Icon^Model^Sound^Next^Costs^Places\n\n"
							  "1^rope^icon-rope^rope^creak^2^1;900|2;900^\n"
							  "2^^^^^0^^");
	const ContentCheck check(types, content);
	EXPECT_EQ(check.Errors(), std::vector<std::string>());
	EXPECT_EQ(check.MissingSoFar(), "");
}

TEST_F(ContentChecks, WhatIsNotMadeYetIsOnlyCounted) {
	// The 7 under Places makes the table Place count as wanted. Four templates are counted, but
	// only three are named before the dots.
	Write("tables/Thing.txt", "ID^Model^Places\n\n1^a^7\n2^b^\n3^c^\n4^d^");
	const ContentCheck check(types, content);
	EXPECT_EQ(check.Errors(), std::vector<std::string>());
	EXPECT_EQ(check.MissingSoFar(), "missing so far: 1 tables (Place), 4 templates (things/a, things/b, things/c, …)");
}

TEST_F(ContentChecks, LayoutsShowPicturesThatExist) {
	Write("pictures/names.txt", "rope2 icon-rope");
	Write("ui/Shop.ui", "component Main\n"
						"\timage picture=icon-rope\n"
						"\timage picture=ui://Common/rope2\n"
						"\tDot icon=ui://Shop/Dot\n"
						"\timage\n"
						"\t\ton state:open picture=icon-oar\n"
						"component Dot\n");
	EXPECT_EQ(ContentCheck(types, content).Errors(),
			  std::vector<std::string>{"content/ui/Shop.ui:6: there is no picture icon-oar"});
}

TEST_F(ContentChecks, LayoutsNameTextsThatExist) {
	Write("ui/Shop.ui", "component Main\n"
						"\ttext title \"@rope\"\n"
						"\ttext des \"@\"\n"
						"\tbutton buy \"@oar\"\n"
						"\t\ton state:sold text=@mast\n");
	EXPECT_EQ(ContentCheck(types, content).Errors(),
			  (std::vector<std::string>{"content/ui/Shop.ui:4: Phrase has no Key \"oar\"",
										"content/ui/Shop.ui:5: Phrase has no Key \"mast\""}));
}

TEST_F(ContentChecks, EveryFaultIsToldWithItsPlace) {
	struct Case {
		const char *file, *text, *error;
	};
	const Case cases[] = {
		{"Thing", "ID^Colour\n\n1^2", R"(Thing.txt:1: column "Colour": the table has no such column)"},
		{"Thing", "ID^Next^next\n\n1^1^1", R"(Thing.txt:1: column "next": the column is there twice)"},
		{"Thing", "Next^ID\n\n1^1", R"(Thing.txt:1: the first column must be ID)"},
		{"Thing", "ID^Next\n\n1^one", R"(Thing.txt:3: column "Next": "one" is no int)"},
		{"Thing", "ID^Costs\n\n1^1;2|", R"(Thing.txt:3: column "Costs": "1;2|" is no int[][])"},
		{"Thing", "ID^Name\n\n1^\"\nrope\"\n2^oar", R"(Thing.txt:5: column "Name": Phrase has no Key "oar")"},
		{"Thing", "ID^Next\n\n1^1\n1^1", R"(Thing.txt:4: column "ID": the key 1 was there before)"},
		{"Thing", "ID^Next\n\n1^1\n\n", R"(Thing.txt:4: 1 cells stand under 2 columns)"},
		{"Thing", "ID\n\n1\n\"2", R"(Thing.txt:4: a quote opens here or below and is never closed)"},
		{"Thing", "ID^Next\n\n1^2", R"(Thing.txt:3: column "Next": Thing has no row 2)"},
		{"Thing", "ID^Costs\n\n1^1;5|5;1", R"(Thing.txt:3: column "Costs": Thing has no row 5)"},
		{"Thing", "ID^Icon\n\n1^oar", R"(Thing.txt:3: column "Icon": there is no picture oar)"},
		{"Thing", "ID^Sound\n\n1^oar", R"(Thing.txt:3: column "Sound": there is no sound oar)"},
		{"Thing", "ID\r\n\r\n1", "Thing.txt: lines end in carriage returns; save it with plain line feeds"},
		{"Thing", "ID^Name\n\n1^\xE9", "Thing.txt: the file isn't all UTF-8"},
		{"Phrase", "ID^Key^English\n\n1^a^A\n2^a^A", R"(Phrase.txt:4: column "Key": "a" was there before)"},
		{"Phrase", "ID^Key^English\n\n1^a^", R"(Phrase.txt:3: column "English": is empty)"},
		{"Place", "ID\n\n1", R"(Place.txt:1: column "ID": Place has no ID "7")"},
		{"Thin", "ID\n\n1", "Thin.txt: the game has no table of this name"},
	};
	for (const auto &[file, text, error] : cases) {
		SCOPED_TRACE(text);
		const std::string path = fmt::format("tables/{}.txt", file);
		Write(path.c_str(), text);
		const std::vector<std::string> errors = ContentCheck(types, content).Errors();
		// Only this one error is counted, because others may stand beside it: a faulty Phrase.txt
		// stays for the cases after it.
		EXPECT_EQ(std::ranges::count(errors, fmt::format("content/tables/{}", error)), 1)
			<< fmt::format("{}", fmt::join(errors, "\n"));
		// A faulty table must not spoil the next case, but Thing needs Phrase.txt for its names.
		if (std::string(file) != "Phrase")
			std::filesystem::remove(content / path);
	}
}

TEST(GameTables, RowsThatCouldNotWorkAreRefused) {
	const struct {
		const char *table, *columns, *row, *error;
	} cases[] = {
		{"Task", "MissionType", "99",
		 R"(tables/Task.txt:3: column "MissionType": 99 is none of 3 Level, 4 LevelLayer)"},
		{"Task", "MissionType", "", "0 is none of 3 Level"},
		{"XBuff", "BuffType", "4", "4 is none of 1 Attr, 2 HostileAttr, 3 ShareDamage"},
		{"XBuff", "RemoveTime", "4", "4 is none of 1 LeavArea"},
		{"XBuff", "EffectParam", "2;1;5|2;1", "needs 3 numbers, and has 2"},
		{"XBuff", "EffectParam", "2;1;5", "it would never act"},
		{"XBuff", "EffectParam^HelpParam", "2;1;5|2;2;0^3;3;9", "effect 2 has no help row"},
		{"XBuff", "RemoveTime", "10", "needs one"},
		{"Skill", "BuffId^BuffCondition", "1;1^1", "every buff needs its conditions"},
		{"Skill", "HitEffect", "7", "Effect has no row 7"},
		{"Skill", "StartEffect", "spark", "is no id of an effect"},
		{"Skill", "SkillType^TypeParams", "22^1;7", "XBuff has no row 7"},
		{"Skill", "SkillType^TypeParams", "6^1;0;0|7;0;1", "XMonster has no row 7"},
		{"Skill", "SkillType^TypeParams", "103^1;1", "needs 3 numbers"},
		{"SkillCondition", "Type^Condition", "3^7", "7 is none of 0 None, 1 Dead"},
		{"SkillCondition", "Type^Condition", "2^7", "Attribute has no row 7"},
		{"Global", "Key^Num", "FirstEnemyMap^7", "XMap has no row 7"},
	};
	for (const auto &[table, columns, row, error] : cases) {
		const TemporaryFolder folder;
		const auto write = [&](std::string_view name, std::string_view text) {
			engine::WriteFileAtomically(folder.Path() / "tables" / fmt::format("{}.txt", name), text);
		};
		// Each of these tables gets a row 1, so that a reference to 7 fails for its row and not
		// for an absent table. The case's own table is written afterwards, since XBuff can be
		// both.
		for (const char *other : {"XBuff", "Effect", "XMonster", "Attribute", "XMap"})
			write(other, "ID\n\n1");
		// For Skill with the row 22^1;7 this gives ID^SkillType^TypeParams, an empty line and
		// 1^22^1;7.
		write(table, fmt::format("ID^{}\n\n1^{}", columns, row));
		const std::string errors =
			fmt::format("{}", fmt::join(ContentCheck(Main::AllTables(), folder.Path()).Errors(), "\n"));
		// The error is looked for as a part of the whole output, because such a sparse row may
		// raise others too.
		EXPECT_TRUE(errors.find(error) != errors.npos) << error << " isn't among\n" << errors;
	}
}
