#pragma once

#include <functional>
#include <string_view>

#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"
#include "engine/async/task.h"
#include "engine/tween/tweens.h"

namespace engine {
class Figure;
}

namespace DOvid {

class CombatEntity;

// Attacks, as skills name them
namespace AnimationDefine {
constexpr std::string_view Attack = "Attack";				  // of a skill that names none
constexpr std::string_view SpecialAttack1 = "SpecialAttack1"; // has a muzzle of its own, "AttPos1"
}

// All that a hero's figure can do, wherever it stands below his node. Clips are asked for by name, and tell their own
// lengths.
class HeroAnimatorComponent final : public ComponentOf<CombatEntity> {
public:
	explicit HeroAnimatorComponent(CombatEntity &entity);

	bool IsCanChangeDir = true;

	void PlayBornAnim();
	void SetIdle() { Loop("idle"); }
	void SetWalk() { Loop("walk"); }
	void SetPose() { Loop("win"); }
	void SetHit();
	void PlayThrow(); // unless he is in the middle of something else
	void SetStop();	  // breaks off what he plays once
	// Answers milliseconds: 0 for a clip that he doesn't have.
	int PlayAttackAnim(int count, std::string_view animName, float speed, const std::function<void()> &callback = {});
	// Both call back when the clip is over, also while the battle stands still.
	engine::Task<> SetDie(std::function<void()> callback = {});
	engine::Task<> SetRelive(std::function<void()> callback = {});
	void SetAnimPlaySpeed(float speed);

	void SetAnimatorDir(Vec2 target); // only the figure turns
	void UpdateAnimatorDir(int direction);
	void UpdateAnimatorDir();
	float ScaleX() const;

	void OnRelease() override { _changeSmallTweener = _changeLargeTweener = {}; }

	// Asleep: the game calls none of these.
	int GetJumpAnimLength() const;
	void AnimDisappear(std::function<void()> callback);
	void AnimAppear(std::function<void()> callback);
	bool AnimIsPlaying() const { return _changeSmallTweener.IsRunning() || _changeLargeTweener.IsRunning(); }

private:
	void Loop(std::string_view clip);
	engine::Task<> PlayThrough(std::string_view clip, std::function<void()> callback);
	engine::Tween ScaleTo(Vec2 scale, double seconds, engine::EaseType ease);

	engine::Figure *_animator;
	Vec2 _defaultScale{1, 1};
	int _defaultOrder = 0;
	engine::Tween _changeSmallTweener, _changeLargeTweener;
};

}
