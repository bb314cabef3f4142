/*
 * Adds one configured change to an attribute of the owner, at once and whatever the target.
 */
#include "battle/skills/kinds/change_attr_skill.h"

#include "framework/jxlite_log.h"

using engine::Ref;
using engine::Task;
using JXLite::JXLiteLog;

namespace DOvid {

Task<> ChangeAttrSkill::DoSkill(HitInfo hitInfo, Ref<CombatEntity> target) {
	BeginCast(hitInfo, target.Get());
	// BeginCast has already run, so a row that is too short still begins a cast but changes
	// nothing.
	if (Config.TypeParams.empty() || Config.TypeParams[0].size() < 3) {
		JXLiteLog::LogError("Skill ", ID, " needs three numbers in TypeParams");
		return {};
	}
	const std::vector<float> &change = Config.TypeParams[0];
	Owner->AttrComponent.AddValue(
		{AttrType{static_cast<int>(change[0])}, AttrParamFlag{static_cast<int>(change[1])}, change[2]});
	return {};
}

}
