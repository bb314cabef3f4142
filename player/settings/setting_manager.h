#pragma once

#include "framework/base_manager.h"
#include "player/language/language_manager.h"
#include "player/settings/setting_data.h"

#include <array>

namespace Main {

// A day's reward for telling others of the game. The numbers are the pages of the settings window.
enum class ShareState { NotShared = 1, RewardWaits = 2, RewardTaken = 3 };

// Holds the player's settings and puts them into effect: the language, and which sounds are heard. The texts follow a
// new language at the next scene. Before the record is loaded and after it is wiped, everything reads as off.
class SettingManager : public BaseManager<SettingManager> {
public:
	// The keys of the languages' own names, by LanguageEnum.
	static constexpr std::array<std::string_view, 2> Ids{"LANGUAGEWIN_ENGLISH", "LANGUAGEWIN_SIMPLIFIED_CHINESE"};

	SettingManager() : BaseManager(7) {}

	void Init() override { LoadDbSetting(); }
	void LoadDbSetting();
	void ClearData() { _settingData = nullptr; }
	SettingData *GetSettingData() const { return _settingData; }

	int IsFirst() const { return _settingData ? *_settingData->IsFirst : 0; }
	void SetIsFirst(int isFirst);

	static LanguageEnum GetSystemLanguage();
	bool SetLanguageType(LanguageEnum type); // true when the language has changed
	LanguageEnum GetLanguageType() const { return _languageType; }
	std::string GetLanguageEnum() const; // its code for the platform and the mail

	void SetBgmActive(bool state);
	void SetEftActive(bool state);
	bool GetBgmActive() const { return _settingData && _settingData->Bgm == 1; }
	bool GetEftActive() const { return _settingData && _settingData->Eft == 1; }
	void RefreshSound() const;

	ShareState GetShareFacebookState() const;
	ShareState GetShareDiscardState() const;
	void DailyChange();

	// Red dots: of three buttons in the settings, and of the city's button that opens them
	bool GetAnnouncmentBtnReddotState() const;
	bool GetVersionPreviewBtnReddotState() const;
	bool GetCodeBtnReddotState() const;
	bool CheckSettingBtnState() const;

private:
	SettingData *_settingData = nullptr; // the database's
	LanguageEnum _languageType = LanguageEnum::English;
};

}
