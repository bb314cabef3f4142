// What the steps and questions about battles share.
#pragma once

#include "battle/systems/main_battle.h"
#include "data/attr_type.h"
#include "tests/journeys/runner/player.h"

namespace DOvid {
class MonsterEntity;
}

namespace journeys {

void AwaitHub(Player &player);
void EnterBattle(Player &player, int level); // from the hub, by a tap on Combat
void StopWaves(Player &player);				 // and clears the field
DOvid::MonsterEntity &Spawn(Player &player, int id, int column, int rowsAboveHero);
void SetAttributes(DOvid::CombatEntity &fighter, const engine::TextLine &line); // as it names them: MaxHP=9999

// Each is a touch on the field, which the game sees in its next frame.
void Aim(Player &player, float degreesToTheLeft);
void AimAt(Player &player, engine::Vec2 place);
bool Collect(Player &player); // the first twin flame that waits; false without one

// These are surprised when there is none.
DOvid::MainBattle &BattleOf(Player &player);
DOvid::CombatEntity &FighterOf(Player &player, const std::string &who); // "hero", or a monster's row
DOvid::AttrType AttributeNamed(std::string_view name);

}
