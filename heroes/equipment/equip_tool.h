// A piece of equipment or a material as a cell, and the filling of the part "EquipCell". What levels cost is in
// player/equipment/equip_costs.h.
#pragma once

#include <functional>
#include <string>

#include "data/records/heroes/equip_system_data.h"
#include "data/system_define.h"
#include "ui/pane.h"

namespace Main {

struct ItemsCfg;

struct EquipItemShow {
	SystemDefine::RewardType Type = SystemDefine::RewardType::Item;
	int Id = 0;
	std::string Uid;  // of an owned piece
	std::string Name; // the key of its text
	int Num = 0;
	std::string Icon;
	int Level = 0;
	int Quality = 0;
	Main::Part Part{};
	bool Reddot = false;
	bool IsDressed = false;
};

namespace EquipTool {

std::pair<int, int> GetAttributeAfterCalLv(const EquipCfg &cfg, int lv); // attribute, value

EquipItemShow EquipCfg2HeroItemShow(const EquipCfg &cfg);
EquipItemShow EquipData2EquipItemShow(const EquipData &piece);
EquipItemShow ItemsCfg2HeroItemShow(const ItemsCfg &cfg, int num);

void SetEquipLabel(JXLite::Pane cell, const EquipItemShow &show, std::function<void()> onClick = nullptr);
std::string GetPartIcon(Part part); // empty for what is no part

}
}
