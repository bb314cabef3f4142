#pragma once

#include <limits>
#include <vector>

#include "battle/balls/priority_queue.h"
#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"
#include "battle/systems/equiped_item.h"

namespace DOvid {

class BaseBallEntity;
class Entity;
class HeroEntity;

// All the hero's balls. Those that wait stand in a queue; at his rate of throwing the first that is ready goes out
// along the aim line, is stepped from here, and queues again when it is home.
class BallComponent final : public ComponentOf<HeroEntity> {
public:
	using ComponentOf::ComponentOf;

	// Which balls he has
	void AddInitMiniBall();
	void CreatMiniBall();
	BaseBallEntity *CreateBall(EquipedItemPtr item);
	void UpgradeBall(EquipedItemPtr item);
	void RemoveBall(const EquipedItem &item); // one that flies ends its flight first
	void OnMiniBallNumbChange(int oldNum, int newNum);
	void RemoveMiniBall(int num);
	void ReleaseAllBall(); // at once, wherever they are
	void OnRelease() override { ReleaseAllBall(); }

	// Throwing
	void UpdateAtkSpeed();
	void OnAttributeChanged(AttrType id) override;
	void OnFixedUpdate() override;
	void OnUpdate() override;
	void ShootBall(Vec2 dir, Vec2 position);
	void ShotConsumableBall(BaseBallEntity &ball, Vec2 dir, Vec2 position); // one that a skill has made
	void RecycleBall(BaseBallEntity &ball);

	std::vector<BaseBallEntity *> GetAllBall(bool includeOneTimeUse) const; // those that fly first
	BaseBallEntity *GetBallByEquipInsID(int equipInsId) const;
	BaseBallEntity *GetBallBySkillInsID(int skillInsId) const;

private:
	template <class Test> BaseBallEntity *FindBall(Test test) const;
	void TickFlying(void (Entity::*hook)());
	void Enqueue(BaseBallEntity &ball);
	BaseBallEntity *GetBallFromPool();
	void OnShootBall(BaseBallEntity &ball, Vec2 dir, Vec2 position);
	void Dismiss(BaseBallEntity &ball); // out of play, into the pool of entities
	void CheckRecycleMiniBall(BaseBallEntity &ball);

	PriorityQueue<BaseBallEntity *> _ballPool; // waiting, by BallSort
	std::vector<BaseBallEntity *> _activeBalls, _consumableBalls;
	std::vector<BaseBallEntity *> _tempBallPool, _ticked; // kept, so that a frame needs no memory
	std::vector<int> _willRemoveItems;					  // SelectInsId of those that go when they are home
	int _shootSpeed = std::numeric_limits<int>::max();	  // milliseconds between two throws
	double _shootTimeCount = 0;							  // milliseconds since the last
};

}
