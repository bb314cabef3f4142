/*
 * Sums up a hero's attributes from four sources and keeps the result by uid. UpdateAttr does the
 * gathering and adding; GetAttrComponent only looks up, so it shows what the last successful
 * UpdateAttr left.
 */
#include "player/attributes/periphery_attr_manager.h"

#include "framework/jxlite_log.h"
#include "player/attributes/attribute_component.h"
#include "player/attributes/periphery_attr_tool.h"
#include "player/heroes/hero_system_manager.h"

namespace Main {

PeripheryAttrManager::PeripheryAttrManager() : BaseManager(13) {}

PeripheryAttrManager::~PeripheryAttrManager() = default;

void PeripheryAttrManager::UpdateAttr(const std::string &uid, int lv) {
	using namespace PeripheryAttrTool;
	const HeroData *hero = HeroSystemManager::Ins().GetHero(uid);
	if (!hero) {
		JXLite::JXLiteLog::Log("没有找到uid为", uid, "的英雄");
		return;
	}
	Entries entries;
	for (const Entries &source : {GetHeroLvAttr(*hero, lv), GetEquipLvAttr(), GetEquipEntryAttr(), GetHeroTechAttr()})
		entries.insert(entries.end(), source.begin(), source.end());

	auto &attributes = _attributeComponentDict[uid];
	if (!attributes)
		attributes = std::make_unique<DOvid::AttributeComponent>();
	// The same object is refilled, so a pointer handed out earlier stays valid and shows the new
	// numbers. It may still hold the previous call's sums, hence the reset before anything is
	// added.
	attributes->Reset();
	attributes->InitDefaultValue();
	AddAttr2Component(*attributes, entries);
	// The shares were added to the current values alone; this takes them into the base too.
	attributes->UpdateAllCur2BaseAttr();
}

DOvid::AttributeComponent *PeripheryAttrManager::GetAttrComponent(const std::string &uid) {
	const auto found = _attributeComponentDict.find(uid);
	return found == _attributeComponentDict.end() ? nullptr : found->second.get();
}

}
