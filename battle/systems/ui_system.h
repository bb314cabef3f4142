#pragma once

#include "battle/systems/system_base.h"

namespace DOvid {

// TO BUILD
class UISystem final : public SystemBase {
public:
	using SystemBase::SystemBase;
	void SetCoin(int) {}
	void SetExp(int /* current */, int /* needed */, int /* level */) {}
	void SetTimeVisible(bool) {}
	void RefreshTime(int) {}
	void ShowBossComing() {}
	void SetPlayerBeAttacked() {}
};

}
