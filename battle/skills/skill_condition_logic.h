#pragma once

namespace DOvid {

class BaseBattle;

// TO BUILD
class SkillConditionLogic {
public:
	explicit SkillConditionLogic(BaseBattle &) {}
	void SelectSkillBegin() {}
	void SelectSkillEnd() {}
};

}
