#include "heroes/technology/tech_tree.h"

#include <algorithm>

#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/profile/player_manager.h"

using JXLite::VadoZavu;

namespace Main {
namespace {

TechnologyData &Record() {
	return VadoZavu::DBMgr().Load<TechnologyData>();
}

bool IsNormal(const TechnologyCfg &tech) {
	return tech.Type == TechnologyData::Normal;
}

}

TechTree::TechTree() {
	std::vector<const TechnologyCfg *> normals;
	for (const TechnologyCfg &tech : VadoZavu::TableMgr().GetTable<TechnologyCfg>())
		if (IsNormal(tech))
			normals.push_back(&tech);
		else
			_specials[tech.UnlockLevel] = &tech;
	std::ranges::stable_sort(normals, std::greater(), &TechnologyCfg::UnlockLevel);

	for (size_t first = 0; first < normals.size(); first += RowLength) {
		TechSet &row = _rows.emplace_back();
		row.TechItems.assign(normals.begin() + first, normals.begin() + std::min(first + RowLength, normals.size()));
		std::ranges::stable_sort(row.TechItems, {}, &TechnologyCfg::Sequence);
		row.Lv = row.TechItems.front()->UnlockLevel;
		row.Special = _specials.contains(row.Lv) ? _specials.at(row.Lv) : nullptr;
		_chain.insert(_chain.begin(), row.TechItems.begin(), row.TechItems.end());
	}
}

const TechnologyCfg *TechTree::Previous(const TechnologyCfg &tech) const {
	if (IsNormal(tech)) {
		const auto link = std::ranges::find(_chain, &tech);
		return link == _chain.begin() ? nullptr : *std::prev(link);
	}
	const auto own = _specials.lower_bound(tech.UnlockLevel);
	return own == _specials.begin() ? nullptr : std::prev(own)->second;
}

bool TechTree::IsUnlocked(const TechnologyCfg &tech) {
	return (IsNormal(tech) ? Record().UnLockNormalTechs : Record().UnLockSpecialTechs)->contains(tech.ID);
}

bool TechTree::IsReddot(const TechnologyCfg &tech) {
	const int next = IsNormal(tech) ? Record().GetNormalReddotId() : Record().GetSpecialReddotId();
	return tech.ID == next && TechnologyData::CheckCanUnlock(next);
}

void TechTree::Unlock(const TechnologyCfg &tech) {
	Record().UnlockTech(tech.ID, IsNormal(tech) ? TechnologyData::Normal : TechnologyData::Special);
	Record().UpdateAttr();
}

int TechTree::LastUnlockedLink() const {
	const auto last = std::find_if(_chain.rbegin(), _chain.rend(), [](auto *tech) { return IsUnlocked(*tech); });
	return static_cast<int>(_chain.rend() - last) - 1;
}

int TechTree::LastUnlockedSpecialRow() const {
	const auto last = std::ranges::find_if(_rows, [](auto &row) { return row.Special && IsUnlocked(*row.Special); });
	return static_cast<int>(_rows.end() - last) - 1;
}

int TechTree::RowsReached() const {
	const int level = PlayerManager::Ins().GetLv();
	return static_cast<int>(std::ranges::count_if(_rows, [level](const TechSet &row) { return row.Lv <= level; }));
}

}
