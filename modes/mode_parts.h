#pragma once

// What the windows of duels, chess and the challenges have in common. The layouts' half is in Common/modes.ui.

#include <string>
#include <string_view>
#include <vector>

#include "data/records/reward_show.h"
#include "ui/pane.h"

namespace Main {
struct BattleItemsCfg;
}

namespace Main::ModeParts {

// Fills a "ModeBox". `icon` is the stem of its three pictures, "box03".
void SetBox(JXLite::Pane box, SystemDefine::TaskDefine::TaskBoxState state, std::string_view icon,
			std::string_view title);
// Shows the window's "BoxTip" above a box, with the rewards ticked off if it has been opened.
void ShowBoxReward(JXLite::Pane window, const engine::ui::Element &box, std::vector<RewardShow> rewards,
				   SystemDefine::TaskDefine::TaskBoxState state);
void HideBoxRewardOnPress(JXLite::Pane window); // every frame

// Fills a "Portrait". An id without a row shows what every keeper begins with.
void SetPortrait(JXLite::Pane portrait, int avatarId, int frameId);

std::string WeatherText(const BattleItemsCfg &weather); // what a challenge's weather does

bool CheckLineup(); // false, with a toast, while nobody is in line

}
