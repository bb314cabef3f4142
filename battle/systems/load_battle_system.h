#pragma once

#include "battle/systems/system_base.h"
#include "engine/async/scheduler.h"

namespace DOvid {

// Gives what loading has put into the world one frame to start before the battle begins.
class LoadBattleSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;

	engine::Task<> OnLoading() override { co_await engine::NextFrame(); }
};

}
