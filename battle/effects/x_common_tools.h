// Small calculations and texts that the battle's parts share.
#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "battle/battle_config.h"
#include "data/attr_type.h"

namespace engine {
class Engine;
class Random;
}

namespace Main {
struct XEquipCfg;
struct XWaveCfg;
}

namespace DOvid {

class CombatEntity;

namespace XCommonTools {

bool CheckCombatAd(); // whether the battle's windows may offer adverts

// Places
Vec2 ScreenWorldSize(engine::Engine &engine); // what the camera sees now
Vec2 AmendPosInSreen(Vec2 position);
std::string Vector3IntToString(int x, int y, int z);

// Tables
std::vector<const Main::XWaveCfg *> GetLevelWaves(int levelId);

// Texts
std::string GetAddAttrValue(int addType, int attrType, float value);
std::string GetAddAttrValue(int addType, int attrType, float value, bool isAbsolute); // red or green

// A leap in an arc: up in the first time, down in the second. Answers the seconds to wait for it.
float DoMove(CombatEntity &unit, Vec2 targetPos, float part1Time, float part2Time);
Vec2 GetMiddlePoint(Vec2 start, Vec2 end);
std::array<std::vector<Vec2>, 2> Get2Part(std::span<const Vec2> points); // up to the highest, and the rest

// Asleep: the game calls none of these.
Vec2 GetRoundRandomPos(engine::Random &random, Vec2 position, float radius); // anywhere on the disc
Vec2 GetRoundRandomPos2(engine::Random &random, Vec2 position, float maxRadius, float minRadius);
// A row that isn't three numbers gives an empty record, so that the others keep their places.
template <class Number> std::vector<KFValue> FormatKFValue(const std::vector<std::vector<Number>> &rows) {
	std::vector<KFValue> values(rows.size());
	for (size_t i = 0; i < rows.size(); ++i)
		if (const std::vector<Number> &row = rows[i]; row.size() == 3)
			values[i] = {AttrType{static_cast<int>(row[0])}, AttrParamFlag{static_cast<int>(row[1])},
						 static_cast<float>(row[2])};
	return values;
}
float GetWeight(float baseWeight, float lucky, std::span<const float, 5> luckyConst, int index);
void AddSpecialDes(const Main::XEquipCfg &row, std::vector<std::string> &texts);
std::string GetUtcNowTimeStamp(const engine::Engine &engine);							 // milliseconds of local time
float DisplayMove(CombatEntity *unit, Vec2 targetPos, float part1Time, float part2Time); // not if he is there

}

}
