#include "data/build_keys.h"
#include "data/tables/all_tables.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "tests/support/temporary_folder.h"
#include "tools/pack_content/pack.h"

#include "engine/core/files.h"
#include "engine/storage/cipher.h"

#include <gtest/gtest.h>

#include <sys/stat.h>

namespace fs = std::filesystem;

TEST(PackContent, TheGameReadsWhatWasPackedLast) {
	const TemporaryFolder folder;
	const fs::path content = folder.Path() / "content", assets = folder.Path() / "assets";
	const auto write = [&](const char *path, std::string_view text) {
		ASSERT_TRUE(engine::WriteFileAtomically(content / path, text));
	};
	const auto expOfLevel2 = [&] {
		const BuildKeys &keys = GetBuildKeys();
		JXLite::TableManager tables(Main::AllTables(),
									{assets, {}, [&] { return std::string(keys.qaData); }, std::string(keys.tableIv)});
		return tables.GetTableData<Main::PlayerExpCfg>(2)->Exp;
	};

	write("settings.json", R"({"TargetFPS": 60})");
	write("tables/PlayerExp.txt", "ID^Exp\n\n2^100");
	write("pictures/names.txt", "");
	write("sounds/bell.ogg", "ding");
	write("sounds/README.md", "about bells");
	write("sounds/chime.score", "Bell C5");
	ASSERT_TRUE(PackContent(content, assets));
	EXPECT_EQ(expOfLevel2(), 100);
	EXPECT_EQ(
		engine::DecryptAesEcb(engine::FromBase64(*engine::ReadFile(assets / "gameSettings")), GetBuildKeys().settings),
		R"({"TargetFPS": 60})");
	EXPECT_EQ(engine::ReadFile(assets / "sounds/bell.ogg"), "ding");
	EXPECT_FALSE(fs::exists(assets / "sounds/README.md"));
	EXPECT_FALSE(fs::exists(assets / "sounds/chime.score"));

	ASSERT_TRUE(engine::WriteFileAtomically(assets / "sounds/bell.ogg", "dong")); // as long, and newer
	ASSERT_TRUE(PackContent(content, assets));
	EXPECT_EQ(engine::ReadFile(assets / "sounds/bell.ogg"), "ding") << "a damaged copy stays";

	write("tables/PlayerExp.txt", "ID^Exp\n\n2^many");
	fs::remove(content / "sounds/bell.ogg");
	EXPECT_FALSE(PackContent(content, assets));
	EXPECT_EQ(expOfLevel2(), 100);

	write("tables/PlayerExp.txt", "ID^Exp\n\n2^200");
	ASSERT_TRUE(PackContent(content, assets));
	EXPECT_EQ(expOfLevel2(), 200);
	EXPECT_FALSE(fs::exists(assets / "sounds/bell.ogg"));
}

TEST(PackContent, EveryUserOfTheMachineCanReadWhatWasPackedAlsoByAnEarlierBuild) {
	const TemporaryFolder folder;
	const fs::path content = folder.Path() / "content", assets = folder.Path() / "assets";
	for (const auto &[path, text] :
		 {std::pair{"settings.json", "{}"}, {"pictures/names.txt", ""}, {"sounds/a.ogg", "a"}})
		ASSERT_TRUE(engine::WriteFileAtomically(content / path, text));
	const mode_t before = ::umask(022);
	for (int build = 0; build < 2; ++build) {
		ASSERT_TRUE(PackContent(content, assets));
		for (const auto &entry : fs::recursive_directory_iterator(assets)) {
			if (!entry.is_regular_file())
				continue;
			EXPECT_EQ(entry.status().permissions(), fs::perms(0644)) << entry.path();
			fs::permissions(entry.path(), fs::perms(0600));
		}
	}
	::umask(before);
}
