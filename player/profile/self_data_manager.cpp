/*
 * Keeps the player's own entry in the same form as a friend's, copied from the profile and the
 * lineup. It is a snapshot, so later changes show only after Refresh, or after UpdateDressHeros
 * for the heroes alone.
 */
#include "player/profile/self_data_manager.h"

#include "data/records/local_data_manager.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "framework/va_dozavu.h"
#include "player/heroes/hero_role_manager.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"

using JXLite::VadoZavu;

namespace Main {
namespace {

SelfData &Record() {
	return VadoZavu::DBMgr().Load<SelfData>();
}

template <class Row> int IdOf(const Row *row) {
	return row ? row->ID : 0;
}

}

const SelfData &SelfDataManager::GetSelfData() const {
	return Record();
}

void SelfDataManager::Refresh() {
	PlayerManager &player = PlayerManager::Ins();
	Record().Data.Edit([&](Friend &self) {
		self.Id = FriendId;
		self.Nickname = player.GetPlayerName();
		self.Avatar = IdOf(player.GetPlayerAvatar());
		self.AvatarFrame = IdOf(player.GetPlayerAvatarFrame());
		self.Cup = player.PlayerData.CupNum;
		// Uses the trophies copied just above, so the two fields agree.
		self.Rank = IdOf(RankTool::GetMainRank(self.Cup));
		self.Cp = player.GetHeroLvSum();
		self.V = VadoZavu::Settings().AppVer;
	});
	// Runs after the Edit above has ended, as it opens its own on the same data.
	UpdateDressHeros();
}

void SelfDataManager::UpdateDressHeros() {
	Record().Data.Edit([](Friend &self) {
		// Without this, each call would append the whole lineup again.
		self.DressHeros.clear();
		for (const auto &[location, hero] : HeroRoleManager::Ins().GetAllHeroWithLocation())
			self.DressHeros.push_back(*hero);
	});
}

}
