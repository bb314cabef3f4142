#pragma once

#include "engine/world/node.h"

namespace DOvid {

class BaseBattle;
class BaseSkill;

// A telegraph: it shows where a skill is about to strike. It belongs to its skill, which destroys its node.
class EarlyWarning final : public engine::Component {
public:
	// Hidden, from a row of Effect.txt. Nothing for 0, or where the row or its template is missing.
	static EarlyWarning *Create(BaseBattle &battle, int effectId);

	void Show(const BaseSkill &skill);
	void Hide();
};

}
