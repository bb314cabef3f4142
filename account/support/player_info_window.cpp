#include "account/support/player_info_window.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "hub/city/city_presenter.h"
#include "player/language/language_manager.h"
#include "ui/common/change_name_window.h"
#include "ui/ui_manager.h"

#include <algorithm>

using namespace JXLite;

namespace Main {
namespace {

PlayerManager &Player() {
	return PlayerManager::Ins();
}

bool IsLocked(const PlayerIconCfg &icon) {
	return !Player().IsUnlockAvatar(icon.ID);
}

bool IsNew(const PlayerIconCfg *icon) {
	return Player().IsNewUnlockAvatar(icon->ID);
}

void ShowPortrait(Pane portrait, const PlayerIconCfg *avatar, const PlayerIconCfg *frame) {
	for (const auto &[image, icon] : {std::pair("avatar", avatar), std::pair("frame", frame)}) {
		portrait.SetVisible(image, icon != nullptr);
		if (icon)
			portrait.SetIcon(image, std::string(CommonDefine::PathDF::Common) + icon->Icon);
	}
}

}

// A tab's icons

std::vector<const PlayerIconCfg *> PlayerInfoPresenter::Shelf::Icons() const {
	std::vector<const PlayerIconCfg *> icons;
	for (const PlayerIconCfg &icon : VadoZavu::TableMgr().GetTable<PlayerIconCfg>())
		if (icon.Type == static_cast<int>(type))
			icons.push_back(&icon);
	std::ranges::sort(icons, {}, [](const PlayerIconCfg *icon) { return std::pair(IsLocked(*icon), icon->ID); });
	return icons;
}

const PlayerIconCfg *PlayerInfoPresenter::Shelf::Selected() const {
	const std::vector<const PlayerIconCfg *> icons = Icons();
	return selected < icons.size() ? icons[selected] : nullptr;
}

bool PlayerInfoPresenter::Shelf::IsInUse(const PlayerIconCfg &icon) const {
	return &icon == (type == IconType::Avatar ? Player().GetPlayerAvatar() : Player().GetPlayerAvatarFrame());
}

void PlayerInfoPresenter::Shelf::ClearMarks() const {
	for (const PlayerIconCfg *icon : Icons())
		if (IsNew(icon))
			Player().RemoveNewUnlockAvatar(icon->ID);
}

// The window

void PlayerInfoPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	OnClick("tab1", [this] { OnTab1Click(); });
	OnClick("tab2", [this] { OnTab2Click(); });
	OnClick("btn_active", [this] { OnActiveClick(); });
	OnClick("loader_edit", [this] { Start(EditName()); });
}

void PlayerInfoPresenter::OnOpened(const Args &) {
	_isClickTab2 = false;
	RefreshView();
}

void PlayerInfoPresenter::OnClosed() {
	_avatars.ClearMarks();
	if (_isClickTab2)
		_frames.ClearMarks();
	if (auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->SetPlayerInfo();
}

void PlayerInfoPresenter::RefreshView() {
	SetPlayerInfo();
	ShowShelf(_avatars);
	ShowShelf(_frames);
	ShowSelected();
}

void PlayerInfoPresenter::SetPlayerInfo() {
	ShowPortrait(Inside("pass/avatar"), Player().GetPlayerAvatar(), Player().GetPlayerAvatarFrame());
	SetText("text_name", Player().GetPlayerName());
	SetText("text_uid", "UID: " + VadoZavu::UID());
}

void PlayerInfoPresenter::ShowShelf(Shelf &shelf) {
	const std::vector<const PlayerIconCfg *> icons = shelf.Icons();
	SetPage(shelf.dot, std::ranges::any_of(icons, IsNew));
	FillList(shelf.list, icons.size(), [this, &shelf, icons](size_t index, Pane cell) {
		const PlayerIconCfg *icon = icons[index];
		const bool isFace = shelf.type == IconType::Avatar;
		ShowPortrait(cell.Inside("avatar"), isFace ? icon : nullptr, isFace ? nullptr : icon);
		cell.SetPage("active", shelf.IsInUse(*icon));
		cell.SetPage("locked", IsLocked(*icon));
		cell.SetPage("selected", index == shelf.selected);
		cell.SetPage("reddot", IsNew(icon));
		cell.Content().onClick.Set([this, &shelf, index, icon] { OnItemClick(shelf, index, icon->ID); });
	});
}

void PlayerInfoPresenter::ShowSelected() {
	const PlayerIconCfg *icon = ShownShelf().Selected();
	if (!icon)
		return;
	SetText("text_unlock", Tr(icon->LockText));
	SetText("text_active_state", Tr(IsLocked(*icon) ? "Common_Unlock" : "Commom_Using"));
	SetPage("action/show_button", !IsLocked(*icon) && !ShownShelf().IsInUse(*icon));
}

void PlayerInfoPresenter::OnTab1Click() {
	if (_isClickTab2)
		_frames.ClearMarks();
	RefreshView();
}

void PlayerInfoPresenter::OnTab2Click() {
	_isClickTab2 = true;
	_avatars.ClearMarks();
	RefreshView();
}

void PlayerInfoPresenter::OnItemClick(Shelf &shelf, size_t index, int id) {
	shelf.selected = index;
	Player().RemoveNewUnlockAvatar(id);
	RefreshView();
}

void PlayerInfoPresenter::OnActiveClick() {
	const PlayerIconCfg *icon = ShownShelf().Selected();
	if (!icon || IsLocked(*icon))
		return;
	PlayerDB &profile = Player().PlayerData;
	(ShownShelf().type == IconType::Avatar ? profile.AvatarID : profile.AvatarFrameID) = icon->ID;
	Transition("pass/avatar/bump").Play();
	RefreshView();
}

engine::Task<> PlayerInfoPresenter::EditName() {
	co_await VadoZavu::UIMgr().ShowWindowAsync<ChangeNamePresenter>();
	SetPlayerInfo();
}

}
