#include "player/settings/setting_manager.h"

#include "account/support/feedback_window.h"
#include "data/player_system_unlock.h"
#include "data/records/local_data_manager.h"
#include "engine/app/engine.h"
#include "framework/discreet_log.h"
#include "framework/game.h"
#include "player/profile/player_manager.h"
#include "player/unlock/system_unlock_manager.h"
#include "services/platform/jxg_sdk.h"
#include "services/server/service_constant.h"

using namespace JXLite;

namespace Main {
namespace {

ShareState StateOfShare(const std::vector<int> &date, bool isRewardTaken) {
	return isRewardTaken ? ShareState::RewardTaken : date.empty() ? ShareState::NotShared : ShareState::RewardWaits;
}

void ForgetShare(Property<std::vector<int>> &date, Property<bool> &isRewardTaken) {
	if (date->empty())
		return;
	date = std::vector<int>();
	isRewardTaken = false;
}

}

void SettingManager::LoadDbSetting() {
	if (_settingData)
		return;
	_settingData = &VadoZavu::DBMgr().Load<SettingData>();
	SetLanguageType(static_cast<LanguageEnum>(*_settingData->LangueType));
	RefreshSound();
}

void SettingManager::SetIsFirst(int isFirst) {
	if (_settingData)
		_settingData->IsFirst = isFirst;
}

// The Chinese texts are simplified ones; where the traditional script is read, the game begins in English.
LanguageEnum SettingManager::GetSystemLanguage() {
	const auto &[language, country] = Game::Current().engine.desktop.locale;
	const bool isTraditional = country == "TW" || country == "HK" || country == "MO";
	return language == "zh" && !isTraditional ? LanguageEnum::Chinese : LanguageEnum::English;
}

bool SettingManager::SetLanguageType(LanguageEnum type) {
	const LanguageEnum before = _languageType;
	if (type == before) {
		LogRoutine("当前语言与设置语言一致，无需设置！");
	} else if (type != LanguageEnum::English && type != LanguageEnum::Chinese) {
		JXLiteLog::LogError("无语言类型为：", static_cast<int>(type), " 的语言配置！");
	} else {
		_languageType = type;
		if (_settingData)
			_settingData->LangueType = static_cast<int>(type);
	}
	JXGSDK::SetLanguage(GetLanguageEnum());
	return _languageType != before;
}

std::string SettingManager::GetLanguageEnum() const {
	return _languageType == LanguageEnum::Chinese ? "zh-Hant" : "en";
}

void SettingManager::SetBgmActive(bool state) {
	if (_settingData)
		_settingData->Bgm = state;
	RefreshSound();
}

void SettingManager::SetEftActive(bool state) {
	if (_settingData)
		_settingData->Eft = state;
	RefreshSound();
}

void SettingManager::RefreshSound() const {
	if (!_settingData)
		return;
	using engine::AudioLayer;
	engine::Audio &audio = Game::Current().engine.audio;
	audio.SetMuted(AudioLayer::Music, _settingData->Bgm == 0);
	for (const AudioLayer effects : {AudioLayer::Sound, AudioLayer::Skill, AudioLayer::Interface})
		audio.SetMuted(effects, _settingData->Eft == 0);
}

ShareState SettingManager::GetShareFacebookState() const {
	return _settingData ? StateOfShare(_settingData->FirstShareFacebookData, _settingData->IsGetShareFacebookReward)
						: ShareState::NotShared;
}

ShareState SettingManager::GetShareDiscardState() const {
	return _settingData ? StateOfShare(_settingData->FirstShareDiscardData, _settingData->IsGetShareDiscardReward)
						: ShareState::NotShared;
}

void SettingManager::DailyChange() {
	if (!_settingData)
		return;
	ForgetShare(_settingData->FirstShareFacebookData, _settingData->IsGetShareFacebookReward);
	ForgetShare(_settingData->FirstShareDiscardData, _settingData->IsGetShareDiscardReward);
	_settingData->OnPropertyChanged();
}

bool SettingManager::GetAnnouncmentBtnReddotState() const {
	return PlayerManager::Ins().CanReceiveAnnouncementReward();
}

bool SettingManager::GetVersionPreviewBtnReddotState() const {
	return PlayerManager::Ins().CanReceiveVersionPreviewReward();
}

// It leads to where gift codes are given out. Without a server none can be used.
bool SettingManager::GetCodeBtnReddotState() const {
	return !ServiceConstant::IsOffline() && !PlayerManager::Ins().PlayerData.IsCodeDiscardClick;
}

bool SettingManager::CheckSettingBtnState() const {
	if (!SystemUnlockManager::Ins().CheckSystemUnlock(SystemDefine::PlayerSystemUnlock::Setting))
		return false;
	return GetCodeBtnReddotState() || FeedbackPresenter::IsRewardOffered() || GetAnnouncmentBtnReddotState();
}

}
