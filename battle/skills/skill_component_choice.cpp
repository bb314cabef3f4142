// Around every choice the hero's balls and props lose their skills, and get those of their present levels.
#include "battle/skills/skill_component.h"

#include "battle/balls/base_ball_entity.h"
#include "battle/choices/x_ball_tools.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/selected_system.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;

namespace DOvid {
namespace {

// Sparks keep the skill with which they were made.
std::vector<BaseBallEntity *> PickedBalls(const HeroEntity &hero) {
	// The list is this function's own vector, so dropping entries from it leaves the hero's balls
	// alone. A ball without an EquipItem is dropped too, and that test comes first because the
	// second one reads through the pointer.
	std::vector<BaseBallEntity *> balls = hero.GetBallComponent().GetAllBall(false);
	std::erase_if(balls, [](const BaseBallEntity *ball) {
		return !ball->EquipItem() || ball->EquipItem()->ItemType == EBattleItemType::MiniBall;
	});
	return balls;
}

// A missing row, a row without SkillEffect and a level without skills each end in a log line and
// an empty span, so callers can loop over the result without a further check.
std::span<const int> GetBattleItemSkillId(const EquipedItem &item) {
	const auto *row = JXLite::VadoZavu::TableMgr().GetTableData<Main::BattleItemsCfg>(item.BattleItemId);
	if (!row || row->SkillEffect.empty()) {
		JXLiteLog::LogError("道具没有技能，请检查");
		return {};
	}
	const std::span<const int> ids = XBallTools::GetBattleItemSkills(*row, item.Level);
	if (ids.empty())
		JXLiteLog::LogError("道具技能ID错误，请检查: ", item.BattleItemId);
	return ids;
}

// The InsID of each added skill is noted on the prop, since OnSelectSkillBegin finds the skills to
// remove by that list alone. An id below 1 is logged and skipped, and the ids after it are still
// tried.
void GivePropSkills(EquipedItem &prop, SkillComponent &skills) {
	const std::span<const int> ids = GetBattleItemSkillId(prop);
	if (ids.empty())
		JXLiteLog::LogError("道具ID = ", prop.BattleItemId, " 没有技能，请检查");
	for (const int id : ids)
		if (id < 1)
			JXLiteLog::LogError("道具ID = ", prop.BattleItemId, " 的技能ID错误，请检查");
		else if (const BaseSkill *skill = skills.AddSkill(id))
			prop.SkillInsIDs.push_back(skill->InsID);
}

}

void SkillComponent::OnSelectSkillBegin() {
	if (!Hero())
		return;
	Enabled = true;
	// The exchange empties the ball's list before the first removal. The loop runs over the old
	// list, so nothing that RemoveSkillByInsId does to the ball can upset it, and a second call
	// finds nothing left to remove.
	for (BaseBallEntity *ball : PickedBalls(*Hero()))
		for (const int insId : std::exchange(ball->SkillInsIDS, {}))
			RemoveSkillByInsId(insId);
	for (const EquipedItemPtr &prop : _entity.Battle.GetSystem<SelectedSystem>().SelectedProps)
		for (const int insId : std::exchange(prop->SkillInsIDs, {}))
			RemoveSkillByInsId(insId);
}

void SkillComponent::OnSelectSkillEnd() {
	if (!Hero())
		return;
	const SelectedSystem &held = _entity.Battle.GetSystem<SelectedSystem>();
	for (const EquipedItemPtr &item : held.SelectedBalls) {
		BaseBallEntity *ball = Hero()->GetBallComponent().GetBallByEquipInsID(item->SelectInsId);
		if (!ball || item->ItemType == EBattleItemType::MiniBall)
			continue;
		ball->UpdateSkillIDS(Hero()->AddBallSkill(GetBattleItemSkillId(*item)));
		ball->UpdatePeripheralsItems();
	}
	for (const EquipedItemPtr &prop : held.SelectedProps)
		GivePropSkills(*prop, *this);
	// This comes after the balls and props have their skills, so that the new skills are already
	// there when BattleItemChanged is raised.
	_entity.Battle.Conditions().BattleItemAdded();
}

}
