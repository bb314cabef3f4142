/*
 * Walks a monster down the field at the lowest speed that frost, slowing and its neighbours below
 * allow, and starts its attack near the hero's row. Each physics step looks for blockers first and
 * then descends, attacks or waits. Because a blocker's present speed becomes the limit of the one
 * above, a halt spreads up through a queue. The search relies on the list of columns, which must
 * be refreshed whenever the monster is put elsewhere.
 */
#include "battle/entities/monster/monster_move_component.h"

#include "battle/effects/effect_helper.h"
#include "battle/entities/components/death_component.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/map_system.h"
#include "data/game_config.h"
#include "engine/world/node.h"
#include "framework/jxlite_log.h"

using Main::GameConfig::PERCENT_W;

namespace DOvid {
namespace {

constexpr int DisStartAttack = 3; // rows from the hero

// An empty value means no limit: 40 and none give 40, none and none give none.
std::optional<int> Lower(std::optional<int> one, std::optional<int> other) {
	return one && other ? std::min(one, other) : one ? one : other;
}

}

MonsterMoveComponent::MonsterMoveComponent(MonsterEntity &monster)
	: ComponentOf(monster), _mapSystem(monster.Battle.GetSystem<MapSystem>()) {}

void MonsterMoveComponent::OnActive() {
	_speedDecreaseFlags = {};
	_isAttacking = false;
	// Stays 0 until UpdateSpeed runs, which a change of the Speed attribute brings about.
	_speed = _speedWithoutBlock = 0;
	_moveDistance = 0;
}

void MonsterMoveComponent::OnFixedUpdate() {
	const bool isDead = _entity.IsDead();
	const int rows = GetDisFromPlayer();
	// The warning starts one row before the attack, at 4 rows. It is set before the dead are
	// turned away, so that death switches it off.
	_entity.GetEffectHelper().ShowWarningPicAnimation(!isDead && !_isAttacking && rows <= DisStartAttack + 1);
	if (isDead)
		return;
	CheckAndUpdateBlock();
	if (_isAttacking)
		return;
	if (rows > DisStartAttack)
		Descend();
	else if (_entity.CanAttack())
		OnReachBottom();
	else // the grid has scrolled on below it
		_entity.GetMonsterAnimatorComponent().SetIdle();
}

int MonsterMoveComponent::GetDisFromPlayer() const {
	// An anchor in row 9 with the hero in row 6 gives 3, near enough to attack.
	return _entity.CellPos().y - _mapSystem.HeroRow();
}

void MonsterMoveComponent::Descend() {
	// A speed of PERCENT_W is one unit of the world per physics step.
	const float step = static_cast<float>(_speed) / PERCENT_W, row = _mapSystem.Tilemap().cellSize.y;
	MonsterAnimatorComponent &animator = _entity.GetMonsterAnimatorComponent();
	if (_speed == 0)
		return animator.SetIdle();
	animator.SetWalk();
	_entity.EntityObj->SetWorldPosition(_entity.Position() - Vec2{0, step});
	_moveDistance += step;
	if (_moveDistance >= row) {
		// The rest is carried over: with rows of 1, a step of 0.2 after 0.9 reports a row and
		// keeps about 0.1.
		_moveDistance -= row;
		_entity.Battle.Conditions().OnMoveNRow(_entity);
	}
}

// Speed

void MonsterMoveComponent::OnAttributeChanged(AttrType id) {
	if (id == AttrType::Speed) {
		UpdateSpeed();
	} else if (id == AttrType::Frozen || id == AttrType::SlowDown) {
		// A stun slows to a stop. That counts as frost: as the limit of a slow it would last until every slow has
		// ended.
		constexpr auto whole = static_cast<int64_t>(PERCENT_W);
		// What the slow leaves of the speed. If it takes a quarter of PERCENT_W, a Speed of 200
		// gets a limit of 150. The 64 bits keep that product from overflowing.
		const int64_t left = whole - _entity.GetAttValue(AttrType::SlowDown);
		if (_entity.IsFrozen() || left <= 0)
			AddSpeedDecreaseFlag(SpeedDecreaseFlag::Frozen, 0);
		else
			RemoveSpeedDecreaseFlag(SpeedDecreaseFlag::Frozen);
		if (left == whole)
			RemoveSpeedDecreaseFlag(SpeedDecreaseFlag::SlowDown);
		else if (id == AttrType::SlowDown && left > 0)
			AddSpeedDecreaseFlag(SpeedDecreaseFlag::SlowDown,
								 static_cast<int>(_entity.GetAttValue(AttrType::Speed) * left / whole));
	}
}

void MonsterMoveComponent::AddSpeedDecreaseFlag(SpeedDecreaseFlag flag, int speed) {
	std::optional<int> &limit = _speedDecreaseFlags[static_cast<size_t>(flag)];
	// A limit that is set can only fall: after 50, a call with 80 changes nothing. It has to be
	// removed before a higher one can take its place.
	if (limit && *limit <= speed)
		return;
	limit = speed;
	UpdateSpeed();
}

void MonsterMoveComponent::RemoveSpeedDecreaseFlag(SpeedDecreaseFlag flag) {
	if (std::exchange(_speedDecreaseFlags[static_cast<size_t>(flag)], std::nullopt))
		UpdateSpeed();
}

void MonsterMoveComponent::UpdateSpeed() {
	// Limits are still noted during an attack and count again once a jump back has ended it.
	if (_isAttacking) {
		_speed = 0;
		return;
	}
	// Bound by position, so these names must stand in the order of SpeedDecreaseFlag's values.
	const auto &[frozen, blocked, slowed] = _speedDecreaseFlags;
	const std::optional<int> ownLimit = Lower(frozen, slowed);
	const int base = _entity.GetAttValue(AttrType::Speed);
	_speedWithoutBlock = ownLimit.value_or(base);
	_speed = Lower(ownLimit, blocked).value_or(base);
}

// Queueing

void MonsterMoveComponent::RefreshXSet() {
	// Each column keeps its absolute x and the lowest and highest offset from the anchor's row.
	// The shape (0, 0), (0, 1), (1, 0) anchored in column 4 gives {4, 0, 1} and {5, 0, 0}.
	_columns.clear();
	const int anchorX = _entity.CellPos().x;
	for (const GridCell offset : _entity.Shape) {
		const auto column = std::ranges::find(_columns, anchorX + offset.x, &Column::x);
		if (column == _columns.end())
			_columns.push_back({anchorX + offset.x, offset.y, offset.y});
		else
			*column = {column->x, std::min(column->lowest, offset.y), std::max(column->highest, offset.y)};
	}
}

void MonsterMoveComponent::CheckAndUpdateBlock() {
	// Starts from the speed without the block. Measured against its own reduced speed, a blocked
	// monster would find nobody slower and drop the limit while still held up.
	int limit = _speedWithoutBlock;
	for (const Column &column : _columns)
		for (const MonsterEntity *other : _mapSystem.MonstersInColumn(column.x))
			if (const int speed = other->GetMoveComponent()._speed;
				speed < limit && other != &_entity && IsTouchingMonsterOnBottom(*other, column))
				limit = speed;
	if (limit < _speedWithoutBlock)
		AddSpeedDecreaseFlag(SpeedDecreaseFlag::Blocked, limit);
	else
		RemoveSpeedDecreaseFlag(SpeedDecreaseFlag::Blocked);
}

bool MonsterMoveComponent::IsTouchingMonsterOnBottom(const MonsterEntity &other, const Column &own) const {
	const std::vector<Column> &columns = other.GetMoveComponent()._columns;
	const auto below = std::ranges::find(columns, own.x, &Column::x);
	if (below == columns.end() || other.Position().y > _entity.Position().y)
		return false;
	// The distance between the anchors at which the two meet in this column. If the other's top
	// cell is 1 above its anchor and the own lowest is 0, that is 1 - 0 + 1 = 2 rows.
	const float touching = _mapSystem.Tilemap().cellSize.y * static_cast<float>(below->highest - own.lowest + 1);
	return _entity.AnchorPosition().y - other.AnchorPosition().y <= touching;
}

// The attack

void MonsterMoveComponent::OnReachBottom() {
	// Keeps the next physics steps from starting the attack again during the flight.
	_isAttacking = true;
	MonsterAnimatorComponent &animator = _entity.GetMonsterAnimatorComponent();
	const AttackType type{_entity.Config.AttackType};
	animator.SetIdle();
	if (type == AttackType::JumpBack) {
		animator.PlayAttackAnim(type, [this] { BiteAndJumpBack(); });
	} else if (type == AttackType::DestroyAfterHit) {
		// Off the map before it flies, it no longer blocks those behind it.
		_mapSystem.RemoveMonsterFromMap(_entity);
		animator.PlayAttackAnim(type, [this] { BiteAndVanish(); });
	} else if (type == AttackType::ReturnToOrigin) {
		// Those above now find a blocker here. `_isAttacking` stays set, so it doesn't descend
		// again in this life.
		_speed = 0; // its melee skill does the rest
	}
}

void MonsterMoveComponent::BiteAndVanish() {
	_entity.Battle.Conditions().OnMonsterReachedBottom(_entity);
	_entity.GetDeathComponent()->Death(DeathType::SystemKilled);
}

void MonsterMoveComponent::BiteAndJumpBack() {
	_entity.Battle.Conditions().OnMonsterReachedBottom(_entity);
	// The report may have led to its death, and the dead must not be put back on the map.
	if (_entity.IsDead())
		return;
	std::optional<GridCell> place = _mapSystem.FindRandomPlace(_entity.Shape, 0);
	// Only if this second search fails too does the monster die, and then without a reward.
	if (!place)
		place = _mapSystem.FindRandomPlace(_entity.Shape, _entity.Config.MonsterType);
	if (!place) {
		JXLite::JXLiteLog::Log("无法找到空余位置，怪物将被销毁");
		return _entity.GetDeathComponent()->Death(DeathType::SystemKilled);
	}
	MonsterAnimatorComponent &animator = _entity.GetMonsterAnimatorComponent();
	// Noted before LandAt, which moves the drawing along with the node.
	const Vec2 atHero = animator.Drawing().WorldPosition();
	_entity.LandAt(_mapSystem.Tilemap().CenterOf(*place));
	animator.FlyBackFrom(atHero);
	// Cleared first, as UpdateSpeed would otherwise set the speed to 0 again.
	_isAttacking = false;
	UpdateSpeed();
}

}
