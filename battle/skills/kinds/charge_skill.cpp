/*
 * Keeps a hero's cast open after Prepare, looking at his state once a frame.
 */
#include "battle/skills/kinds/charge_skill.h"

#include "battle/entities/components/state_component.h"
#include "engine/async/scheduler.h"
#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {

Task<> ChargeSkill::Execute(HitInfo, Ref<CombatEntity>) {
	if (Owner->Type != EntityType::Hero) {
		JXLiteLog::LogError("冲锋单位不是怪物!");
		co_return;
	}
	co_await Prepare();
	// A hero who isn't moving by now ends the cast at once.
	while (Owner->GetStateComponent()->GetStateType() == StateType::Move)
		co_await engine::NextFrame();
}

}
