#include "account/settings/language_window.h"

#include "framework/scene/scene_manager.h"
#include "hub/main_scene.h"
#include "player/settings/setting_manager.h"

using namespace JXLite;

namespace Main {

void SetLanguagePresenter::OnCreated() {
	CloseOnceOpen({"btn_close"});
	OnClickOnceOpen("btn_submit", [this] { OnSubmit(); });
}

void SetLanguagePresenter::OnOpened(const Args &) {
	Select(SettingManager::Ins().GetLanguageType());
}

// Each language is named in its own words, for those who can't read the present one.
void SetLanguagePresenter::Select(LanguageEnum language) {
	_selected = language;
	FillList("list", SettingManager::Ids.size(), [this](int index, Pane row) {
		const auto offered = static_cast<LanguageEnum>(index);
		const std::string_view name = SettingManager::Ids[static_cast<size_t>(index)];
		row.SetText("title_lang", LanguageManager::Ins().GetString(name, offered));
		row.SetPage("btn_choose/status", offered == _selected);
		row.OnClick("btn_choose", [this, offered] {
			if (HasFinishedOpening())
				Select(offered);
		});
	});
}

void SetLanguagePresenter::OnSubmit() {
	if (SettingManager::Ins().SetLanguageType(_selected))
		VadoZavu::SceneMgr().LoadScene<MainScene>();
}

}
