/*
 * Connects the panel's buttons to the skills of one chosen hero. Select keeps the hero, marks him
 * and redraws the list; the add and remove buttons pass the typed ids through ForEachTypedSkill,
 * which checks each id before acting on it. The skills added here are remembered, so that
 * ClearSkills can take them away again.
 */
#include "battle/emulator/skill_emulator_window.h"

#include <charconv>
#include <ranges>

#include <fmt/ranges.h>

#include "battle/entities/entity_factory.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/opponent/two_camps.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/battle_window.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/core/log.h"
#include "engine/ui/text_input.h"

using namespace JXLite;
using DOvid::BattleWindow::Battle;

namespace DOvid {
namespace {

constexpr double TipSeconds = 3;

// Unscaled time lets a tip run out even while the battle's clock is slowed or stopped.
double UnscaledNow() {
	return Battle().GetEngine().clock.Now(engine::TimeKind::Unscaled);
}

}

void SkillEmulatorPresenter::OnCreated() {
	Child<engine::ui::TextInput>("field_monster/text_input").SetText("10010");
	OnClick("btn_entities", [this] {
		SetVisible("entities", !Child("entities").IsVisible());
		ListHeroes();
	});
	OnClick("btn_add_skill", [this] { AddSkills(); });
	OnClick("btn_remove_skill", [this] { RemoveSkills(); });
	OnClick("btn_clear_skills", [this] { ClearSkills(); });
	OnClick("btn_add_monster", [this] { ShowTips("增加怪物ID：" + Typed("field_monster")); }); // it only says so
}

// Level-ups change the skills too.
void SkillEmulatorPresenter::OnUpdate(float) {
	SetVisible("tip", UnscaledNow() < _tipsEnd);
	SetText("text_skills", fmt::format("{}", fmt::join(TwoCamps::GetEntitySkills(_currentEntity.Get()), "<br>")));
}

void SkillEmulatorPresenter::ListHeroes() {
	const std::vector<HeroEntity *> &heroes = Battle().Entities().Heros();
	// The callback holds its own copy of the list, so its indices fit the row count given here.
	FillList("list_entities", heroes.size(), [this, heroes](int index, Pane row) {
		HeroEntity *hero = heroes[static_cast<size_t>(index)];
		row.SetTitle("btn_entity", std::to_string(hero->ID));
		row.SetPage("btn_entity/colour", hero == _currentEntity.Get() ? "jade" : "steel");
		row.OnClick("btn_entity", [this, hero] { Select(*hero); });
	});
}

void SkillEmulatorPresenter::Select(CombatEntity &hero) {
	// This must be set before ListHeroes runs, which colours the row of the current hero.
	_currentEntity = hero;
	SetTitle("btn_entities", fmt::format("M-{}", hero.ID));
	// The old mark goes first, or two marks would stand after a second choice.
	if (_selectFlag)
		_selectFlag->Destroy();
	_selectFlag = EntityFactory::CreateOthersItem(Battle(), "SelectFlag", *hero.EntityObj);
	ListHeroes();
}

template <class Action> bool SkillEmulatorPresenter::ForEachTypedSkill(Action action) {
	if (!_currentEntity)
		return false;
	// The parts are views into this text, so it has to outlive the loop.
	const std::string text = Typed("field_skill");
	for (const std::string_view part : engine::Split(text, ',')) {
		int id = 0;
		const bool isNumber =
			std::from_chars(part.data(), part.data() + part.size(), id).ptr == part.data() + part.size();
		if (!isNumber || !VadoZavu::TableMgr().GetTable<Main::SkillCfg>().Find(id)) {
			engine::LogInfo("技能ID不存在");
			return false;
		}
		// Ids are acted on as they are read. In "11,abc,12", with 11 in the table, 11 is done, abc
		// stops the loop and 12 is never reached; what was done stays done, but the caller shows
		// no tip.
		action(id);
	}
	return true;
}

void SkillEmulatorPresenter::AddSkills() {
	const auto add = [this](int id) {
		// Typing 11,11 adds the skill once. Only skills added here are compared, not those that
		// the hero has from elsewhere.
		if (std::ranges::count(_skillList, id) > 0)
			return;
		_currentEntity->GetSkillComponent().AddSkill(id);
		_skillList.push_back(id);
	};
	if (ForEachTypedSkill(add))
		ShowTips(fmt::format("怪物{}增加技能ID：{}", _currentEntity->ID, Typed("field_skill")));
}

void SkillEmulatorPresenter::RemoveSkills() {
	// Works on skills from elsewhere too; erasing an id that isn't in the list does nothing.
	const auto remove = [this](int id) {
		_currentEntity->GetSkillComponent().RemoveSkill(id);
		std::erase(_skillList, id);
	};
	if (ForEachTypedSkill(remove))
		ShowTips(fmt::format("怪物{}移除技能ID：{}", _currentEntity->ID, Typed("field_skill")));
}

void SkillEmulatorPresenter::ClearSkills() {
	if (!_currentEntity)
		return;
	// The newest goes first. The list is emptied only after the loop that reads it, and skills
	// from elsewhere stay.
	for (const int id : std::views::reverse(_skillList))
		_currentEntity->GetSkillComponent().RemoveSkill(id);
	_skillList.clear();
	ShowTips(fmt::format("怪物{}清空技能", _currentEntity->ID));
}

std::string SkillEmulatorPresenter::Typed(std::string_view field) const {
	return Inside(field).Child<engine::ui::TextInput>("text_input").GetText();
}

void SkillEmulatorPresenter::ShowTips(const std::string &content) {
	SetText("text_tip", content);
	// A new tip replaces the old one and starts the three seconds again.
	_tipsEnd = UnscaledNow() + TipSeconds;
}

}
