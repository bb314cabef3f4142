#pragma once

#include <map>
#include <optional>
#include <span>
#include <vector>

#include "battle/systems/system_base.h"
#include "engine/core/recycling.h"
#include "engine/world/tile_grid.h"

namespace DOvid {

class FieldView;
class MonsterEntity;

using engine::GridCell;

// The battlefield: four walls, and a grid that scrolls down towards the hero. Monsters aren't tied to the grid, so the
// cells that one takes are always worked out from where both are now. A fixed marker near the top falls into ever
// higher rows, and that is the clock of the waves.
class MapSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;
	using Shape = std::span<const GridCell>; // offsets from an anchor cell
	using Cells = engine::RecycledVector<GridCell>;

	static constexpr int MapCenterX = 3;

	float MoveSpeed = 0.006f; // world units a fixed step
	int MapID = 0;
	int MapWidth = 0; // columns; the first wave sets it
	// Each stands on its wall's inner face. All of this is there once the map is loaded.
	engine::Node *TopWall = nullptr, *LeftWall = nullptr, *RightWall = nullptr, *BottomWall = nullptr;
	const engine::TileGrid &Tilemap() const { return *_tilemap; }
	FieldView &View() const { return *_view; }

	engine::Task<> OnLoading() override;
	void OnBattleBegin() override;
	void OnFixUpdate() override;

	void SetSpeedUp(float factor); // of the game's own speed of the grid
	float GetMoveTimePerCell() const;
	int MapMinX() const { return MapCenterX - (MapWidth - 1) / 2; }
	int MapMaxX() const { return MapCenterX + (MapWidth - 1) / 2; }
	int HeroRow() const;

	// Placing. A priority is a MonsterType: lesser monsters aren't in the way, and 0 minds everybody.
	Cells CheckTileOccupied(Shape shape, Vec2 anchorWPos) const; // between two rows it takes both
	Cells GetAllOccupiedCell(int priority) const;
	bool CanPlace(Shape shape, GridCell anchorCellPos, int priority) const;
	bool CanPlace(Shape shape, Vec2 anchorWPos, int priority) const;
	std::optional<GridCell> FindRandomPlace(Shape shape, int priority) const; // between the hero and the newcomers
	std::optional<GridCell> FindRandomPlace(Shape shape, int priority, int lowestRow, int highestRow) const;
	std::vector<MonsterEntity *> GetOverlapMonsters(const MonsterEntity &monster) const;

	// Who walks in which column
	void AddMonsterToMap(MonsterEntity &monster);
	void RemoveMonsterFromMap(MonsterEntity &monster); // from the columns it was added to, wherever it is by now
	std::span<MonsterEntity *const> MonstersInColumn(int x) const;

	// Asleep: the game calls none of these.
	GridCell GetRandomCell() const;

private:
	void LoadMap(int mapID);
	engine::Node &SceneObject(std::string_view name) const;
	bool IsFree(GridCell cell, const Cells &taken) const;
	bool Fits(Shape shape, GridCell anchor, const Cells &taken) const;

	engine::Node *_grid = nullptr, *_bornObj = nullptr;
	const engine::TileGrid *_tilemap = nullptr;
	FieldView *_view = nullptr;
	int _bornCellY = 0;
	std::map<int, std::vector<MonsterEntity *>> _monsterXMap;
};

}
