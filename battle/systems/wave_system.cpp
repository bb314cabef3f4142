#include "battle/systems/wave_system.h"

#include <cmath>

#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/x_common_tools.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/field_view.h"
#include "battle/systems/map_system.h"
#include "battle/systems/ui_system.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

constexpr float WideFieldTop = 14; // world units

// A wave names its monsters by their place in a list of the level, counted from 1: place;count
void GetIds(const std::vector<std::vector<int>> &source, const std::vector<int> &idTable, std::vector<int> &ids) {
	for (const std::vector<int> &entry : source)
		if (entry.size() < 2 || entry[0] < 1 || entry[0] > std::ssize(idTable))
			JXLiteLog::LogError("a wave names a monster that its level doesn't have");
		else if (entry[1] > 0)
			ids.insert(ids.end(), static_cast<size_t>(entry[1]), idTable[static_cast<size_t>(entry[0] - 1)]);
}

std::vector<KFValue> PowerUpOf(const XWaveCfg *wave) {
	std::vector<KFValue> powerUps;
	if (wave)
		for (const std::vector<float> &entry : wave->PowerUp)
			if (entry.size() >= 3)
				powerUps.push_back(
					{AttrType{static_cast<int>(entry[0])}, AttrParamFlag{static_cast<int>(entry[1])}, entry[2]});
	return powerUps;
}

}

void WaveSystem::OnInit() {
	CurrentLevel = VadoZavu::TableMgr().GetTableData<XLevelCfg>(Battle.BattleData.BattleId);
	for (const XWaveCfg *wave : XCommonTools::GetLevelWaves(CurrentLevel->ID))
		_waves.emplace(wave->LayerRow, wave);
	if (_waves.empty())
		throw std::runtime_error(fmt::format("level {} has no waves", CurrentLevel->ID));
}

void WaveSystem::OnBattleBegin() {
	Battle.GetSystem<UISystem>().RefreshTime(CurrentLevel->BossTime);
}

MapSystem &WaveSystem::Map() const {
	return Battle.GetSystem<MapSystem>();
}

// Waves

void WaveSystem::OnBornCellYChanged(int bornCellY) {
	if (!IsSpawning || Battle.IsFinished())
		return;
	_bornCellY = bornCellY;
	if (const auto wave = _waves.find(bornCellY); wave != _waves.end())
		BeginWave(*wave->second);
	Battle.CheckBattleSuccess(); // a last row may bring nobody whose death would end the battle
}

void WaveSystem::BeginWave(const XWaveCfg &wave) {
	CurrentWave = &wave;
	Map().MapWidth = wave.Column;
	Map().SetSpeedUp(SpeedUp());
	_widestColumns = std::max(_widestColumns, wave.Column);
	if (const auto next = _waves.upper_bound(wave.LayerRow);
		next != _waves.end() && next->second->Column > _widestColumns)
		Widen(next->second->Column);

	std::vector<int> ids;
	GetIds(wave.CreatRate, CurrentLevel->MonsterID, ids);
	GetIds(wave.CreatBoss, CurrentLevel->BossID, ids);
	BossIsComing |= !wave.CreatBoss.empty();
	CreateMonsterRow(wave.LayerRow, ids);
}

// The walls make for the edges of the outermost columns, from wherever an earlier widening has got them.
void WaveSystem::Widen(int columns) {
	_widestColumns = columns;
	MapSystem &map = Map();
	FieldView &view = map.View();
	const float cell = map.Tilemap().cellSize.x, middle = map.Tilemap().CenterOf({MapSystem::MapCenterX, 0}).x;
	const float halfWidth = cell * (static_cast<float>((columns - 1) / 2) + 0.5f);
	if (middle + halfWidth < map.RightWall->WorldPosition().x + cell / 2)
		return; // narrow waves stand between the walls as they are

	engine::Tweens &tweens = Battle.GetEngine().tweens;
	tweens.KillAllOf(*this);
	const auto move = [&](engine::Node *wall, Vec2 to) {
		tweens.Change(*this, wall->WorldPosition(), to, MapChangeTime, [wall](Vec2 at) { wall->SetWorldPosition(at); });
	};
	move(map.LeftWall, {middle - halfWidth, map.LeftWall->WorldPosition().y});
	move(map.RightWall, {middle + halfWidth, map.RightWall->WorldPosition().y});
	move(map.TopWall, {middle, WideFieldTop});
	const Vec2 seen{cell * static_cast<float>(columns + 1), WideFieldTop};
	tweens.Change(*this, Vec2{view.Width, view.Top}, seen, MapChangeTime, [&view](Vec2 now) {
		view.Width = now.x;
		view.Top = now.y;
	});
}

// The strong choose their place first. Who finds no free column stays away.
void WaveSystem::CreateMonsterRow(int cellY, std::span<const int> cids) {
	std::vector<const XMonsterCfg *> rows;
	for (const int id : cids)
		if (const auto *row = Battle.Assets().GetRow<XMonsterCfg>("XMonster", id))
			rows.push_back(row);
	std::ranges::stable_sort(rows, std::greater(), &XMonsterCfg::MonsterType);

	for (const XMonsterCfg *row : rows)
		if (const auto place = Map().FindRandomPlace(MonsterEntity::ShapeOf(*row), row->MonsterType, cellY, cellY))
			if (const MonsterEntity *monster = CreateMonster(*row, *place); monster && monster->IsBoss())
				Battle.GetSystem<UISystem>().ShowBossComing();
}

// Monsters

MonsterEntity *WaveSystem::CreateMonster(const XMonsterCfg &cfg, GridCell anchorPos) {
	return CreateMonster(cfg, Map().Tilemap().CenterOf(anchorPos));
}

MonsterEntity *WaveSystem::CreateMonster(const XMonsterCfg &cfg, Vec2 anchorWPos) {
	MonsterEntity *monster =
		Battle.Entities().CreateMonsterEntity(cfg.ID, anchorWPos, CurrentLevel->PowerUp, PowerUpOf(CurrentWave));
	if (monster)
		monster->LandAt(anchorWPos);
	return monster;
}

// Questions

float WaveSystem::SpeedUp() const {
	return CurrentLevel->SpeedUp * (CurrentWave ? CurrentWave->SpeedUp : 1);
}

int WaveSystem::GetCurWave() const {
	return CurrentWave ? CurrentWave->Layer : 0;
}

int WaveSystem::GetSumWaveNum() const {
	return _waves.rbegin()->second->Layer;
}

int WaveSystem::GetTotalTime() const {
	const int rows = _waves.rbegin()->first - _waves.begin()->first - 1;
	return static_cast<int>(std::ceil(Map().GetMoveTimePerCell() * static_cast<float>(rows)));
}

}
