#pragma once

#include "framework/base_manager.h"

#include <map>
#include <memory>

namespace DOvid {
class AttributeComponent;
}

namespace Main {

// A hero's attributes outside a battle: its own at some level, plus what equipment and talents give. The hero
// screens show them, and a battle starts from them. They are summed when asked for, and don't follow later changes.
class PeripheryAttrManager : public BaseManager<PeripheryAttrManager> {
public:
	PeripheryAttrManager();
	~PeripheryAttrManager() override;

	void UpdateAttr(const std::string &uid, int lv);
	DOvid::AttributeComponent *GetAttrComponent(const std::string &uid); // none before the hero's first UpdateAttr

private:
	std::map<std::string, std::unique_ptr<DOvid::AttributeComponent>> _attributeComponentDict;
};

}
