/*
 * Reads the group with the given id from its own JSON file.
 */
#include "battle/spare/monster_group_tool.h"

#include "data/records/record_json.h"
#include "engine/core/files.h"
#include "engine/core/log.h"

namespace DOvid {

std::optional<MonsterGroup> MonsterGroupTool::Load(const std::filesystem::path &assets, int id) {
	const std::string name = fmt::format("Maps/MonsterGroups/{}.json", id);
	// A missing file, bad JSON and unfitting fields share one catch, so a caller has only the
	// empty result to check.
	try {
		MonsterGroup group;
		JXLite::FromJson(JXLite::Json::parse(engine::ReadFile(assets / name).value_or("")), group);
		return group;
	} catch (const std::exception &error) {
		engine::LogError("{} is missing or no group of monsters: {}", name, error.what());
		return {};
	}
}

}
