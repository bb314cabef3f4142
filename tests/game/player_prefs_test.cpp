/*
 * Saves a described struct to encrypted local storage and reads it back, then checks what failed
 * reads and writes leave behind and that ids do not repeat. The storage key "lamp" is also the
 * file's name in the test folder, so the same file can be opened with and without decryption.
 * Failures show as a default object or false, plus a last line in the log.
 */
#include "framework/utility/player_prefs_help.h"

#include <set>

#include <boost/describe/class.hpp>
#include <boost/describe/enum.hpp>

#include "engine/core/files.h"
#include "framework/utility/id_factory.h"
#include "tests/support/game_test.h"

using namespace JXLite;

BOOST_DEFINE_ENUM_CLASS(Wick, Short, Long)

struct Lamp {
	std::string Name;
	int Oil = 0;
	float Glow = 0;
	bool IsLit = false;
	Wick Kind = Wick::Short;
	std::vector<int> Nights;
	std::vector<Lamp> Neighbours;
};
BOOST_DESCRIBE_STRUCT(Lamp, (), (Name, Oil, Glow, IsLit, Kind, Nights, Neighbours))

class PlayerPrefsTest : public GameTest {};

TEST_F(PlayerPrefsTest, KeepsAnObjectInAFileThatNobodyCanRead) {
	// Outer spaces, markup characters, non-ASCII text, a negative number and a nested Lamp are
	// what a text format could trim, escape or flatten.
	Lamp lamp{"  <灯> & Co ", -7, 0.1f, true, Wick::Long, {1, 2, 3}, {Lamp{"next door", 1}}};
	ASSERT_TRUE(PlayerPrefsHelp::SaveLocalStorage(lamp, "lamp"));
	const Lamp read = PlayerPrefsHelp::GetLocalStorage<Lamp>("lamp");
	EXPECT_EQ(read.Name, lamp.Name);
	EXPECT_EQ(read.Oil, -7);
	EXPECT_EQ(read.Glow, 0.1f);
	EXPECT_TRUE(read.IsLit);
	EXPECT_EQ(read.Kind, Wick::Long);
	EXPECT_EQ(read.Nights, lamp.Nights);
	EXPECT_EQ(read.Neighbours.at(0).Name, "next door");

	const std::string text = PlayerPrefsHelp::LoadTextFile(folder.Path() / "lamp", true);
	EXPECT_NE(text.find("<Lamp>"), std::string::npos);
	EXPECT_NE(text.find("<int>3</int>"), std::string::npos);
	EXPECT_EQ(PlayerPrefsHelp::LoadTextFile(folder.Path() / "lamp", false).find("Lamp"), std::string::npos);
}

TEST_F(PlayerPrefsTest, WhatCantBeReadOrWrittenIsSaid) {
	const size_t lines = player.Log().size();
	EXPECT_EQ(PlayerPrefsHelp::GetLocalStorage<Lamp>("never").Oil, 0);
	EXPECT_EQ(player.Log().size(), lines) << "never saved is nothing to talk about";
	PlayerPrefsHelp::CreateTextFile(folder.Path() / "plain", "<Lamp><Oil>5</Oil></Lamp>", false);
	// Loading expects an encrypted file, so Oil stays at its default 0 instead of the 5 written in
	// plain text.
	EXPECT_EQ(PlayerPrefsHelp::GetLocalStorage<Lamp>("plain").Oil, 0);
	EXPECT_EQ(player.Log().back(), "没有本地数据");
	EXPECT_FALSE(PlayerPrefsHelp::SaveLocalStorage(Lamp(), "lamp", folder.Path() / "nowhere"));
	EXPECT_EQ(player.Log().back(), "无法存储本地");
	EXPECT_EQ(PlayerPrefsHelp::Encrypt("").size(), 24);
}

TEST(IdFactory, NeverGivesAnIdTwice) {
	std::set<int> ids;
	std::set<std::string> names;
	for (int i = 0; i < 1000; ++i) {
		ids.insert(IdFactory::NewGuid());
		names.insert(IdFactory::NewGuidStr());
	}
	EXPECT_EQ(ids.size(), 1000);
	EXPECT_EQ(names.size(), 1000);
	// The set is sorted, so a first id above zero holds for them all.
	EXPECT_GT(*ids.begin(), 0);
	EXPECT_EQ(names.begin()->size(), 36);
}
