#pragma once

#include "battle/battle_config.h"

namespace engine {
class Node;
class World;
}

namespace DOvid {

BOOST_DEFINE_ENUM_CLASS(EarlyWarningType, Rectange, Sprint, Circle, Ellipse, TrackLaser, StaticLaser)
BOOST_DEFINE_ENUM_CLASS(EarlyWarningPos, Caster, Target)

// What both families of telegraphs do with their nodes.
namespace WarningTools {

constexpr float PlacingTime = 0.05f; // seconds for which a telegraph goes along with whom it marks
constexpr Vec2 SprintOffset{0, 0.5f};

engine::Node &Parent(engine::World &world);					   // the root of all telegraphs
float FactorToWidth(const engine::Node &warning, float width); // by which its sprite must grow; 1 where none would do
void PlayOutOver(engine::Node &warning, float seconds);		   // its particles take just so long

}

}
