#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/entities/components/base_component.h"

namespace DOvid {

class MapSystem;
class MonsterEntity;

enum class SpeedDecreaseFlag { Frozen = 0, Blocked = 1, SlowDown = 2 };

// Walks a monster straight down the field, queues it behind a slower one, and begins its attack near the hero.
// Speeds are ten-thousandths of a world unit a fixed step.
class MonsterMoveComponent final : public ComponentOf<MonsterEntity> {
public:
	explicit MonsterMoveComponent(MonsterEntity &monster);

	int Speed() const { return _speed; }
	bool IsAttacking() const { return _isAttacking; }
	int GetDisFromPlayer() const; // rows

	void OnActive() override;
	void OnFixedUpdate() override;
	void OnAttributeChanged(AttrType id) override;
	void RefreshXSet(); // after the monster has been put somewhere

	// A limit only ever sinks, until it is removed.
	void AddSpeedDecreaseFlag(SpeedDecreaseFlag flag, int speed);
	void RemoveSpeedDecreaseFlag(SpeedDecreaseFlag flag);

private:
	// What the shape takes of one column of the grid, as offsets from the anchor
	struct Column {
		int x, lowest, highest;
	};

	void UpdateSpeed();
	void CheckAndUpdateBlock();
	bool IsTouchingMonsterOnBottom(const MonsterEntity &other, const Column &own) const;
	void Descend();
	void OnReachBottom();
	void BiteAndVanish();
	void BiteAndJumpBack();

	MapSystem &_mapSystem;
	std::vector<Column> _columns;
	std::array<std::optional<int>, 3> _speedDecreaseFlags;
	int _speed = 0, _speedWithoutBlock = 0;
	float _moveDistance = 0; // since the last full row
	bool _isAttacking = false;
};

}
