#pragma once

#include <functional>
#include <string_view>

#include "battle/battle_config.h"
#include "battle/entities/components/base_component.h"
#include "data/tables/battle_enums.h"
#include "engine/async/scheduler.h"
#include "engine/core/living.h"
#include "engine/tween/tweens.h"

namespace engine {
class Figure;
class Node;
}

namespace DOvid {

class MonsterEntity;

// Moves a monster's figure, which stands on the template's child "Drawing": its clips, and its flights at the hero.
// It is the target of those flights, so that death ends them and none arrives in a later life.
class MonsterAnimatorComponent final : public ComponentOf<MonsterEntity>, public engine::Living {
public:
	using Action = std::function<void()>;

	explicit MonsterAnimatorComponent(MonsterEntity &monster);

	engine::Node &Drawing() const { return _drawing; }

	void OnActive() override;
	void OnUpdate() override;
	void OnRelease() override { StopFlying(); }

	void PlayBornAnim() { Play("born"); }
	bool IsDroppingIn() const;
	void SetWalk() { SetWalking(true); }
	void SetIdle() { SetWalking(false); }
	void SetHit();
	void SetDie(Action then, bool isUnscaleTime); // `then` runs unless the battle ends first

	// The whole monster flies at the hero; of one that stays only the figure does, there and back. May be awaited, but
	// nothing more comes of it once the monster has died or the battle is decided.
	engine::Completion<> PlayAttackAnim(AttackType type, Action onArrive = nullptr, Action onReturn = nullptr);
	void FlyBackFrom(Vec2 place); // the figure, after its monster has been put elsewhere
	Vec2 Astray() const;		  // how far the figure is from its monster's place

	// For monsters whose figures have such clips
	int PlayAttackAnim(int count, std::string_view clip, float speed, const Action &then); // milliseconds of one
	void SetAnimPlaySpeed(float speed);
	void SetAnimatorDir(Vec2 target);
	void ShowTrappings(bool isShown); // what hangs below the drawing: its bar and its plates

	// Asleep: the game calls none of these.
	void SetRush() { SetClip("rush", true); }
	void SetSnake(bool isOn) { SetClip("snake", isOn); }
	void PlayJumpAnim() { Play("jump"); }

private:
	void Play(std::string_view clip);
	void SetClip(std::string_view clip, bool isOn);
	void SetWalking(bool isWalking);
	engine::Tween Fly(engine::Node &node, Vec2 to); // in its parent's frame
	void StopFlying();

	engine::Node &_drawing;
	engine::Figure *_figure; // none where the template is at fault
	const Vec2 _drawingHome;
	bool _isWalking = false;
};

}
