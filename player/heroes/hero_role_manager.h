#pragma once

#include "data/records/heroes/hero_system_data.h"
#include "framework/base_manager.h"

#include <map>

namespace Main {

// The lineup: the heroes who go into battle, each at a location of their own. Every hero remembers where it stands, and
// the lineup is read from that. A player who owns no hero is given the starting ones here.
class HeroRoleManager : public BaseManager<HeroRoleManager> {
public:
	static constexpr int LocationCount = 6;

	HeroRoleManager() : BaseManager(25) {}

	void Init() override;

	// Whoever stood at the location leaves the lineup; a hero who stood elsewhere moves.
	bool EquipHero(const std::string &uid, int location);
	bool ExchangeHeroIndex(const std::string &heroUid1, const std::string &heroUid2); // both must be in the lineup
	bool UnloadHero(const std::string &uid);										  // the last one stays

	// In the order of the locations
	std::map<int, const HeroData *> GetAllHeroWithLocation() const;
	const HeroData *GetHeroDataWithCid(int cid) const;
	bool IsLineupEmpty() const; // no battle may begin then

	// Asleep: the game calls none of these.
	std::map<int, std::string> GetAllHeroUidWithLocation() const; // empty locations too, with an empty uid
	std::vector<int> GetHeroCidAndLvList() const;				  // cid, level, cid, level, ...

private:
	void RefreshHeroRoleData();
	void GiveStartingHeroes();
};

}
