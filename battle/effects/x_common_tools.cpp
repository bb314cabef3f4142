/*
 * Gathers stateless helpers for places, table lookups, attribute texts and leaps. The longest path
 * is the leap: DisplayMove turns away units that are near enough, DoMove bends a curve through
 * GetMiddlePoint, Get2Part cuts it at its peak, and MoveAlong runs one tween for each half. The
 * random helpers take their generator from the caller.
 */
#include "battle/effects/x_common_tools.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <numbers>

#include <glm/geometric.hpp>

#include "battle/entities/combat_entity.h"
#include "battle/systems/base_battle.h"
#include "data/player_system_unlock.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "engine/core/format_text.h"
#include "engine/world/camera.h"
#include "framework/utility/scene_tools.h"
#include "framework/va_dozavu.h"
#include "player/language/language_manager.h"
#include "player/unlock/system_unlock_manager.h"

using JXLite::VadoZavu;

namespace DOvid::XCommonTools {
namespace {

constexpr float HalfInnerWidth = 4;
constexpr float ID_HEIGHT = 3.5f; // of a leap, over its higher end
constexpr float NearEnough = 0.2f, RestAfterLeap = 0.2f;
constexpr int LeapPoints = 10;

Vec2 AnyDirection(engine::Random &random) {
	return Main::RotateDirection({1, 0}, random.Real(0, 2 * std::numbers::pi_v<float>));
}

// Each stretch between two points takes the same time, however long it is. With 5 points and a
// part of 0.6, along is 2.4, so the unit stands 0.4 of the way from point 2 to point 3. At part 1
// both indices are the last point, which is why the second is capped. The way needs at least one
// point.
engine::Tween MoveAlong(CombatEntity &unit, std::vector<Vec2> way, float seconds, float delay) {
	const auto move = [&unit, way = std::move(way)](float part) {
		const float along = part * static_cast<float>(way.size() - 1);
		const size_t from = static_cast<size_t>(along), to = std::min(from + 1, way.size() - 1);
		unit.EntityObj->SetWorldPosition(way[from] + (way[to] - way[from]) * (along - static_cast<float>(from)));
	};
	return unit.Battle.GetEngine().tweens.Run(unit, seconds, move, {.ease = engine::EaseType::Linear, .delay = delay});
}

}

bool CheckCombatAd() {
	return Main::SystemUnlockManager::Ins().CheckSystemUnlock(Main::SystemUnlockManager::Feature::Shop);
}

// Without a main camera the size is zero.
Vec2 ScreenWorldSize(engine::Engine &engine) {
	const engine::Camera *camera = engine.MainCamera();
	const engine::Rect seen = camera ? camera->Seen() : engine::Rect{};
	return {seen.w, seen.h};
}

// Only x is held, between -4 and 4; y passes unchanged.
Vec2 AmendPosInSreen(Vec2 position) {
	return {std::clamp(position.x, -HalfInnerWidth, HalfInnerWidth), position.y};
}

Vec2 GetRoundRandomPos(engine::Random &random, Vec2 position, float radius) {
	// The root spreads the points evenly over the area. Half the radius encloses a quarter of the
	// disc, and a draw of 0.25 gives just that half; without the root they would crowd at the
	// centre.
	const float distance = radius * std::sqrt(random.Real(0, 1));
	return position + AnyDirection(random) * distance;
}

// Adds two independent steps, so the distance lies between the difference and the sum of the
// radii: for 3 and 1, from 2 to 4.
Vec2 GetRoundRandomPos2(engine::Random &random, Vec2 position, float maxRadius, float minRadius) {
	const Vec2 far = AnyDirection(random) * maxRadius;
	return position + far + AnyDirection(random) * minRadius;
}

std::string Vector3IntToString(int x, int y, int z) {
	return fmt::format("{}_{}_{}", x, y, z);
}

// The pointers lead into the table's own rows, in table order. An unknown level gives an empty
// list.
std::vector<const Main::XWaveCfg *> GetLevelWaves(int levelId) {
	std::vector<const Main::XWaveCfg *> waves;
	if (const auto *level = VadoZavu::TableMgr().GetTableData<Main::XLevelCfg>(levelId))
		for (const Main::XWaveCfg &wave : VadoZavu::TableMgr().GetTable<Main::XWaveCfg>())
			if (wave.WaveID == level->WaveId)
				waves.push_back(&wave);
	return waves;
}

// Luck moves weight from the lowest quality to the three above it, and beyond a threshold more to the highest.
float GetWeight(float baseWeight, float lucky, std::span<const float, 5> luckyConst, int index) {
	// What the lowest quality loses the others gain, unless it stops at 0. With constants 1, 2, 3,
	// 10 and 0.5 and a luck of 14, beyond is 2: index 0 loses 84 + 2, and the others gain 14, 28
	// and 42 + 2.
	const float beyond = std::max(lucky - luckyConst[3], 0.0f) * luckyConst[4];
	switch (index) {
		case 0: return std::max(baseWeight - lucky * (luckyConst[0] + luckyConst[1] + luckyConst[2]) - beyond, 0.0f);
		case 1: return baseWeight + lucky * luckyConst[0];
		case 2: return baseWeight + lucky * luckyConst[1];
		case 3: return baseWeight + lucky * luckyConst[2] + beyond;
		default: return baseWeight;
	}
}

void AddSpecialDes(const Main::XEquipCfg &row, std::vector<std::string> &texts) {
	if (row.Special.empty())
		return;
	std::string text(Main::LanguageManager::Ins().GetString(fmt::format("XEquip_Special_{}", row.Special.back())));
	if (!text.empty())
		texts.push_back(std::move(text));
}

// If either type is 0 the value is a rate per 10000, so 1250 reads 12.5%. If both are 1 it is a
// plain number, and other products give an empty text. The sign is dropped here, for the overload
// below to add.
std::string GetAddAttrValue(int addType, int attrType, float value) {
	const int product = addType * attrType;
	if (product == 0)
		return engine::FormatText("{0:0.##}%", std::abs(value) / 100);
	return product == 1 ? engine::FormatText("{0:0.##}", std::abs(value)) : "";
}

std::string GetAddAttrValue(int addType, int attrType, float value, bool isAbsolute) {
	const char *sign = value < 0 ? "-" : "+";
	return fmt::format("[color={}]{}{}[/color]", value < 0 ? "#FF0000" : "#00FF00", isAbsolute ? "" : sign,
					   GetAddAttrValue(addType, attrType, value));
}

std::string GetUtcNowTimeStamp(const engine::Engine &engine) {
	const double now = engine.clock.WallNow();
	const auto seconds = static_cast<std::time_t>(now);
	std::tm local{};
	localtime_r(&seconds, &local);
	// The zone's offset is in seconds, so a zone eight hours ahead adds 28800000 milliseconds.
	return std::to_string(static_cast<int64_t>(now * 1000) + local.tm_gmtoff * 1000);
}

float DisplayMove(CombatEntity *unit, Vec2 targetPos, float part1Time, float part2Time) {
	if (!unit || glm::distance(unit->AnchorPosition(), targetPos) <= NearEnough)
		return 0;
	return DoMove(*unit, targetPos, part1Time, part2Time);
}

float DoMove(CombatEntity &unit, Vec2 targetPos, float part1Time, float part2Time) {
	const Vec2 start = unit.AnchorPosition();
	auto [up, down] =
		Get2Part(Main::GetCubicBeizerList(start, GetMiddlePoint(start, targetPos), targetPos, LeapPoints));
	// The second half begins at the peak, so that the unit doesn't jump between the tweens. This
	// must come before up is moved away.
	down.insert(down.begin(), up.back());
	// The curve starts at the anchor point, but the tween moves the node, so the way begins where
	// the node is.
	up.insert(up.begin(), unit.Position());
	MoveAlong(unit, std::move(up), part1Time, 0);
	MoveAlong(unit, std::move(down), part2Time, part1Time);
	return part1Time + part2Time + RestAfterLeap;
}

// From (0, 1) to (2, 3) this gives (2, 6.5), straight above the target.
Vec2 GetMiddlePoint(Vec2 start, Vec2 end) {
	return {end.x, std::max(start.y, end.y) + ID_HEIGHT};
}

std::array<std::vector<Vec2>, 2> Get2Part(std::span<const Vec2> points) {
	if (points.empty())
		return {};
	// Heights below zero count as 0, and the first of equals wins. Heights 0, 2, 3, 1 are cut into
	// 0, 2, 3 and 1; the first part always has a point, the second may be empty.
	const auto highest = std::ranges::max_element(points, {}, [](Vec2 point) { return std::max(point.y, 0.0f); });
	return {std::vector(points.begin(), highest + 1), std::vector(highest + 1, points.end())};
}

}
