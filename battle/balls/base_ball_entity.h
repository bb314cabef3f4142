#pragma once

#include <optional>
#include <span>
#include <vector>

#include "battle/entities/entity.h"
#include "battle/systems/equiped_item.h"
#include "data/tables/battle_rows.h"
#include "engine/world/component.h"
#include "player/attributes/attribute_component.h"

namespace engine {
struct Hit;
}

namespace DOvid {

class BuffComponent;
class CombatEntity;
class HeroEntity;

enum class EBallType { Mini = 0, Normal = 1, Evolution = 2, Mix = 3, Summon = 5 };
enum class EBallStatus { Waiting = 0, Fly = 1, Recycling = 2 };
enum class EBallSpaceMoveState { AfterHitBottomWall = 0, AfterHitTopWall = 1 };

// What the hero throws. It finds its way by one ray a step, rebounds or pierces, and flies home from the bottom wall.
// It does no damage: it reports its contacts, and the hero's skills that came with it answer them.
class BaseBallEntity final : public Entity {
public:
	// `look` is the child that carries all that is seen of it.
	BaseBallEntity(BaseBattle &battle, engine::Node &node, engine::Node &look, const Main::BattleItemsCfg &row,
				   HeroEntity &master);

	const Main::BattleItemsCfg &BallCfg;
	HeroEntity &MasterEntity;
	mutable AttributeComponent AttrComponent; // its own share
	EBallStatus Status = EBallStatus::Waiting;
	float Speed = 0; // world units a second
	int Lv = 1;
	std::vector<int> SkillInsIDS; // the hero's skills that came with it

	// Coming into play, new or from the pool
	void OnTaken();
	void SetEquipedItem(EquipedItemPtr item);
	void UpdateSkillIDS(std::vector<int> skillIds = {}) { SkillInsIDS = std::move(skillIds); }
	void UpdatePeripheralsItems();

	// One flight
	bool IsCanShoot() const;
	void OnActive() override;
	void Shoot(Vec2 dir, Vec2 position); // also sends one that flies another way
	void DoOffset(float angle);			 // degrees against the clock
	void FixedUpdate() override;
	void Update() override;
	void StopAndFly2Player();
	void OnRelease() override;

	Vec2 Direction() const { return _direction; }
	EBallType BallType() const { return EBallType{BallCfg.Type}; }
	EBallSpaceMoveState GetSpaceMoveState() const { return _eBallSpaceMoveState; }
	bool GetBallRecycle() const { return BallCfg.BallRecycle == 1; } // if not, it is used once
	EquipedItem *EquipItem() const { return _equipedItem.get(); }	 // none for one that a skill has thrown
	const EquipedItemPtr &Worker() const { return _equipedItem ? _equipedItem : _thrower; }
	BuffComponent &GetBuffComponent() const { return _buffComponent; }

	// Its own value plus the hero's
	int GetAttValue(AttrType id) const;
	float GetAttValueF(AttrType id) const;
	int GetBaseValue(AttrType id) const;
	float GetBaseValueF(AttrType id) const;
	void AddAttValue(std::span<const int> change); // attribute, flag, number
	void AddBuff(int buffID, CombatEntity *attacker, int skillInsID, int skillID);

private:
	void InitAttribute();
	void SetDirection(Vec2 direction);
	bool IsOutsideField() const;
	void BallMoveUpdate();
	engine::Hit LookAhead(float distance);
	bool OnArriveHitPoint(const engine::Hit &hit); // whether it rebounds
	bool CheckMonsterReflect() const;
	void Recycle();

	engine::Node &_look;
	BuffComponent &_buffComponent;
	EquipedItemPtr _equipedItem, _thrower; // the other held ball of whose touch it came
	std::vector<engine::Node *> _peripheralsItemList;
	Vec2 _direction{0, 1};
	Vec2 _stepStart{0, 0};	  // where it was a step ago
	bool _wasWayFree = false; // its last step met nothing
	EBallSpaceMoveState _eBallSpaceMoveState = EBallSpaceMoveState::AfterHitBottomWall;
	double _checkTime = 0;			  // seconds that it has flown, in all its lives
	std::optional<double> _bornCDUTC; // when it was last thrown
};

// Leads from the node that a shot has touched back to the ball.
class BallMonoCompoment final : public engine::Component {
public:
	explicit BallMonoCompoment(BaseBallEntity &ball) : BallEntity(ball) {}

	BaseBallEntity &BallEntity;
};

}
