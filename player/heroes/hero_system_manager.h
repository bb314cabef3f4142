#pragma once

#include "data/records/heroes/hero_system_data.h"
#include "framework/base_manager.h"

namespace Main {

struct CardCfg;
struct CardTribeCfg;

enum class ECampState { Normal = 0, Select = 1, Lock = 2 };

// The heroes that the player owns, and the camp whose cards the card screens show. Heroes are handed out to be read,
// and stay where they are until one is removed; changing them is the managers' work, so that no change goes unsaved.
class HeroSystemManager : public BaseManager<HeroSystemManager> {
public:
	HeroSystemManager() : BaseManager(0) {}

	static HeroSystemData &HeroSystem();
	void Init() override { HeroSystem(); }

	// A hero who is owned already becomes a spare card. A new one is announced, unless it is among the first.
	const HeroData &CreateHero(int cid, bool isInit = false);
	void UpgradeHero(const std::string &uid, int cardsSpent = 0); // by one level; the caller has paid the rest

	const HeroData *GetHero(const std::string &uid) const;
	const HeroData *GetHeroByCid(int cid) const;

	// In the order in which they came, and without those that the hero table doesn't know
	std::vector<const HeroData *> GetAllUnlockedHeros(bool excludeDressed = false) const;
	std::vector<const HeroData *> GetDressedHero() const;
	std::vector<const HeroCfg *> GetAllLockedHeros() const;
	bool HasCanUpgradeHero() const;

	const CardTribeCfg *GetCurrentCamp(); // until one is chosen, the first that is open to all
	void SetCurrentCamp(int tribeId) { HeroSystem().CampId = tribeId; }
	std::vector<std::pair<const CardTribeCfg *, ECampState>> GetAllCamp();
	std::vector<const CardCfg *> GetCampCards(int campId) const;

	// Asleep: the game calls none of these.
	void RemoveHero(const std::string &uid);
};

}
