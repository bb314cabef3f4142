#pragma once

#include "battle/battle_config.h"
#include "engine/world/component.h"

namespace engine {
class Label;
class Sprite;
struct TextLine;
}

namespace Main {
struct ItemsCfg;
}

namespace DOvid {

class BaseBattle;

// One thing that a monster has dropped. It hops aside; then silver flies to its counter, and a twin flame counts down
// and waits for a tap before it flies to the hero. Below it are a sprite and a label.
class DropItem final : public engine::Component {
public:
	static constexpr std::string_view Tag = "Drop"; // a press on a node with it doesn't aim

	void Load(const engine::TextLine &line);
	void Init(BaseBattle &battle, const Main::ItemsCfg &item, int number, Vec2 position);
	void SetFly2Player() { _canFly2Player = true; }
	void OnFrame() override;
	void OnRelease();

	int ItemId() const;
	int Number() const { return _number; }
	bool IsSilver() const;
	bool IsFusionBall() const;
	bool IsWaiting() const { return IsFusionBall() && _isDropComplete && !_canFly2Player; } // for its tap

private:
	void SetPicture();
	void SetEffect();
	void DoRandomDropAnim();
	void CheckPlayerDown();
	void CheckFlyPlayer();
	void FlyTo(Vec2 goal);
	void GetReward();

	engine::Ref<BaseBattle> _battle;
	const Main::ItemsCfg *_itemCfg = nullptr;
	int _number = 0;
	engine::Sprite *_sprite = nullptr;
	engine::Label *_timeText = nullptr;
	engine::Node *_effectObj = nullptr; // a child
	float _fusionBallDropTime = 0;		// seconds until it comes by itself
	bool _isDropComplete = false, _canFly2Player = false;
};

}
