/*
 * Runs the life of one effect copy: Play starts it through the subclass's Begin, Advance counts it
 * down, and Park returns it to the manager's root. They share _secondsLeft, where a negative value
 * means that no end is set.
 */
#include "battle/effects/base_effect_node.h"

#include "battle/effects/effect_manager.h"
#include "data/tables/shared_rows.h"
#include "framework/jxlite_log.h"
#include "framework/utility/scene_tools.h"

namespace DOvid {

BaseEffectNode::BaseEffectNode(EffectManager &manager, const Main::EffectCfg &row, engine::Node &object)
	: EftCfg(row), Cid(row.ID), EftType(EffectType{row.Type}), Eobj(object),
	  Duration(static_cast<int>(Main::GetDuration(object, true, true) * 1000)), _manager(manager) {}

void BaseEffectNode::Play(const EffectArgs &args) {
	// Has to come before Begin, which may set the countdown through EndAfter.
	_secondsLeft = Endless;
	if (!Eobj || !Begin(args))
		_manager.ReleaseEffect(*this);
}

void BaseEffectNode::Stop() {
	if (EftCfg.IsLoop == 1)
		_manager.ReleaseEffect(*this);
}

// The first false must be acted on: 0.01 s left minus 0.02 s gives -0.01, which the next call
// would take for endless.
bool BaseEffectNode::Advance(float seconds) {
	if (_secondsLeft < 0)
		return true;
	_secondsLeft -= seconds;
	return _secondsLeft > 0;
}

void BaseEffectNode::Park() {
	_secondsLeft = Endless;
	if (Eobj->Parent() != &_manager.ShowRoot())
		Eobj->SetParent(_manager.ShowRoot(), false);
	OnRelease();
}

bool BaseEffectNode::EndAfterDuration() {
	if (EftCfg.IsLoop == 1)
		return true;
	if (Duration < 0) {
		JXLite::Debugger::LogError(JXLite::LogKey::DEV5, "ID:", Cid, " 特效配置不循环但获取特效持续时间为负数");
		return false;
	}
	EndAfter(static_cast<float>(Duration) / 1000);
	return true;
}

}
