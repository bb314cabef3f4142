#include "heroes/display/hero_tool.h"

#include <algorithm>
#include <numeric>

#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/attributes/attribute_component.h"
#include "player/attributes/periphery_attr_manager.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"

using DOvid::AttrType;
using JXLite::VadoZavu;

namespace Main::HeroTool {

// Costs and cards

const EquipLvCfg *GetHeroCost(const HeroCfg &cfg, int level) {
	const EquipLvCfg *cost = nullptr;
	for (const EquipLvCfg &row : VadoZavu::TableMgr().GetTable<EquipLvCfg>())
		if (row.UpID == cfg.UpID && row.Level == level)
			cost = &row;
	return cost;
}

const EquipLvCfg *NextStep(const HeroData &hero) {
	const HeroCfg &cfg = *hero.Config();
	return hero.Lv < cfg.HeroLv ? GetHeroCost(cfg, hero.Lv) : nullptr;
}

CardProgress GetHeroProgress(int cid) {
	const HeroData *hero = HeroSystemManager::Ins().GetHeroByCid(cid);
	if (!hero || !hero->Config())
		return {};
	if (const EquipLvCfg *cost = GetHeroCost(*hero->Config(), hero->Lv))
		return {hero->CardNum, cost->UpUseCard};
	// Where the table ends, the bar keeps the length of the last step.
	for (int level = hero->Lv - 1; level > 0; --level)
		if (const EquipLvCfg *cost = GetHeroCost(*hero->Config(), level))
			return {hero->CardNum, std::max(cost->UpUseCard, 1)};
	return {hero->CardNum, 1};
}

std::pair<CardProgress, EHeroChipType> GetHeroChipProgressType(int cid) {
	const CardProgress progress = GetHeroProgress(cid);
	if (!HeroSystemManager::Ins().GetHeroByCid(cid))
		return {progress, EHeroChipType::Lock};
	return {progress, progress.IsFull() ? EHeroChipType::Upgrade : EHeroChipType::Lack};
}

// Strength

std::vector<std::pair<int, int>> GetAttributeAfterCalLv(const HeroCfg &cfg, int level) {
	std::vector<std::pair<int, int>> values;
	for (const std::vector<int> &attribute : cfg.Attribute)
		if (!attribute.empty())
			values.emplace_back(attribute[0], PeripheryAttrTool::ValueAtLevel(attribute, level));
	return values;
}

HpAndAtk GetHpAndAtk(const HeroCfg &cfg, int level) {
	HpAndAtk result;
	for (const auto &[attribute, value] : GetAttributeAfterCalLv(cfg, level)) {
		if (AttrType{attribute} == AttrType::MaxHP)
			result.hp = value;
		else if (AttrType{attribute} == AttrType::BasicAtk)
			result.atk = value;
	}
	return result;
}

HpAndAtk GetHpAndAtk(const HeroData &hero) {
	PeripheryAttrManager::Ins().UpdateAttr(hero.Uid, hero.Lv);
	DOvid::AttributeComponent *sums = PeripheryAttrManager::Ins().GetAttrComponent(hero.Uid);
	return sums ? HpAndAtk{sums->GetValue(AttrType::MaxHP), sums->GetValue(AttrType::BasicAtk)} : HpAndAtk{};
}

int GetCumulativeHeroLevel(int count) {
	std::vector<int> levels;
	for (const HeroData *hero : HeroSystemManager::Ins().GetAllUnlockedHeros())
		levels.push_back(hero->Lv);
	std::ranges::sort(levels, std::greater());
	return std::accumulate(levels.begin(), levels.begin() + std::clamp<ptrdiff_t>(count, 0, std::ssize(levels)), 0);
}

std::vector<const SkillCfg *> GetHeroSkillCfg(int battleItemId) {
	std::vector<const SkillCfg *> skills;
	if (const auto *item = VadoZavu::TableMgr().GetTableData<BattleItemsCfg>(battleItemId))
		for (const std::vector<int> &level : item->SkillEffect)
			for (const int id : level)
				if (const SkillCfg *skill = VadoZavu::TableMgr().GetTable<SkillCfg>().Find(id))
					skills.push_back(skill);
	return skills;
}

// The lineup

const HeroData *GetFighter() {
	const auto lineup = HeroRoleManager::Ins().GetAllHeroWithLocation();
	return lineup.empty() ? nullptr : lineup.begin()->second;
}

bool CheckHasEmptyLocation() {
	return HeroRoleManager::Ins().IsLineupEmpty();
}

bool CheckHeroBtnState() {
	return HeroSystemManager::Ins().HasCanUpgradeHero();
}

}
