// What the screens ask about heroes. Every answer comes from the tables and the saved heroes at that moment.
#pragma once

#include <vector>

namespace Main {

struct EquipLvCfg;
struct HeroCfg;
struct HeroData;
struct SkillCfg;

enum class EHeroChipType { Lock = 0, Exchange = 1, Lack = 2, Upgrade = 3 };

// A hero's spare cards, and how many the next level takes.
struct CardProgress {
	int owned = 0, needed = 1;

	bool IsFull() const { return owned >= needed; }
	bool operator==(const CardProgress &) const = default;
};

struct HpAndAtk {
	int hp = 0, atk = 0;
};

namespace HeroTool {

// Costs and cards
const EquipLvCfg *GetHeroCost(const HeroCfg &cfg, int level); // of the step from that level; none beyond the table
const EquipLvCfg *NextStep(const HeroData &hero);			  // none at the top
CardProgress GetHeroProgress(int cid);						  // 0 of 1 for a hero who isn't owned
std::pair<CardProgress, EHeroChipType> GetHeroChipProgressType(int cid);

// Strength
std::vector<std::pair<int, int>> GetAttributeAfterCalLv(const HeroCfg &cfg, int level); // attribute, value
HpAndAtk GetHpAndAtk(const HeroCfg &cfg, int level);									// the table's values alone
HpAndAtk GetHpAndAtk(const HeroData &hero);												// with equipment and talents
int GetCumulativeHeroLevel(int count);													// of the best so many

// The lineup
const HeroData *GetFighter(); // who stands on the lowest place; none in an empty lineup
bool CheckHasEmptyLocation(); // one fighter is enough, so only when nobody is in line

// Heroes ask for attention by the arrow on their card alone: no red dots, and no card counts as new.
inline bool CheckHeroCanUpgrade(const HeroData &) {
	return false;
}

// Asleep: the game calls none of these.
std::vector<const SkillCfg *> GetHeroSkillCfg(int battleItemId);
bool CheckHeroBtnState();
inline bool CheckIsNewCard(int /* item id */) {
	return false;
}

}
}
