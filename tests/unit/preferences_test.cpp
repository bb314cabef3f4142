#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/preferences.h"
#include "tests/support/temporary_folder.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Preferences, OutliveTheRunOnceSaved) {
	TemporaryFolder folder;
	{
		Preferences preferences(folder.Path());
		preferences.SetInt("volume", -2147483648);
		preferences.SetText("name", "Łucja \"\n");
		preferences.SetText("broken", "\xff");
		preferences.SetInt("gone", 1);
		preferences.Remove("gone");
		EXPECT_TRUE(preferences.Save());
		preferences.SetInt("volume", 7); // never saved
	}
	const Preferences preferences(folder.Path());
	EXPECT_EQ(preferences.GetInt("volume"), -2147483648);
	EXPECT_EQ(preferences.GetText("name"), "Łucja \"\n");
	EXPECT_FALSE(preferences.Has("gone"));
	EXPECT_EQ(preferences.GetInt("gone", 5), 5);
	EXPECT_EQ(preferences.GetInt("name", 5), 5) << "a text is no number";
	EXPECT_EQ(preferences.GetText("volume", "loud"), "loud") << "a number is no text";
}

TEST(Preferences, WriteOnlyChangesAndReportFailure) {
	TemporaryFolder folder;
	const auto file = folder.Path() / "preferences.json";
	Preferences preferences(folder.Path());
	EXPECT_TRUE(preferences.Save());
	EXPECT_FALSE(std::filesystem::exists(file));

	preferences.SetInt("volume", 3);
	std::filesystem::create_directories(file / "in the way");
	EXPECT_FALSE(preferences.Save());
	std::filesystem::remove_all(file);
	EXPECT_TRUE(preferences.Save());
	EXPECT_TRUE(std::filesystem::exists(file));

	std::filesystem::remove(file);
	preferences.SetInt("volume", 3);
	preferences.Remove("unknown");
	EXPECT_TRUE(preferences.Save());
	EXPECT_FALSE(std::filesystem::exists(file)) << "nothing had changed";
}

TEST(Preferences, WhatChangesWhileTheyAreWrittenIsWrittenLater) {
	TemporaryFolder folder;
	{
		Preferences preferences(folder.Path());
		for (int frame = 1; frame <= 1000; ++frame) {
			preferences.SetInt("frame", frame);
			preferences.SaveBeside();
		}
		EXPECT_TRUE(preferences.Save());
	}
	EXPECT_EQ(Preferences(folder.Path()).GetInt("frame"), 1000);
}

TEST(Preferences, ADamagedFileIsSetAside) {
	for (const std::string damaged : {"", "{\"volume\": 3", "[1]"}) {
		TemporaryFolder folder;
		const auto file = folder.Path() / "preferences.json";
		WriteFileAtomically(file, damaged);
		int warnings = 0;
		LogListener listener([&](LogLevel level, std::string_view) { warnings += level == LogLevel::Warning; });
		Preferences preferences(folder.Path());
		EXPECT_EQ(preferences.GetInt("volume", 9), 9);
		EXPECT_EQ(warnings, 1);
		EXPECT_EQ(ReadFile(file.string() + ".damaged"), damaged);
	}
}

TEST(Preferences, ForeignEntriesDoNotSpoilTheOthers) {
	TemporaryFolder folder;
	WriteFileAtomically(
		folder.Path() / "preferences.json",
		R"({"huge": 4294967296, "wrap": 18446744073709551615, "half": 0.5, "none": null, "volume": 3})");
	const Preferences preferences(folder.Path());
	for (const char *key : {"huge", "wrap", "half", "none"})
		EXPECT_FALSE(preferences.Has(key)) << key;
	EXPECT_EQ(preferences.GetInt("volume"), 3);
}
