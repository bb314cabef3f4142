#pragma once

namespace Main::GameConfig {

// The windows that may greet the player on entering the city, in the order in which they open.
enum class EnterGamePopView {
	WinBox = 0,
	TrophyChange = 1,
	FuncUnlock = 2,
	FirstRecharge = 3,
	GiftPackPush = 4,
	CheckIn = 5,
	MonthCard = 6,
	AdMonthCard = 7,
	MonthCardReward = 8
};

}
