// What the battle's windows have in common: the way to the battle, and how they stop it.
#pragma once

#include <string>
#include <vector>

#include "ui/base_presenter.h"

namespace Main {
struct XLevelCfg;
}

namespace DOvid {

class HeroEntity;
class MainBattle;
class PlayerEntity;
class SelectedSystem;

namespace BattleWindow {

// These throw outside a battle.
MainBattle &Battle();
const Main::XLevelCfg &Level();
HeroEntity &Hero();
PlayerEntity &Player();
SelectedSystem &Carried();

// For OnOpened and OnClosed. A battle that is decided or left stays as it is.
void HoldTime(JXLite::BasePersenter &window);
void ReleaseTime(JXLite::BasePersenter &window);
// The same for a window that changes what is carried: skills and HUD follow when it closes.
void BeginChoice(JXLite::BasePersenter &window);
void EndChoice(JXLite::BasePersenter &window);

void FlySilver(const engine::ui::Element &from); // to its counter; what it is worth is paid apart

std::string Describe(int battleItemId, int level, bool hasUp); // with the hero's numbers
std::string LevelText(int level);

// What the reports of all choices begin with.
struct Standing {
	std::string kind;
	int level, wave;
	std::vector<int> items; // id and level of the balls, then of the props
	int silver, fightLevel, health;
};
Standing GetStanding();

template <class Report> Report BeginReport() {
	Standing now = GetStanding();
	Report report;
	report.level_type = std::move(now.kind);
	report.chapter_id = now.level;
	report.level_wave = now.wave;
	report.battle_item_list = std::move(now.items);
	report.battle_silver = now.silver;
	report.fight_level = now.fightLevel;
	report.hero_hp = now.health;
	return report;
}

}

}
