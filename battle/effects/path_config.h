// Where the battle's templates and icons lie.
#pragma once

#include <string>
#include <string_view>

#include "player/tools/effect_tools.h"

namespace DOvid::PathConfig {

using Main::CommonTools::BattleEffectPath;
using Main::CommonTools::BattlePrefabPath;

// The key is joined as it stands, with no separator or ending added, so an empty key gives the
// folder itself.
inline std::string GetBuiltGroupPath(std::string_view key) {
	return BattlePrefabPath("BulletGroup/").append(key);
}
inline std::string GetHeroModelPath(std::string_view model) {
	return BattlePrefabPath("Heros/").append(model);
}
inline std::string GetWeaponPath(std::string_view name) {
	return BattlePrefabPath("Weapons/").append(name);
}
inline std::string GetFootprintPath() {
	return BattlePrefabPath("Others/Foots");
}
inline std::string GetEventFlagPath() {
	return BattlePrefabPath("Others/EventFlag");
}

// Asleep: the game calls none of these.
inline std::string GetCicadaPupaPath() {
	return BattlePrefabPath("Monsters/Monster1009");
}
inline std::string GetSheepPath() {
	return BattlePrefabPath("ShapeShift/Sheep");
}
// This path is whole already and, unlike the prefab paths, gets no battle prefix.
inline std::string GetCombatAtlasPath() {
	return "Main/Texture/Atlas/Combat";
}
// Stars 2, 3 and 4 have colours of their own, and every other number, 0, 1 and 5 among them, falls
// to white. A star of 3 gives the path ending in Area_generic_purple.
inline std::string GetShadowPath(int star) {
	const char *color = star == 2 ? "blue" : star == 3 ? "purple" : star == 4 ? "orange" : "white";
	return BattleEffectPath("Shadow/Area_generic_").append(color);
}
inline std::string GetCommonIconPath(std::string_view name) {
	return std::string("ui://Common/").append(name);
}
inline std::string GetXCommonIconPath(std::string_view name) {
	return std::string("ui://XCommon/").append(name);
}

}
