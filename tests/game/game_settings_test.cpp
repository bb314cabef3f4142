/*
 * Writes a settings file in several states and reads it back through GameSettings::Read. A good
 * file gives its values, and one that can't be read gives the defaults and logs a single error.
 */
#include "framework/game_settings.h"

#include <gtest/gtest.h>

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/cipher.h"
#include "framework/utility/player_prefs_help.h"
#include "tests/support/temporary_folder.h"

using namespace JXLite;

TEST(GameSettings, WhatCantBeReadLeavesTheUsualOnesAndOneError) {
	const TemporaryFolder folder;
	const std::filesystem::path file = folder.Path() / "gameSettings";
	int errors = 0;
	// Counts errors alone, as long as it lives; other log levels add 0.
	const engine::LogListener listener(
		[&](engine::LogLevel level, std::string_view) { errors += level == engine::LogLevel::Error; });

	const std::string good = R"({"TargetFPS": 30, "IsShowLog": true, "APIEnvironment": 0})";
	engine::WriteFileAtomically(file, PlayerPrefsHelp::Encrypt(good));
	const GameSettings read = GameSettings::Read(file);
	EXPECT_EQ(read.TargetFPS, 30);
	EXPECT_EQ(read.APIEnvironment, APIEnvironment::QA);
	EXPECT_TRUE(read.IsOpenGuide) << "what the text leaves out is as usual";
	EXPECT_EQ(errors, 0);

	// Fails at each stage in turn: not encrypted, encrypted with another key, not JSON, JSON but
	// no object, and a member of the wrong type.
	const std::string bad[] = {
		good,
		engine::ToBase64(engine::EncryptAesEcb(good, std::string(32, '7'))),
		PlayerPrefsHelp::Encrypt("TargetFPS = 30"),
		PlayerPrefsHelp::Encrypt("[30]"),
		PlayerPrefsHelp::Encrypt(R"({"TargetFPS": 30, "IsShowLog": "maybe"})"),
	};
	for (const std::string &text : bad) {
		errors = 0;
		engine::WriteFileAtomically(file, text);
		const GameSettings usual = GameSettings::Read(file);
		// The last text holds a readable 30, yet one bad member discards it all.
		EXPECT_EQ(usual.TargetFPS, 60);
		EXPECT_FALSE(usual.IsShowLog);
		EXPECT_EQ(errors, 1) << text;
	}
}
