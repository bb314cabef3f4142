/*
 * Arranges heroes in the lineup by writing a location into each saved hero. Init first clears up
 * double claims, then gives starting heroes to a player without any. Changes check everything
 * before they touch a hero, go through Place, and end with UpdateDressHeros so that the player's
 * own data follows. The reading functions rebuild the lineup from HeroSystemManager on each call.
 */
#include "player/heroes/hero_role_manager.h"

#include "framework/jxlite_log.h"
#include "player/data_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/profile/self_data_manager.h"

#include <set>

using JXLite::JXLiteLog;

namespace Main {
namespace {

const HeroData *FindOwnedHero(const std::string &uid) {
	const HeroData *hero = HeroSystemManager::Ins().GetHero(uid);
	if (!hero)
		JXLiteLog::LogError("传入UID= ", uid, " 的角色不存在!");
	return hero;
}

// Changes the saved hero itself, so pointers obtained earlier see the new location at once.
void Place(const HeroData &hero, int location) {
	HeroSystemManager::HeroSystem().AllHeros.Edit([&](auto &heroes) { heroes.at(hero.Uid).SetDressedIndex(location); });
}

}

void HeroRoleManager::Init() {
	RefreshHeroRoleData();
	// Heroes without a table row aren't counted here, so a player who has only such heroes gets
	// the starting ones as well.
	if (HeroSystemManager::Ins().GetAllUnlockedHeros().empty())
		GiveStartingHeroes();
}

// Of two saved heroes who claim one location, the one who came first keeps it.
void HeroRoleManager::RefreshHeroRoleData() {
	std::set<int> taken;
	// insert reports false in second when the location was taken by an earlier hero in the list.
	for (const HeroData *hero : HeroSystemManager::Ins().GetDressedHero())
		if (!taken.insert(hero->GetDressedIndex()).second) {
			JXLiteLog::LogError("存在同一位置上的角色，位置：", hero->GetDressedIndex());
			Place(*hero, HeroData::NotDressed);
		}
}

void HeroRoleManager::GiveStartingHeroes() {
	int location = 0;
	for (const int cid : GlobalInts(GameConfig::GlobalConfig::StartHero)) {
		// The true keeps CreateHero from announcing an unlock. Each listed hero is created, but
		// only the first LocationCount locations are filled; the others are owned and wait outside
		// the lineup.
		const HeroData &hero = HeroSystemManager::Ins().CreateHero(cid, true);
		if (location < LocationCount)
			EquipHero(hero.Uid, location++);
	}
}

// Changing the lineup

bool HeroRoleManager::EquipHero(const std::string &uid, int location) {
	if (location < 0) {
		JXLiteLog::LogError("穿戴角色位置错误! location = ", location);
		return false;
	}
	// Looked up before anyone is moved, so an unknown uid leaves the lineup as it was.
	const HeroData *hero = FindOwnedHero(uid);
	if (!hero)
		return false;
	// The loop runs over a list of pointers made beforehand, so placing heroes doesn't disturb it.
	// A hero who stands at this location already is taken out here and put back below.
	for (const HeroData *other : HeroSystemManager::Ins().GetDressedHero())
		if (other->GetDressedIndex() == location)
			Place(*other, HeroData::NotDressed);
	Place(*hero, location);
	SelfDataManager::Ins().UpdateDressHeros();
	return true;
}

bool HeroRoleManager::ExchangeHeroIndex(const std::string &heroUid1, const std::string &heroUid2) {
	const HeroData *first = FindOwnedHero(heroUid1), *second = FindOwnedHero(heroUid2);
	if (!first || !second || !first->IsDressed() || !second->IsDressed())
		return false;
	// Kept aside because the next line overwrites it in the hero that first points to. For heroes
	// at 0 and 3, both would otherwise end at 3.
	const int firstLocation = first->GetDressedIndex();
	Place(*first, second->GetDressedIndex());
	Place(*second, firstLocation);
	SelfDataManager::Ins().UpdateDressHeros();
	return true;
}

bool HeroRoleManager::UnloadHero(const std::string &uid) {
	const HeroData *hero = FindOwnedHero(uid);
	// The size is that of the lineup, so the last hero in it can't be taken out and a battle can
	// still begin.
	if (!hero || !hero->IsDressed() || HeroSystemManager::Ins().GetDressedHero().size() <= 1)
		return false;
	Place(*hero, HeroData::NotDressed);
	SelfDataManager::Ins().UpdateDressHeros();
	return true;
}

// Reading it

std::map<int, const HeroData *> HeroRoleManager::GetAllHeroWithLocation() const {
	std::map<int, const HeroData *> lineup;
	// emplace keeps the first hero of a location; the map's int key gives the order of the
	// locations.
	for (const HeroData *hero : HeroSystemManager::Ins().GetDressedHero())
		lineup.emplace(hero->GetDressedIndex(), hero);
	return lineup;
}

std::map<int, std::string> HeroRoleManager::GetAllHeroUidWithLocation() const {
	std::map<int, std::string> uids;
	// Each location gets an entry first, and the occupied ones are then overwritten. With heroes
	// at 0 and 2, the locations 1, 3, 4 and 5 stay empty.
	for (int location = 0; location < LocationCount; ++location)
		uids[location] = "";
	for (const auto &[location, hero] : GetAllHeroWithLocation())
		uids[location] = hero->Uid;
	return uids;
}

std::vector<int> HeroRoleManager::GetHeroCidAndLvList() const {
	std::vector<int> numbers;
	// Gaps leave no trace: cid 5 at level 3 in location 0 and cid 8 at level 1 in location 2 give
	// 5, 3, 8, 1.
	for (const auto &[location, hero] : GetAllHeroWithLocation())
		numbers.insert(numbers.end(), {hero->Cid, hero->Lv});
	return numbers;
}

// Searches the lineup only, so a hero who is owned but not placed gives nullptr.
const HeroData *HeroRoleManager::GetHeroDataWithCid(int cid) const {
	for (const auto &[location, hero] : GetAllHeroWithLocation())
		if (hero->Cid == cid)
			return hero;
	return nullptr;
}

bool HeroRoleManager::IsLineupEmpty() const {
	return HeroSystemManager::Ins().GetDressedHero().empty();
}

}
