/*
 * Turns table rows and saved data into a flat list of entries, and adds such a list to a
 * component. The Get functions each read one source and change nothing, so their lists can be
 * joined in any order. AddAttr2Component then sorts the entries by flag, sums them for each
 * attribute and applies plain values before percentages. Rows too short to be read are skipped
 * without a message.
 */
#include "player/attributes/periphery_attr_tool.h"

#include "data/records/heroes/hero_system_data.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/attributes/attribute_component.h"
#include "player/equipment/equip_system_manager.h"
#include "player/tools/number_tools.h"

using DOvid::AttrParamFlag;
using DOvid::AttrType;
using DOvid::KFValue;
using JXLite::VadoZavu;

namespace Main::PeripheryAttrTool {
namespace {

KFValue Plain(int attribute, int value) {
	return {AttrType{attribute}, AttrParamFlag::Value, static_cast<float>(value)};
}

void AddGrown(Entries &entries, const std::vector<int> &attribute, int lv) {
	if (!attribute.empty())
		entries.push_back(Plain(attribute[0], ValueAtLevel(attribute, lv)));
}

// Rows of [attribute, flag, value].
void AddFlagged(Entries &entries, const std::vector<std::vector<int>> &rows) {
	for (const std::vector<int> &row : rows)
		if (row.size() >= 3)
			entries.push_back(KFValue::From(row[0], row[1], row[2]));
}

// Summed first, so that a range's end doesn't swallow a malus that a later bonus makes up for.
void AddSums(DOvid::AttributeComponent &attributes, const Entries &entries, AttrParamFlag flag) {
	// With a value of 50 and a range from 0, entries of -80 and +40 sum to -40 and leave 10. One
	// by one they would stop at 0 and end at 40.
	OrderedMap<AttrType, float> sums;
	for (const KFValue &entry : entries)
		if (entry.flag == flag)
			sums[entry.key] += entry.value;
	for (const auto &[id, sum] : sums)
		attributes.AddValue({id, flag, sum});
}

}

int ValueAtLevel(const std::vector<int> &attribute, int lv) {
	const auto at = [&](size_t place) -> int64_t { return place < attribute.size() ? attribute[place] : 0; };
	// Level 1 has no growth yet: {7, 100, 10} at level 5 gives 100 + 10 * 4 = 140. Missing places
	// count as 0, and the 64-bit sum is cut to the int range only at the end.
	return SaturateToInt(at(1) + at(2) * (lv - 1));
}

std::string ValueText(const AttributeCfg &attribute, int value) {
	// Flag 0 marks a share, so 750 reads "7.5%"; with another flag it reads "750".
	return attribute.Flag == 0 ? fmt::format("{:g}%", value / 100.0) : std::to_string(value);
}

// The level is the caller's and not the hero's own, so a level not yet reached can be worked out
// too.
Entries GetHeroLvAttr(const HeroData &heroData, int lv) {
	Entries entries;
	if (const HeroCfg *hero = heroData.Config())
		for (const std::vector<int> &attribute : hero->Attribute)
			AddGrown(entries, attribute, lv);
	return entries;
}

Entries GetEquipLvAttr() {
	Entries entries;
	// Config() needs no check here, because GetDressedEquip leaves out pieces without a table row.
	for (const EquipData *piece : EquipSystemManager::Ins().GetDressedEquip())
		AddGrown(entries, piece->Config()->Attribute, piece->Lv);
	return entries;
}

Entries GetEquipEntryAttr() {
	Entries entries;
	for (const EquipData *piece : EquipSystemManager::Ins().GetDressedEquip())
		AddFlagged(entries, piece->Config()->UnlockAttribute);
	return entries;
}

Entries GetSkillListAttr(const HeroData &heroData, const std::vector<int> &skillListIds) {
	constexpr int givesAttributes = 1; // SkillEffectType is [kind, -, hero]
	Entries entries;
	for (const int id : skillListIds) {
		const BattleItemsCfg *item = VadoZavu::TableMgr().GetTableData<BattleItemsCfg>(id);
		// The size is checked first, since places 0 and 2 are read below.
		if (!item || item->SkillEffectType.size() < 3)
			continue;
		if (item->SkillEffectType[0] == givesAttributes && item->SkillEffectType[2] == heroData.Cid)
			AddFlagged(entries, item->AttributePara);
	}
	return entries;
}

// Takes no hero: what the technologies give is the same for all of them.
Entries GetHeroTechAttr() {
	Entries entries;
	for (const auto &[size, techs] : *VadoZavu::DBMgr().Load<TechnologyData>().HeroSizeValues)
		for (const std::vector<int> &effect : techs.AttrValues)
			if (effect.size() >= 2)
				entries.push_back(Plain(effect[0], effect[1]));
	return entries;
}

void AddAttr2Component(DOvid::AttributeComponent &attributes, const Entries &entries) {
	AddSums(attributes, entries, AttrParamFlag::Value);
	// The shares must find the plain numbers in the base already. A start of 100 with 50 more and
	// a share of 10% gives 165; without this step the share would be of 100 and give 160.
	attributes.UpdateAllCur2BaseAttr();
	AddSums(attributes, entries, AttrParamFlag::Percent);
}

}
