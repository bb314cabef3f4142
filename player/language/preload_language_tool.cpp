/*
 * Gives language and texts during start-up, before LanguageManager has its dictionaries, and
 * passes every question on to it once they are filled. Until then texts are searched in the table
 * itself.
 */
#include "player/language/preload_language_tool.h"

#include <ranges>

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/game.h"
#include "player/language/language_manager.h"
#include "player/settings/setting_manager.h"

namespace Main {

LanguageEnum PreloadLanguageTool::Language() {
	if (LanguageManager::Ins().InitComplete())
		return LanguageManager::Ins().Language();
	const int initLanguage = JXLite::Game::Current().config.InitLanguage;
	return initLanguage >= 0 ? static_cast<LanguageEnum>(initLanguage) : SettingManager::GetSystemLanguage();
}

// So few texts are needed this early that the table isn't worth an index.
std::string PreloadLanguageTool::GetString(std::string_view key) {
	const LanguageManager &manager = LanguageManager::Ins();
	if (manager.InitComplete())
		return manager.GetString(key);
	// Searched from the end so that the last row of a repeated key wins, as it does in
	// LanguageManager's index.
	for (const LanguageCfg &row : std::views::reverse(JXLite::VadoZavu::TableMgr().GetTable<LanguageCfg>()))
		if (row.Key == key)
			return Language() == LanguageEnum::Chinese ? row.Chinese : row.English;
	return manager.GetString(key); // marks it as missing
}

}
