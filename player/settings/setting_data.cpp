#include "player/settings/setting_data.h"

#include "player/settings/setting_manager.h"

namespace Main {

SettingData::SettingData() : DataBlock(DBNameConfig::LocalSetting) {
	LangueType = static_cast<int>(SettingManager::GetSystemLanguage());
}

}
