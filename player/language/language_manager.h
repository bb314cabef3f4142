#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/core/format_text.h"
#include "framework/base_manager.h"

namespace Main {

enum class LanguageEnum { English = 0, Chinese = 1 };

// Turns the keys of the language tables into texts. The language changes at the start and when a scene is entered, so
// that no window is half in one and half in the other. A missing key shows itself, with a mark behind it.
class LanguageManager : public BaseManager<LanguageManager> {
public:
	LanguageManager() : BaseManager(8) {}

	std::string GetString(std::string_view key) const;
	std::string GetString(std::string_view key, LanguageEnum language) const;
	std::string GetStrings(const std::vector<std::string> &keys) const; // a line each
	std::string GetTaskString(std::string_view key) const;
	std::string GetGuideString(std::string_view key) const;
	std::string GetStoryString(std::string_view key) const;

	bool InitComplete() const { return !_dic.empty(); }
	LanguageEnum Language() const { return _languageType; }
	void SetLanguage(LanguageEnum language) { _languageType = language; }

	void Init() override;
	void EnterScene(JXLite::BaseScene *) override;

private:
	struct Texts {
		std::string_view english, chinese; // of the tables' rows, which stay
	};
	using Dictionary = std::unordered_map<std::string_view, Texts>;

	template <class Row> static Dictionary Index();
	static std::string Look(const Dictionary &dictionary, std::string_view key, LanguageEnum language);

	Dictionary _dic, _guideDic, _taskDic, _storyDic;
	LanguageEnum _languageType = LanguageEnum::English;
};

// The text of a key in the player's language, its places filled: `Tr("PROGRESSBAR_H_M", hours, minutes)`.
template <class... Values> std::string Tr(std::string_view key, const Values &...values) {
	return engine::FormatText(LanguageManager::Ins().GetString(key), values...);
}

}
