// Steps that put the game where playing would take weeks to get.
#include "data/build_keys.h"
#include "data/records/local_data_manager.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "engine/storage/database.h"
#include "framework/va_dozavu.h"
#include "services/server/hot_fix_manager.h"
#include "tests/journeys/runner/player.h"

#include <algorithm>

#include <fmt/ranges.h>

namespace journeys {
namespace {

void ChangeRecord(Player &player, const engine::TextLine &line) {
	player.Game(); // which must be running
	JXLite::DataBlock *record = JXLite::VadoZavu::DBMgr().GetDataBlockByName(line.Word(1));
	if (!record)
		throw Surprise("the game has loaded no record " + line.Word(1));
	const JXLite::Json before = JXLite::Json::parse(record->GetJSONString());
	JXLite::Json changes = JXLite::Json::object();
	for (const auto &[name, value] : line.values) {
		if (!before.contains(name))
			throw Surprise(line.Word(1) + " has no " + name);
		changes[name] = before[name].is_string() ? JXLite::Json(value) : JXLite::Json::parse(value);
	}
	record->Read(changes);
	record->OnPropertyChanged();
}

// The changed table is left where a hot-fix would be.
void ChangeTable(Player &player, const engine::TextLine &line) {
	constexpr size_t headLines = 2; // the columns' names, and notes on them
	const auto &keys = GetBuildKeys();
	const std::string file = line.Word(1) + ".bytes";
	const auto packaged = engine::ReadFile(player.Engine().settings.assets / "TableEncryption" / file);
	if (!packaged)
		throw Surprise("there is no table " + line.Word(1));
	const std::string text = engine::DecryptAesCbc(*packaged, keys.qaData, keys.tableIv);
	const std::vector<std::string_view> lines = engine::Split(text, '\n');
	std::vector<std::string_view> columns = engine::Split(lines.at(0), '^');
	for (const auto &[column, value] : line.values)
		if (std::ranges::count(columns, column) == 0)
			columns.push_back(column);
	std::string changed;
	for (size_t row = 0; row < lines.size() && !lines[row].empty(); ++row) {
		std::vector<std::string_view> cells = row == 0 ? columns : engine::Split(lines[row], '^');
		cells.resize(columns.size());
		if (row >= headLines && (line.words.size() < 3 || std::ranges::count(cells, line.Word(2)) > 0))
			for (const auto &[column, value] : line.values)
				cells.at(static_cast<size_t>(std::ranges::find(columns, column) - columns.begin())) = value;
		changed += fmt::format("{}\n", fmt::join(cells, "^"));
	}
	engine::WriteFileAtomically(JXLite::HotFixManager::Folder() / file,
								engine::EncryptAesCbc(changed, keys.qaData, keys.tableIv));
}

}

void AddStateSteps(Steps &steps) {
	steps["record"] = ChangeRecord;
	steps["table"] = ChangeTable;
	auto otherGame = std::make_shared<std::optional<engine::Database>>();
	steps["saves"] = [otherGame](Player &player, const engine::TextLine &line) {
		if (line.Word(1) == "free")
			return otherGame->reset();
		const std::filesystem::path folder = player.Engine().settings.data / JXLite::VadoZavu::UID();
		player.Stop();
		if (line.Word(1) == "taken")
			otherGame->emplace(folder);
		else if (line.Word(1) == "of")
			std::filesystem::copy(folder.parent_path() / line.Word(2), folder,
								  std::filesystem::copy_options::recursive |
									  std::filesystem::copy_options::overwrite_existing);
		else
			throw Surprise("saves are taken, free, or of somebody");
	};
}

}
