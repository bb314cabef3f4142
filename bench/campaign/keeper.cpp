/*
 * Works out how strong a player is to be for a level, and brings a game to that strength. Train
 * changes the player's records before the battle, while Arm sets the attack of the hero who
 * already stands in it.
 */
#include "bench/campaign/keeper.h"

#include <cmath>

#include "battle/entities/hero/hero_entity.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "framework/va_dozavu.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"

using namespace Main;

namespace campaign {
namespace {

struct Milestone {
	int level;
	Keeper keeper;
};
// Has to rise by level, because At searches it by halves.
constexpr Milestone Pace[] = {{1, {1, 40, 0, 40}},		{3, {2, 60, 3, 54}},	  {4, {3, 64, 5, 80}},
							  {8, {6, 80, 11, 85}},		{12, {9, 131, 18, 100}},  {16, {11, 146, 23, 110}},
							  {20, {13, 186, 27, 119}}, {24, {14, 186, 31, 131}}, {28, {16, 235, 37, 146}},
							  {32, {17, 240, 41, 160}}};

constexpr int FirstBigTalent = 1001, SmallTalentsToABigOne = 15;

}

Keeper Keeper::At(int level) {
	const auto *next = std::ranges::lower_bound(Pace, level, {}, &Milestone::level);
	// Levels up to the first row, even zero or less, get that row; those past the last row get the
	// last.
	if (next == std::begin(Pace))
		return next->keeper;
	const Milestone &last = next[-1];
	if (next == std::end(Pace))
		return last.keeper;
	// Level 10 lies halfway between the rows for 8 and 12, so attack 80 and 131 give 105.5,
	// rounded to 106.
	const double way = static_cast<double>(level - last.level) / (next->level - last.level);
	const auto between = [&](int Keeper::*number) {
		return static_cast<int>(std::lround(std::lerp(last.keeper.*number, next->keeper.*number, way)));
	};
	return {between(&Keeper::heroLevel), between(&Keeper::attack), between(&Keeper::talents),
			between(&Keeper::arrival)};
}

void Keeper::Train() const {
	HeroSystemManager &heroes = HeroSystemManager::Ins();
	const HeroData *owned = heroes.GetHeroByCid(hero);
	const HeroData &fighter = owned ? *owned : heroes.CreateHero(hero, true);
	HeroRoleManager::Ins().EquipHero(fighter.Uid, 0);
	for (int level = fighter.Lv; level < heroLevel; ++level)
		heroes.UpgradeHero(fighter.Uid);

	TechnologyData &tree = JXLite::VadoZavu::DBMgr().Load<TechnologyData>();
	for (int id = 1; id <= talents; ++id)
		tree.UnlockTech(id, TechnologyData::Normal);
	// Whole fifteens only: 41 talents bring two big ones, 1001 and 1002.
	for (int big = 0; big < talents / SmallTalentsToABigOne; ++big)
		tree.UnlockTech(FirstBigTalent + big, TechnologyData::Special);
	tree.UpdateAttr();
}

void Keeper::Arm(DOvid::HeroEntity &fighter) const {
	fighter.AttrComponent.SetValue(DOvid::AttrType::BasicAtk, {.Override = static_cast<float>(attack)});
	fighter.AttrComponent.UpdateAllCur2BaseAttr(); // boosts are shares of the base
}

}
