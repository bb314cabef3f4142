#pragma once

#include <map>
#include <span>
#include <vector>

#include "battle/systems/system_base.h"
#include "engine/world/tile_grid.h"

namespace Main {
struct XLevelCfg;
struct XMonsterCfg;
struct XWaveCfg;
}

namespace DOvid {

class MapSystem;
class MonsterEntity;

// Turns a level's waves into monsters. A wave belongs to one row of the scrolling grid, and comes when that row reaches
// the marker at the top of the field. Every monster comes onto the field through here, a summoned one too.
class WaveSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;

	static constexpr float MapChangeTime = 3; // seconds in which the field widens

	const Main::XLevelCfg *CurrentLevel = nullptr;
	const Main::XWaveCfg *CurrentWave = nullptr; // none before the first
	bool BossIsComing = false;					 // from now on, the fall of the last boss wins
	bool IsSpawning = true;						 // if not, rows pass unheard and the level never ends

	void OnInit() override; // throws for a level without waves
	void OnBattleBegin() override;
	void OnBornCellYChanged(int bornCellY);

	// Whoever stands there is crushed. Nothing comes of a row whose template is missing.
	MonsterEntity *CreateMonster(const Main::XMonsterCfg &cfg, engine::GridCell anchorPos);
	MonsterEntity *CreateMonster(const Main::XMonsterCfg &cfg, Vec2 anchorWPos);

	float SpeedUp() const; // of grid and monsters, by level and wave
	bool IsWaveEnd() const { return _bornCellY >= _waves.rbegin()->first; }
	int GetCurWave() const;
	int GetSumWaveNum() const;

	// Asleep: the game calls none of these.
	int GetTotalTime() const; // seconds from the first wave to the last

private:
	MapSystem &Map() const;
	void BeginWave(const Main::XWaveCfg &wave);
	void Widen(int columns);
	void CreateMonsterRow(int cellY, std::span<const int> cids);

	std::map<int, const Main::XWaveCfg *> _waves; // by their row
	int _bornCellY = 0;
	int _widestColumns = 0; // that the walls have made room for, or are making
};

}
