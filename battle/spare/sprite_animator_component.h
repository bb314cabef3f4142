#pragma once

#include <functional>
#include <string_view>

#include "battle/entities/components/base_component.h"
#include "engine/async/task.h"

namespace engine {
class Figure;
}

namespace DOvid {

class CombatEntity;

// For a fighter whose figure stands on his own node. The game's all have theirs on a child, so this would do nothing.
class SpriteAnimatorComponent final : public ComponentOf<CombatEntity> {
public:
	explicit SpriteAnimatorComponent(CombatEntity &entity);

	bool IsCanChangeDir = true;

	void UpdateAnimatorDir(int direction); // 1 looks to the right, -1 to the left
	void SetIdle();
	void SetWalk();
	int PlayAttackAnim(int count, float speed, const std::function<void()> &callback = {}); // milliseconds
	// Both call back when the clip is over, and not at all without one.
	engine::Task<> PlayBornAnim(std::function<void()> callback);
	engine::Task<> SetDie(std::function<void()> callback);

private:
	bool Has(std::string_view clip) const;
	engine::Task<> PlayThrough(std::string_view clip, std::function<void()> callback);

	engine::Figure *_animator;
};

}
