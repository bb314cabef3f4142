/*
 * Gives each new piece its own Uid, so pieces of one Cid stay distinct, and looks up its table row
 * on every call.
 */
#include "data/records/heroes/equip_system_data.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/utility/id_factory.h"
#include "framework/va_dozavu.h"

namespace Main {

EquipData::EquipData(int cid, int lv) : Uid(JXLite::IdFactory::NewGuidStr()), Cid(cid), Lv(lv) {}

const EquipCfg *EquipData::Config() const {
	return JXLite::VadoZavu::TableMgr().GetTableData<EquipCfg>(Cid);
}

}
