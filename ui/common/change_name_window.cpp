#include "ui/common/change_name_window.h"

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/ui_paths.h"
#include "engine/ui/text_input.h"
#include "hub/city/city_presenter.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "services/analytics/change_reasons.h"
#include "ui/common/pop_up_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::GameConfig::PlayerConfig::ChangeNameDiamond;
using Main::GameConfig::PlayerConfig::NameMaxLength;

namespace Main {
namespace {

bool IsFree() {
	return PlayerManager::Ins().PlayerData.ChangeNameTimes == 0;
}

bool Pay() {
	return PopUpTools::PayOrTell({GameConfig::Diamond, ChangeNameDiamond},
								 TAEvents::NewResChangeReason::ChangeNameConsume);
}

void RefreshName() {
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->SetPlayerInfo();
}

}

void ChangeNamePresenter::OnCreated() {
	CloseOn({"btn_close"});
	OnClick("btn_change", [this] { OnSubmitClick(NameInput().GetText()); });
	NameInput().SetMostLength(NameMaxLength);
	NameInput().onChanged.Set([this] { NameInputChanged(); });
	NameInputChanged();
}

void ChangeNamePresenter::OnOpened(const Args &) {
	if (const PlayerIconCfg *avatar = PlayerManager::Ins().GetPlayerAvatar())
		SetIcon("avatar", std::string(CommonDefine::PathDF::Common) + avatar->Icon);
	SetPage("btn_change/isFree", IsFree());
	SetTitle("btn_change", Tr(IsFree() ? "Common_Free" : "connect_us_5"));
	SetText("btn_change/text_num", std::to_string(ChangeNameDiamond));
}

engine::ui::TextInput &ChangeNamePresenter::NameInput() const {
	return Child<engine::ui::TextInput>("text_input");
}

void ChangeNamePresenter::NameInputChanged() {
	SetText("text_tips",
			fmt::format("[color=#FF0000]{}[/color]/{}{}", NameInput().Length(), NameMaxLength, Tr("ChangeName_02")));
}

void ChangeNamePresenter::OnSubmitClick(const std::string &text) {
	if (text.empty()) {
		Transition("refuse").Play();
		return SimTools::ShowStringTipHud("ChangeName_04");
	}
	if (!IsFree() && !Pay())
		return;
	PlayerDB &player = PlayerManager::Ins().PlayerData;
	player.ChangeNameTimes += 1;
	player.NickName = text;
	SimTools::ShowStringTipHud("ChangeName_05");
	Close();
	RefreshName();
}

}
