/*
 * Works out the next technology of each track, checks its level and price, and turns the unlocked
 * ones into effects for heroes, walls and skills. UnlockTech only records an id; the three effect
 * properties stay as they were until UpdateAttr rebuilds them from both tracks.
 */
#include "data/records/heroes/technology_data.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"

namespace Main {
namespace {

using JXLite::VadoZavu;

// The last entry decides, so with 104 at the back the answer is 105 if the table has that row,
// else NoTech. An empty track begins at its row with Sequence 1.
int NextTech(const OrderedMap<int, bool> &unlocked, TechnologyData::Track track) {
	const auto &techs = VadoZavu::TableMgr().GetTable<TechnologyCfg>();
	if (!unlocked.empty()) {
		const int next = unlocked.back().first + 1;
		return techs.Find(next) ? next : TechnologyData::NoTech;
	}
	for (const TechnologyCfg &tech : techs)
		if (tech.Sequence == 1 && tech.Type == track)
			return tech.ID;
	return TechnologyData::NoTech;
}

}

void TechnologyData::UnlockTech(int id, int type) {
	if (type == Normal || type == Special)
		(type == Normal ? UnLockNormalTechs : UnLockSpecialTechs).Edit([&](auto &techs) { techs[id] = true; });
	else
		OnPropertyChanged();
}

void TechnologyData::UpdateAttr() {
	// Emptied first, because CalAttrByType only appends and a second run would otherwise count
	// each effect twice.
	HeroSizeValues = {};
	WallAttr = {};
	SkillListIds = {};
	for (const auto *track : {&UnLockNormalTechs, &UnLockSpecialTechs})
		for (const auto &[id, isUnlocked] : **track)
			if (const TechnologyCfg *tech = VadoZavu::TableMgr().GetTableData<TechnologyCfg>(id))
				CalAttrByType(*tech);
}

void TechnologyData::CalAttrByType(const TechnologyCfg &tech) {
	for (const std::vector<int> &effect : tech.ValueParam) {
		if (effect.empty())
			continue;
		using enum TechnologyDefine::ValueType;
		switch (TechnologyDefine::ValueType{tech.ValueType}) {
			case HeroAttributes:
				HeroSizeValues.Edit([&](auto &sizes) {
					// The first number picks the size and the rest is kept: {2, 7, 30} adds {7,
					// 30} to size 2.
					HeroSizeTechStruct &size = sizes[effect.front()];
					size.GridNumb = effect.front();
					size.AttrValues.emplace_back(effect.begin() + 1, effect.end());
				});
				break;
			case WallAttributes: WallAttr.Edit([&](auto &effects) { effects.push_back(effect); }); break;
			case Skill:
				SkillListIds.Edit([&](auto &skills) { skills.push_back(effect.front()); });
				return; // a technology teaches one skill
		}
	}
}

int TechnologyData::GetNormalReddotId() const {
	return NextTech(UnLockNormalTechs, Normal);
}

int TechnologyData::GetSpecialReddotId() const {
	return NextTech(UnLockSpecialTechs, Special);
}

bool TechnologyData::CheckCanUnlock(int id) {
	const TechnologyCfg *tech = VadoZavu::TableMgr().GetTable<TechnologyCfg>().Find(id);
	// Resource holds an item id and then the amount needed, so a shorter list counts as not
	// unlockable.
	if (!tech || tech->Resource.size() < 2)
		return false;
	return SimDataManager::Ins().GetResItemNum(tech->Resource[0]) >= tech->Resource[1] &&
		   PlayerManager::Ins().GetLv() >= tech->UnlockLevel;
}

}
