#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle/base_manager.h"
#include "battle/battle_config.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/va_dozavu.h"

namespace Main {
struct FightPastChallengeCfg;
struct XLevelCfg;
}

namespace DOvid {

class GameManager;

// The battle's way to its templates. Each is looked for once a battle, and what is sure to be needed is read while the
// curtain is still down.
class AssetCacheManager final : public BaseManager {
public:
	static constexpr int EffectPreloadCount = 5;

	explicit AssetCacheManager(GameManager &game) : _game(game) {}

	engine::Task<> Init();

	bool GetAssets(std::string_view location); // reads the template, and says no more than whether it is there
	// A template that isn't there is one error in the log, and nothing.
	engine::Node *Instantiate(std::string_view location, engine::Node &parent);
	// Likewise a row.
	template <class Row> const Row *GetRow(std::string_view table, int id) {
		const Row *row = JXLite::VadoZavu::TableMgr().GetTable<Row>().Find(id);
		if (!row)
			TellMissingRow(table, id);
		return row;
	}

	// Fill the pool with the effects of monsters' skills.
	void PreLoadEffectAsset(const Main::XLevelCfg &level);
	void PreLoadEffectAsset(const Main::FightPastChallengeCfg &challenge);
	void PreLoadEffectAsset(std::span<const int> monsterIds);

	// Asleep: the game calls none of these.
	void PreLoadMonsterAsset(const Main::XLevelCfg &level);
	void PreLoadWeaponAsset();
	static std::vector<int> GetSkillListEffect(int skillListId);

private:
	void PreLoadMap();

	enum class Asset { Found, Missing, MissingAndTold };

	Asset &Look(std::string_view location);
	void TellMissingRow(std::string_view table, int id);

	GameManager &_game;
	std::map<std::string, Asset, std::less<>> _assetCache;
};

}
