/*
 * Manages the saved heroes and the chosen camp. CreateHero keeps one hero for each cid and turns
 * repeats into cards, which UpgradeHero later spends. Reads return pointers into the saved map,
 * and changes to heroes go through Edit. The list functions leave out heroes without a table row,
 * whereas the lookups by uid and cid don't. Camp functions join the camp table with the saved
 * choice and the player's rank.
 */
#include "player/heroes/hero_system_manager.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/profile/player_manager.h"
#include "player/profile/rank_tool.h"

using namespace JXLite;

namespace Main {
namespace {

// Callers rely on this before at() and erase, which need a uid that exists.
bool CheckHeroOwned(const std::string &uid) {
	const bool isOwned = HeroSystemManager::HeroSystem().AllHeros->contains(uid);
	if (!isOwned)
		JXLiteLog::LogError("UID = ", uid, " 的英雄不存在！");
	return isOwned;
}

}

HeroSystemData &HeroSystemManager::HeroSystem() {
	return VadoZavu::DBMgr().Load<HeroSystemData>();
}

// Gaining and losing heroes

const HeroData &HeroSystemManager::CreateHero(int cid, bool isInit) {
	// A repeat adds a card and returns the hero already owned, at whatever level it has; no unlock
	// is announced. So the first copy makes the hero and the second gives CardNum its first
	// increase from here.
	if (const HeroData *owned = GetHeroByCid(cid)) {
		HeroSystem().AllHeros.Edit([&](auto &heroes) { ++heroes.at(owned->Uid).CardNum; });
		return *owned;
	}
	const HeroData hero(cid, 1);
	HeroSystem().AllHeros.Edit([&](auto &heroes) { heroes.try_emplace(hero.Uid, hero); });
	// Sent after the hero is stored, so that whoever handles the message can already find it.
	if (!isInit) {
		Struct::HeroUnLockEventMessage message;
		message.HeroCid = cid;
		VadoZavu::EventMgr().SendMessage(EventConfig::OnHeroUnlock, message);
	}
	// Looked up again, because the local hero ends with this function and the stored copy stays.
	return HeroSystem().AllHeros->at(hero.Uid);
}

void HeroSystemManager::UpgradeHero(const std::string &uid, int cardsSpent) {
	if (!CheckHeroOwned(uid))
		return;
	// Cards and level change in one edit, so neither is changed without the other. cardsSpent
	// isn't compared with CardNum here: the caller has to know that there are enough.
	HeroSystem().AllHeros.Edit([&](auto &heroes) {
		HeroData &hero = heroes.at(uid);
		hero.CardNum -= cardsSpent;
		hero.Upgrade();
	});
}

void HeroSystemManager::RemoveHero(const std::string &uid) {
	if (CheckHeroOwned(uid))
		HeroSystem().AllHeros.Edit([&](auto &heroes) { heroes.erase(heroes.find(uid)); });
}

// Finding them

const HeroData *HeroSystemManager::GetHero(const std::string &uid) const {
	const auto &heroes = *HeroSystem().AllHeros;
	const auto found = heroes.find(uid);
	return found == heroes.end() ? nullptr : &found->second;
}

// The map is keyed by uid, so this goes through the heroes one by one. CreateHero's rule of one
// hero for each cid makes the first match the only one for heroes added there.
const HeroData *HeroSystemManager::GetHeroByCid(int cid) const {
	for (const auto &[uid, hero] : *HeroSystem().AllHeros)
		if (hero.Cid == cid)
			return &hero;
	return nullptr;
}

std::vector<const HeroData *> HeroSystemManager::GetAllUnlockedHeros(bool excludeDressed) const {
	std::vector<const HeroData *> heroes;
	for (const auto &[uid, hero] : *HeroSystem().AllHeros)
		if (hero.Config() && !(excludeDressed && hero.IsDressed()))
			heroes.push_back(&hero);
	return heroes;
}

// The order is that of the saved map, not of the locations; callers who need locations in order
// sort them themselves.
std::vector<const HeroData *> HeroSystemManager::GetDressedHero() const {
	std::vector<const HeroData *> heroes = GetAllUnlockedHeros();
	std::erase_if(heroes, [](const HeroData *hero) { return !hero->IsDressed(); });
	return heroes;
}

std::vector<const HeroCfg *> HeroSystemManager::GetAllLockedHeros() const {
	std::vector<const HeroCfg *> locked;
	// Ownership is asked by cid, so a hero counts as unlocked at any level and in or out of the
	// lineup.
	for (const HeroCfg &row : VadoZavu::TableMgr().GetTable<HeroCfg>())
		if (!GetHeroByCid(row.ID))
			locked.push_back(&row);
	return locked;
}

bool HeroSystemManager::HasCanUpgradeHero() const {
	return std::ranges::any_of(GetAllUnlockedHeros(), [](auto *hero) { return HeroTool::CheckHeroCanUpgrade(*hero); });
}

// Camps

const CardTribeCfg *HeroSystemManager::GetCurrentCamp() {
	const auto &camps = VadoZavu::TableMgr().GetTable<CardTribeCfg>();
	// A CampId of 0 means that none has been chosen yet. The first camp without an unlock
	// condition is then chosen, so this getter can change the saved data. CampId is read again
	// below to pick up that choice.
	if (HeroSystem().CampId == 0) {
		const auto open =
			std::ranges::find_if(camps, [](const CardTribeCfg &camp) { return camp.TribeUnlock.empty(); });
		if (open != camps.end())
			SetCurrentCamp(open->ID);
	}
	return camps.Find(HeroSystem().CampId);
}

std::vector<std::pair<const CardTribeCfg *, ECampState>> HeroSystemManager::GetAllCamp() {
	// Fetched before the list is built, since this call may make the first choice, and the list
	// should show it.
	const CardTribeCfg *current = GetCurrentCamp();
	const ArenaRankCfg *rank = RankTool::GetMainRank(PlayerManager::Ins().PlayerData.CupNum);
	std::vector<std::pair<const CardTribeCfg *, ECampState>> camps;
	for (const CardTribeCfg &camp : VadoZavu::TableMgr().GetTable<CardTribeCfg>()) {
		// A missing rank counts as 0. A camp that asks for rank 4 is locked at rank 3 and open at
		// rank 4; one with fewer than two numbers in TribeUnlock is never locked.
		const bool isLocked = camp.TribeUnlock.size() >= 2 && camp.TribeUnlock[1] > (rank ? rank->ID : 0);
		// Comparing addresses works because both pointers lead to rows of the same table. The
		// chosen camp shows as Select even if its rank condition isn't met.
		camps.emplace_back(&camp, &camp == current ? ECampState::Select
								  : isLocked	   ? ECampState::Lock
												   : ECampState::Normal);
	}
	return camps;
}

// Gives the cards in table order, and an empty list for a camp that has none.
std::vector<const CardCfg *> HeroSystemManager::GetCampCards(int campId) const {
	std::vector<const CardCfg *> cards;
	for (const CardCfg &card : VadoZavu::TableMgr().GetTable<CardCfg>())
		if (card.Camp == campId)
			cards.push_back(&card);
	return cards;
}

}
