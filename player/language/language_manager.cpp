/*
 * Builds one dictionary for each language table at Init and answers every text from them. Each
 * entry holds both languages, so a change of language needs no new index, only another
 * _languageType. Lookups meet in Look, which picks the language and marks a missing key.
 */
#include "player/language/language_manager.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/game.h"
#include "framework/jxlite_log.h"
#include "player/settings/setting_manager.h"

namespace Main {
namespace {

constexpr std::string_view MissingMark = "多语言Error";

}

template <class Row> LanguageManager::Dictionary LanguageManager::Index() {
	Dictionary dictionary;
	// Keys and texts are views into the rows, so the tables must outlive the dictionaries. Of rows
	// with the same key, the last one wins.
	for (const Row &row : JXLite::VadoZavu::TableMgr().GetTable<Row>())
		dictionary[row.Key] = {row.English, row.Chinese};
	return dictionary;
}

void LanguageManager::Init() {
	const int initLanguage = JXLite::Game::Current().config.InitLanguage;
	// A negative value leaves the player's setting alone; otherwise the setting is overwritten
	// before it is read below.
	if (initLanguage >= 0)
		SettingManager::Ins().SetLanguageType(static_cast<LanguageEnum>(initLanguage));
	_languageType = SettingManager::Ins().GetLanguageType();
	_dic = Index<LanguageCfg>();
	_guideDic = Index<GuideLanguageCfg>();
	_taskDic = Index<TaskLanguageCfg>();
	_storyDic = Index<StoryLanguageCfg>();
}

void LanguageManager::EnterScene(JXLite::BaseScene *) {
	// Also replaces what SetLanguage put there, if the setting says otherwise.
	_languageType = SettingManager::Ins().GetLanguageType();
}

std::string LanguageManager::Look(const Dictionary &dictionary, std::string_view key, LanguageEnum language) {
	if (const auto found = dictionary.find(key); found != dictionary.end())
		return std::string(language == LanguageEnum::Chinese ? found->second.chinese : found->second.english);
	JXLite::JXLiteLog::LogError("Key = ", key, " 的多语言表中未找到对应配置。");
	return std::string(key) + std::string(MissingMark);
}

std::string LanguageManager::GetString(std::string_view key) const {
	// A missing key is marked without an error in the log, unlike in Look.
	return _dic.contains(key) ? Look(_dic, key, _languageType) : std::string(key) + std::string(MissingMark);
}

std::string LanguageManager::GetString(std::string_view key, LanguageEnum language) const {
	return Look(_dic, key, language);
}

std::string LanguageManager::GetStrings(const std::vector<std::string> &keys) const {
	std::string joined;
	for (const std::string &key : keys) {
		const bool isKnown = _dic.contains(key);
		joined += Look(_dic, key, _languageType);
		// A missing key is followed by a space instead of a break, and a known last key by
		// nothing. Addresses are compared, so a key that is listed twice isn't taken for the last.
		joined += !isKnown ? " " : &key != &keys.back() ? "<br>" : "";
	}
	const size_t first = joined.find_first_not_of(" \t\n"), last = joined.find_last_not_of(" \t\n");
	return first == joined.npos ? std::string() : joined.substr(first, last - first + 1);
}

std::string LanguageManager::GetTaskString(std::string_view key) const {
	return Look(_taskDic, key, _languageType);
}
std::string LanguageManager::GetGuideString(std::string_view key) const {
	return Look(_guideDic, key, _languageType);
}
std::string LanguageManager::GetStoryString(std::string_view key) const {
	return Look(_storyDic, key, _languageType);
}

}
