#pragma once

namespace DOvid {

class BaseBattle;

// TO BUILD
class SkillListTool {
public:
	explicit SkillListTool(BaseBattle &) {}
};

}
