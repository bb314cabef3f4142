#pragma once

#include "player/profile/player_manager.h"
#include "ui/base_presenter.h"

namespace Main {

// The player's face, frame and name, and all the faces and frames that can be earned. A tab's new ones lose their
// marks when the player has looked at it and leaves.
class PlayerInfoPresenter : public JXLite::Window<> {
public:
	PlayerInfoPresenter() : Window("PlayerInfoWin", JXLite::UILayer::PopWin, JXLite::CacheTime::Max) {}

	void OnCreated() override;
	void OnOpened(const JXLite::Args &) override;
	void OnClosed() override;

private:
	using IconType = PlayerInfoDefine::PlayerIconType;

	// What one tab holds.
	struct Shelf {
		IconType type;
		std::string_view list, dot;
		size_t selected = 0;

		std::vector<const PlayerIconCfg *> Icons() const; // the unlocked ones first
		const PlayerIconCfg *Selected() const;
		bool IsInUse(const PlayerIconCfg &icon) const;
		void ClearMarks() const;
	};

	const Shelf &ShownShelf() const { return Controller("action/tab").Page() == 0 ? _avatars : _frames; }
	void RefreshView();
	void SetPlayerInfo();
	void ShowShelf(Shelf &shelf);
	void ShowSelected();

	void OnTab1Click();
	void OnTab2Click();
	void OnItemClick(Shelf &shelf, size_t index, int id);
	void OnActiveClick();
	engine::Task<> EditName();

	Shelf _avatars{IconType::Avatar, "list_avatar", "action/tab1_reddot"};
	Shelf _frames{IconType::Frame, "list_avatar_frame", "action/tab2_reddot"};
	bool _isClickTab2 = false; // since it was opened
};

}
