/*
 * Gives a new hero its own Uid, reads its table row, and keeps its lineup place under the card
 * group that HeroSystemData holds at that moment, so a change of group changes the answer without
 * touching the hero.
 */
#include "data/records/heroes/hero_system_data.h"

#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/utility/id_factory.h"
#include "framework/va_dozavu.h"

namespace Main {
namespace {

int CurrentCardGroup() {
	return JXLite::VadoZavu::DBMgr().Load<HeroSystemData>().CardGroupId;
}

}

HeroData::HeroData(int cid, int lv) : Uid(JXLite::IdFactory::NewGuidStr()), Cid(cid), Lv(lv) {}

const HeroCfg *HeroData::Config() const {
	return JXLite::VadoZavu::TableMgr().GetTableData<HeroCfg>(Cid);
}

int HeroData::Quality() const {
	const HeroCfg *config = Config();
	return config ? config->Quality : 0;
}

int HeroData::GetDressedIndex() const {
	const auto found = CardDressedIndex.find(CurrentCardGroup());
	return found == CardDressedIndex.end() ? NotDressed : found->second;
}

void HeroData::SetDressedIndex(int index) {
	// Erasing keeps -1 out of the map; a group without an entry already reads as NotDressed.
	if (index == NotDressed)
		CardDressedIndex.erase(CurrentCardGroup());
	else
		CardDressedIndex[CurrentCardGroup()] = index;
}

}
