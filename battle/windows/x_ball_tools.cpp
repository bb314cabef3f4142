#include "battle/windows/x_ball_tools.h"

#include "data/tables/battle_rows.h"

namespace DOvid::XBallTools {

std::span<const int> GetBattleItemSkills(const Main::BattleItemsCfg &item, int level) {
	const int index = item.Type == 0 || item.Type == 3 ? 0 : level - 1;
	if (index < 0 || index >= std::ssize(item.SkillEffect))
		return {};
	return item.SkillEffect[static_cast<size_t>(index)];
}

}
