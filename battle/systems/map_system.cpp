#include "battle/systems/map_system.h"

#include "battle/battle_events.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/field_view.h"
#include "battle/systems/wave_system.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

constexpr float CellMargin = 0.05f; // by which a monster may reach into a cell without taking it
constexpr int RowsKeptFree = 2;		// the hero's and the one above it

bool Holds(const MapSystem::Cells &cells, GridCell cell) {
	return std::ranges::find(cells, cell) != cells.end();
}

}

// Loading

engine::Task<> MapSystem::OnLoading() {
	_grid = &SceneObject("Grid");
	_tilemap = SceneObject("Grid/Tilemap").Get<engine::TileGrid>();
	_view = Battle.GetEngine().world.Root().GetBelow<FieldView>();
	if (!_tilemap || !_view)
		throw std::runtime_error("its scene has no tile grid, or no view of the field");
	TopWall = &SceneObject("Top");
	LeftWall = &SceneObject("Left");
	RightWall = &SceneObject("Right");
	BottomWall = &SceneObject("RecycleWall");
	_bornObj = &SceneObject("Born");

	LoadMap(GlobalInt(GameConfig::GlobalConfig::FirstEnemyMap));
	Battle.LoadingFinished();
	VadoZavu::StrEventMgr().Notify(BattleEntityEvent::MapLoadFinish, Args(Battle.BattleData.MapId));
	co_return;
}

void MapSystem::LoadMap(int mapID) {
	MapID = mapID;
	engine::Node &parent = *SceneObject("Bg").Parent();
	if (const auto *map = Battle.Assets().GetRow<XMapCfg>("XMap", mapID))
		Battle.Assets().Instantiate(CommonTools::BattlePrefabPath("MapBg/" + map->Name), parent);
}

engine::Node &MapSystem::SceneObject(std::string_view name) const {
	engine::Node *node = Battle.GetEngine().world.Find(fmt::format("Field/{}", name));
	if (!node)
		throw std::runtime_error(fmt::format("its scene has no \"{}\"", name));
	return *node;
}

// Scrolling

void MapSystem::OnBattleBegin() {
	SetSpeedUp(Battle.GetSystem<WaveSystem>().CurrentLevel->SpeedUp);
}

void MapSystem::OnFixUpdate() {
	_grid->SetLocalPosition(_grid->LocalPosition() - Vec2{0, MoveSpeed});
	const int row = _tilemap->CellAt(_bornObj->WorldPosition()).y;
	if (std::exchange(_bornCellY, row) != row)
		Battle.GetSystem<WaveSystem>().OnBornCellYChanged(row);
}

void MapSystem::SetSpeedUp(float factor) {
	MoveSpeed = GlobalFloat(GameConfig::GlobalConfig::Q7GridSpeed) / GameConfig::PERCENT_W * factor;
}

float MapSystem::GetMoveTimePerCell() const {
	const float seconds = _tilemap->cellSize.y / MoveSpeed * static_cast<float>(engine::Clock::FixedStep);
	JXLiteLog::Log("每格移动时间：", seconds);
	return seconds;
}

int MapSystem::HeroRow() const {
	const HeroEntity *hero = Battle.Entities().FirstHero();
	return _tilemap->CellAt(hero ? hero->AnchorPosition() : DOvidConfig::Player::HeroPos).y;
}

// Placing

MapSystem::Cells MapSystem::CheckTileOccupied(Shape shape, Vec2 anchorWPos) const {
	const Vec2 reach = _tilemap->cellSize / 2.0f - CellMargin;
	Cells cells;
	for (const GridCell offset : shape) {
		const Vec2 centre = anchorWPos + _tilemap->cellSize * Vec2(offset);
		const GridCell low = _tilemap->CellAt(centre - reach), high = _tilemap->CellAt(centre + reach);
		for (int x = low.x; x <= high.x; ++x)
			for (int y = low.y; y <= high.y; ++y)
				if (!Holds(cells, {x, y}))
					cells.emplace_back(x, y);
	}
	return cells;
}

MapSystem::Cells MapSystem::GetAllOccupiedCell(int priority) const {
	Cells taken;
	for (const MonsterEntity *monster : Battle.Entities().Monsters())
		if (monster->Config.MonsterType >= priority)
			std::ranges::copy(CheckTileOccupied(monster->Shape, monster->AnchorPosition()), std::back_inserter(taken));
	return taken;
}

bool MapSystem::IsFree(GridCell cell, const Cells &taken) const {
	return cell.x >= MapMinX() && cell.x <= MapMaxX() && !Holds(taken, cell);
}

bool MapSystem::Fits(Shape shape, GridCell anchor, const Cells &taken) const {
	return !shape.empty() &&
		   std::ranges::all_of(shape, [&](GridCell offset) { return IsFree(anchor + offset, taken); });
}

bool MapSystem::CanPlace(Shape shape, GridCell anchorCellPos, int priority) const {
	return Fits(shape, anchorCellPos, GetAllOccupiedCell(priority));
}

bool MapSystem::CanPlace(Shape shape, Vec2 anchorWPos, int priority) const {
	return Fits(CheckTileOccupied(shape, anchorWPos), {0, 0}, GetAllOccupiedCell(priority));
}

std::optional<GridCell> MapSystem::FindRandomPlace(Shape shape, int priority) const {
	return FindRandomPlace(shape, priority, HeroRow() + RowsKeptFree, _bornCellY - 1);
}

std::optional<GridCell> MapSystem::FindRandomPlace(Shape shape, int priority, int lowestRow, int highestRow) const {
	const Cells taken = GetAllOccupiedCell(priority);
	Cells places;
	for (int x = MapMinX(); x <= MapMaxX(); ++x)
		for (int y = lowestRow; y <= highestRow; ++y)
			if (Fits(shape, {x, y}, taken))
				places.emplace_back(x, y);
	if (places.empty())
		return std::nullopt;
	return places[static_cast<size_t>(Battle.GetEngine().random.Int(0, static_cast<int>(places.size())))];
}

GridCell MapSystem::GetRandomCell() const {
	engine::Random &random = Battle.GetEngine().random;
	return {random.Int(MapMinX(), MapMaxX() + 1), random.Int(HeroRow() + RowsKeptFree, _bornCellY + 1)};
}

std::vector<MonsterEntity *> MapSystem::GetOverlapMonsters(const MonsterEntity &monster) const {
	const Cells own = CheckTileOccupied(monster.Shape, monster.AnchorPosition());
	const auto isOwn = [&](GridCell cell) { return Holds(own, cell); };
	std::vector<MonsterEntity *> overlapping;
	for (MonsterEntity *other : Battle.Entities().Monsters())
		if (other != &monster && std::ranges::any_of(CheckTileOccupied(other->Shape, other->AnchorPosition()), isOwn))
			overlapping.push_back(other);
	return overlapping;
}

// Columns

void MapSystem::AddMonsterToMap(MonsterEntity &monster) {
	for (const GridCell cell : monster.CellShapePos())
		if (auto &column = _monsterXMap[cell.x]; std::ranges::count(column, &monster) == 0)
			column.push_back(&monster);
}

void MapSystem::RemoveMonsterFromMap(MonsterEntity &monster) {
	for (auto &[x, column] : _monsterXMap)
		std::erase(column, &monster);
}

std::span<MonsterEntity *const> MapSystem::MonstersInColumn(int x) const {
	const auto column = _monsterXMap.find(x);
	return column == _monsterXMap.end() ? std::span<MonsterEntity *const>() : column->second;
}

}
