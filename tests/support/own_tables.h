#pragma once

#include "data/build_keys.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "tests/support/game_test.h"

// For tests of rules, which shouldn't break when the content is balanced anew: the game starts with the test's own
// tables in place of the packaged ones.
class OwnTablesTest : public GameTest {
protected:
	void UseTable(const std::string &name, const std::string &columns, const std::vector<std::string> &rows) {
		std::string text = columns + "\n" + columns + "\n"; // the second line is for notes
		for (const std::string &row : rows)
			text += row + "\n";
		const std::string secret = engine::EncryptAesCbc(text, GetBuildKeys().qaData, GetBuildKeys().tableIv);
		ASSERT_TRUE(engine::WriteFileAtomically(folder.Path() / "hotfix" / (name + ".bytes"), secret));
	}

	auto ErrorsWith(std::string_view text) const {
		return std::ranges::count_if(player.Errors(), [&](auto &line) { return line.find(text) != line.npos; });
	}
};
