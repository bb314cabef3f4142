// What gives a hero its attributes outside a battle, source by source, and how the contributions add up.
#pragma once

#include <string>
#include <vector>

namespace DOvid {
class AttributeComponent;
struct KFValue;
}

namespace Main {
struct AttributeCfg;
struct HeroData;
}

namespace Main::PeripheryAttrTool {

using Entries = std::vector<DOvid::KFValue>;

// Of a table's [attribute, value at level 1, growth a level], for heroes and equipment alike.
int ValueAtLevel(const std::vector<int> &attribute, int lv);
// As the player reads it: "120", or "7.5%" for a share, which is counted in parts of 10000.
std::string ValueText(const AttributeCfg &attribute, int value);

Entries GetHeroLvAttr(const HeroData &heroData, int lv);
Entries GetEquipLvAttr();	 // of all that is worn, by its level
Entries GetEquipEntryAttr(); // and what it gives besides
Entries GetHeroTechAttr();

// Plain numbers first, which make the new base; then shares of that base. Other kinds count only in a battle.
void AddAttr2Component(DOvid::AttributeComponent &attributes, const Entries &entries);

// Asleep: the game calls none of these.
Entries GetSkillListAttr(const HeroData &heroData, const std::vector<int> &skillListIds); // battle items for this hero

}
