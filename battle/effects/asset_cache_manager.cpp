/*
 * Readies what a battle needs ahead of time and remembers which templates exist. Init rehearses
 * the level, asks for the tables and looks up the drop item. Later look-ups pass through Look,
 * which keeps one state per location in _assetCache; GetAssets only compares that state, while
 * Instantiate also marks a missing template as told. TellMissingRow puts its own keys in the same
 * map. The PreLoadEffectAsset overloads end in the one for monster ids, which goes from monsters
 * to skills to effect ids and fills the effect pool.
 */
#include "battle/effects/asset_cache_manager.h"

#include <set>

#include "battle/effects/battle_rehearsal.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/path_config.h"
#include "battle/game_manager.h"
#include "battle/systems/main_battle.h"
#include "data/tables/battle_rows.h"
#include "data/tables/hero_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;
using JXLite::VadoZavu;
using namespace Main;

namespace DOvid {
namespace {

// The fold over the comma operator asks for the tables one after another, in the order listed;
// what they return is dropped.
template <class... Rows> void PreLoadTable() {
	(VadoZavu::TableMgr().GetTable<Rows>(), ...);
}

void Append(std::vector<int> &ids, const std::vector<int> &more) {
	ids.insert(ids.end(), more.begin(), more.end());
}

std::vector<int> Flattened(const std::vector<std::vector<int>> &lists) {
	std::vector<int> ids;
	for (const std::vector<int> &list : lists)
		Append(ids, list);
	return ids;
}

std::vector<int> MonstersOf(const XLevelCfg &level) {
	return Flattened({level.MonsterID, level.BossID});
}

// Takes only the first start and release effect, but every entry of SkillEffect. Text that isn't a
// number goes in as id 0.
void CollectEffects(const SkillCfg &skill, std::set<int> &effects) {
	const auto add = [&](const std::string &text) {
		effects.insert(static_cast<int>(engine::ParseNumber(text).value_or(0)));
	};
	if (!skill.StartEffect.empty())
		add(skill.StartEffect[0]);
	if (!skill.ReleaseEffect.empty())
		add(skill.ReleaseEffect[0]);
	add(skill.HitEffect);
	effects.insert(skill.SkillEffect.begin(), skill.SkillEffect.end());
}

}

void AssetCacheManager::PreLoadMap() {
	// BattleId has to be set before Init runs. An id without a row merely skips the rehearsal.
	const int level = _game.Battle().BattleData.BattleId;
	if (const auto *row = VadoZavu::TableMgr().GetTableData<XLevelCfg>(level))
		RehearseBattle(_game.GetEngine(), *row);
}

engine::Task<> AssetCacheManager::Init() {
	PreLoadMap();
	PreLoadTable<XWaveCfg, SkillCfg, SkillConditionCfg, BattleItemsCfg, XLevelCfg, FightLvCfg, XBuffCfg, HeroCardCfg,
				 XMonsterCfg, DropCfg, TaskCfg, SoundTableCfg, AttributeCfg, EffectCfg>();
	GetAssets(CommonTools::BattlePrefabPath("Others/DropItem"));
	co_return;
}

// The reference stays valid while others are added, since a std::map doesn't move its entries;
// Instantiate relies on that to change the state in place.
AssetCacheManager::Asset &AssetCacheManager::Look(std::string_view location) {
	auto found = _assetCache.find(location);
	if (found == _assetCache.end())
		found = _assetCache.emplace(location, _game.GetEngine().templates.Has(location) ? Asset::Found : Asset::Missing)
					.first;
	return found->second;
}

bool AssetCacheManager::GetAssets(std::string_view location) {
	if (location.empty())
		JXLiteLog::LogWarning("资源名不能为空!");
	return Look(location) == Asset::Found;
}

engine::Node *AssetCacheManager::Instantiate(std::string_view location, engine::Node &parent) {
	if (GetAssets(location))
		return &_game.GetEngine().templates.Instantiate(location, parent);
	// Reached only when the state isn't Found, so that is never overwritten. The first failure
	// swaps Missing for MissingAndTold and logs; the second gets MissingAndTold back and stays
	// silent.
	if (std::exchange(Look(location), Asset::MissingAndTold) == Asset::Missing)
		JXLiteLog::LogError("未找到文件:", location);
	return nullptr;
}

void AssetCacheManager::TellMissingRow(std::string_view table, int id) {
	// The key joins table and id, so row 7 of "Skill" becomes "Skill:7". Only a new key makes
	// emplace report true, which limits the error to one per row.
	if (_assetCache.emplace(fmt::format("{}:{}", table, id), Asset::MissingAndTold).second)
		JXLiteLog::LogError("The table ", table, " has no row ", id, ": the battle goes on without it");
}

void AssetCacheManager::PreLoadEffectAsset(const XLevelCfg &level) {
	PreLoadEffectAsset(MonstersOf(level));
}

void AssetCacheManager::PreLoadEffectAsset(const FightPastChallengeCfg &challenge) {
	PreLoadEffectAsset(Flattened({Flattened(challenge.Monster), challenge.BossShow}));
}

void AssetCacheManager::PreLoadEffectAsset(std::span<const int> monsterIds) {
	// A set, because monsters share skills and skills share effects: each id is warmed up once.
	std::set<int> effectIds;
	for (const int monsterId : monsterIds)
		if (const auto *monster = VadoZavu::TableMgr().GetTableData<XMonsterCfg>(monsterId))
			for (const int skillId : monster->SkillID)
				if (const auto *skill = VadoZavu::TableMgr().GetTableData<SkillCfg>(skillId))
					CollectEffects(*skill, effectIds);

	auto &effects = _game.Effects();
	for (const int id : effectIds) {
		// All copies are taken before the first is released. Released one by one, the same copy
		// could be handed out again, and the pool would end up with fewer than EffectPreloadCount.
		std::array<BaseEffectNode *, EffectPreloadCount> nodes{};
		std::ranges::generate(nodes, [&] { return effects.GetEffect(id); });
		for (BaseEffectNode *node : nodes)
			if (node)
				effects.ReleaseEffect(*node);
	}
}

void AssetCacheManager::PreLoadMonsterAsset(const XLevelCfg &level) {
	for (const int id : MonstersOf(level))
		if (const auto *monster = VadoZavu::TableMgr().GetTableData<XMonsterCfg>(id))
			GetAssets(CommonTools::BattlePrefabPath("Monsters/" + monster->MonsterModel));
}

void AssetCacheManager::PreLoadWeaponAsset() {
	for (const WeaponCfg &weapon : VadoZavu::TableMgr().GetTable<WeaponCfg>())
		GetAssets(PathConfig::GetWeaponPath(weapon.WeaponModel));
}

std::vector<int> AssetCacheManager::GetSkillListEffect(int skillListId) {
	const auto *item = VadoZavu::TableMgr().GetTableData<BattleItemsCfg>(skillListId);
	if (!item)
		return {};
	std::vector<int> ids = Flattened(item->SkillEffect);
	// The type is a pair: {1, 42} adds effect 42, while {2, 42} or a lone {1} adds nothing.
	if (item->SkillEffectType.size() > 1 && item->SkillEffectType[0] == 1)
		ids.push_back(item->SkillEffectType[1]);
	return ids;
}

}
