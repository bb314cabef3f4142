// Gives a hero or a rare thing the whole screen for a moment. The tasks needn't be awaited. They end when the showcase
// that they opened has closed; at once when nothing is shown, or when it joins the queue of one that is open.
#pragma once

#include "engine/async/task.h"
#include "player/rewards/reward_display.h"

namespace Main::ShowSeniorRewardTool {

engine::Task<> ShowSeniorRewardWarp(int id, bool isAlwayShow); // otherwise as its row's FirstShow says
engine::Task<> ShowSeniorReward(int id, SeniorRewardShowType showType);

}
