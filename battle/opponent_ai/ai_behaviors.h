#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "battle/opponent_ai/ai_interface.h"
#include "engine/core/signal.h"
#include "engine/world/component.h"

namespace engine {
struct TextLine;
}

namespace DOvid {

// What a tree of tasks is steered by: a switch, shared numbers and events. Nothing walks a tree, since none is ever on.
struct BehaviorTree {
	using Variables = std::map<std::string, float, std::less<>>;

	bool IsEnabled = true;
	Variables Shared;
	engine::Signal<std::string_view> OnEvent;

	void SetVariable(std::string_view name, float value); // only one that the tree has
};

// The mind on a node. Its template has a line for each level, with that tree's numbers:
//
//	ai-behaviors
//		level EmojiIndex=0 SurrenderRate=0
class AIBehaviors final : public engine::Component {
public:
	ECamp Camp = ECamp::None;
	BehaviorTree Tree;
	size_t Index = 0; // the level in force

	void Load(const engine::TextLine &line);
	void ActiveBehavior(ECamp camp, size_t level, BaseBattle &battle); // a level that it lacks only sets the camp
	void ActiveIndex(size_t index);									   // the tree is off, with fresh numbers
	AIInterface *GetAIInterface();									   // of its camp; none before ActiveBehavior

private:
	std::vector<BehaviorTree::Variables> _externalBehaviorTree;
	std::map<ECamp, AIInterface> _aiInterfaces;
};

}
