/*
 * Puts together the heroes for the other camp. The pool asks InitServerAI first, falls back on the
 * configured lineup when that is empty, and makes up to two halves from what remains.
 */
#include "battle/opponent/opponent_system.h"

#include "data/records/heroes/hero_system_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/attributes/attribute_component.h"
#include "player/data_manager.h"
#include "player/tools/random_tools.h"

using namespace Main;

namespace DOvid {

std::vector<HeroData> OpponentSystem::InitServerAI() const {
	return {};
}

std::vector<HeroData> OpponentSystem::InitLocalAI() const {
	std::vector<HeroData> heroes;
	// An id without a row in the hero table is skipped, so the lineup may come out shorter than
	// configured.
	for (const int id : GlobalInts(GameConfig::GlobalConfig::FirstEnemyLineup))
		if (JXLite::VadoZavu::TableMgr().GetTable<HeroCardCfg>().Find(id))
			heroes.emplace_back(id, 1);
	return heroes;
}

// Both halves are drawn from the same heroes.
std::vector<HeroData> OpponentSystem::InitFirstMatchHeroPool() const {
	std::vector<HeroData> known = InitServerAI(), pool;
	if (known.empty())
		known = InitLocalAI();
	// Must precede the draw, or hidden heroes would take places in a half.
	std::erase_if(known, [](const HeroData &hero) { return !hero.Config() || hero.Config()->IsShow != 1; });
	for (const size_t most : {PirateNum, SeaMonsterNum}) {
		std::vector<HeroData> half = known.size() > most ? CommonTools::UpSetList(known) : known;
		// The min keeps resize from adding blank heroes. With 3 known heroes each half takes all 3
		// and the pool holds 6, each hero twice; with 6 known, each half takes 4 and the pool
		// holds 8.
		half.resize(std::min(half.size(), most));
		for (HeroData &hero : half)
			pool.emplace_back(std::move(hero)).Lv = 1;
	}
	return pool;
}

void OpponentSystem::CloneAttribute(const AttributeComponent &from, AttributeComponent &to) {
	for (const auto &[id, value] : from.AttrSet())
		to.Add(id, value.CurValue());
}

}
