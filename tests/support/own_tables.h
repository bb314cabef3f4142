#pragma once

#include <fmt/ranges.h>

#include "data/build_keys.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "tests/support/folders.h"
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

	// The packaged table with further rows, each written as `ID=1 SkillType=12 AttrDamage=17;1;10`. Once a table.
	void AddRows(const std::string &name, const std::vector<std::string> &added) {
		const std::string text = engine::ReadFile(folders::Content() / "tables" / (name + ".txt")).value();
		const std::vector<std::string_view> lines = engine::Split(text, '\n'), columns = engine::Split(lines[0], '^');
		std::vector<std::string> rows(lines.begin() + 2, lines.end());
		std::erase(rows, "");
		for (const std::string &row : added) {
			std::vector<std::string_view> cells(columns.size());
			for (const std::string_view cell : engine::Split(row, ' ')) {
				const auto column = std::ranges::find(columns, cell.substr(0, cell.find('=')));
				ASSERT_NE(column, columns.end()) << cell;
				cells[static_cast<size_t>(column - columns.begin())] = cell.substr(column->size() + 1);
			}
			rows.push_back(fmt::format("{}", fmt::join(cells, "^")));
		}
		UseTable(name, std::string(lines[0]), rows);
	}

	auto ErrorsWith(std::string_view text) const {
		return std::ranges::count_if(player.Errors(), [&](auto &line) { return line.find(text) != line.npos; });
	}
};
