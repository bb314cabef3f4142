#pragma once

#include <functional>
#include <string_view>

#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"
#include "engine/async/task.h"

namespace engine {
class Figure;
}

namespace DOvid {

class CombatEntity;

// Plays the first figure below a fighter's node. Without one it does nothing.
class FigureAnimator : public ComponentOf<CombatEntity> {
public:
	explicit FigureAnimator(CombatEntity &entity);

	void SetAnimPlaySpeed(float speed);
	float GetAnimPlaySpeed() const;
	float GetAnimDuration(std::string_view clip) const; // seconds; 0 for one that it lacks

protected:
	void PlayOnce(std::string_view clip);

	engine::Figure *_animator;
};

class SummonAnimatorComponent final : public FigureAnimator {
public:
	using FigureAnimator::FigureAnimator;

	bool IsCanChangeDir = true;

	void SetIdle() { SetStates(false, false); }
	void SetWalk() { SetStates(true, false); }
	void SetHit() { PlayOnce("hit"); }
	void SetAttack(int count); // one after the other
	engine::Task<> PlayAttackAnim(int count);
	// Calls back at once, and answers the milliseconds that the clip takes.
	int PlayAttackAnim(int count, std::string_view clip, float speed, const std::function<void()> &callback);
	engine::Task<> SetDie(std::function<void()> callback); // just before the clip is over
	void SetAnimatorDir(Vec2 direction);

private:
	void SetStates(bool walks, bool dies);
};

}
