// Two small abilities for entities whose templates have the parts for them.
#pragma once

#include "battle/entities/components/base_component.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"

namespace DOvid {

// Knows the picture of an entity that is drawn as one, its child "Sprite".
class SpriteComponent final : public BaseComponent {
public:
	explicit SpriteComponent(engine::Node &entityObj) {
		if (const engine::Node *child = entityObj.Child("Sprite"))
			SpriteRender = child->Get<engine::Sprite>();
	}

	engine::Sprite *SpriteRender = nullptr;
};

// Plays an entity's own feedback, "TurnRed", by switching it on anew.
class MMPlayComponent final : public BaseComponent {
public:
	explicit MMPlayComponent(engine::Node &entityObj) : _turnRed(entityObj.FindBelow("TurnRed")) {}

	void PlayTurnRed() {
		if (!_turnRed)
			return;
		_turnRed->SetActive(false);
		_turnRed->SetActive(true);
	}

private:
	engine::Node *_turnRed;
};

}
