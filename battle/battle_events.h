// Names of the battle's events on the bus of named events. Whatever happens many times a second is a plain call
// instead.
#pragma once

#include <string_view>

namespace DOvid {

// Of battles in rounds; the campaign sends none.
namespace BattleEventType {
constexpr std::string_view ReadyTurnEnd = "MsgReadyTurnEnd";
constexpr std::string_view BattleRoundStart = "MsgBattleRoundStart", BattleRoundEnd = "MsgBattleRoundEnd";
}

namespace BattleEntityEvent {
constexpr std::string_view MapLoadFinish = "MapLoadFinish";
}

}
