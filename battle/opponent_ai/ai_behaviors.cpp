/*
 * Holds the starting numbers of each level and copies one set into the live tree when that level
 * is chosen.
 */
#include "battle/opponent_ai/ai_behaviors.h"

#include "battle/systems/base_battle.h"
#include "engine/core/text_tree.h"

namespace DOvid {

void BehaviorTree::SetVariable(std::string_view name, float value) {
	// A name that the tree lacks is passed over in silence, so the template decides which settings
	// count.
	if (const auto variable = Shared.find(name); variable != Shared.end())
		variable->second = value;
}

void AIBehaviors::Load(const engine::TextLine &line) {
	// Levels are numbered by their order in the template, from 0.
	for (const engine::TextLine &level : line.children) {
		BehaviorTree::Variables &variables = _externalBehaviorTree.emplace_back();
		for (const auto &[name, text] : level.values)
			variables[name] = level.Number(name);
	}
}

void AIBehaviors::ActiveBehavior(ECamp camp, size_t level, BaseBattle &battle) {
	Camp = camp;
	if (level >= _externalBehaviorTree.size())
		return;
	_aiInterfaces.insert_or_assign(camp, AIInterface(camp, battle));
	ActiveIndex(level);
}

void AIBehaviors::ActiveIndex(size_t index) {
	// A copy, so later changes to the tree leave the template's numbers intact; at() throws for an
	// index without a level.
	Tree.Shared = _externalBehaviorTree.at(index);
	Tree.IsEnabled = false;
	Index = index;
}

AIInterface *AIBehaviors::GetAIInterface() {
	const auto found = _aiInterfaces.find(Camp);
	return found == _aiInterfaces.end() ? nullptr : &found->second;
}

}
