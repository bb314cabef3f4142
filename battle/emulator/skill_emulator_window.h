#pragma once

#include <optional>
#include <vector>

#include "ui/base_presenter.h"

namespace engine {
class Node;
}

namespace DOvid {

class CombatEntity;

// The panel of the program skill_emulator: a developer chooses a hero, and gives and takes skills by their ids. Until
// one is chosen the skills' buttons do nothing.
class SkillEmulatorPresenter : public JXLite::Window<> {
public:
	SkillEmulatorPresenter() : Window("SkillEmulatorWin", JXLite::UILayer::TopWin) {}

	void OnCreated() override;
	void OnUpdate(float seconds) override;

private:
	void ListHeroes();
	void Select(CombatEntity &hero);
	void AddSkills();
	void RemoveSkills();
	void ClearSkills();
	template <class Action> bool ForEachTypedSkill(Action action); // false when it stopped at one that isn't there
	std::string Typed(std::string_view field) const;
	void ShowTips(const std::string &content);

	engine::Ref<CombatEntity> _currentEntity;
	engine::Ref<engine::Node> _selectFlag;
	std::vector<int> _skillList; // those that were added here
	double _tipsEnd = 0;		 // unscaled seconds
};

}
