#pragma once

#include <map>
#include <span>
#include <string_view>
#include <vector>

#include "battle/systems/system_base.h"
#include "engine/core/random.h"

namespace engine {
class Node;
}

namespace Main {
struct EmojiEventCfg;
}

namespace DOvid {

class AIBehaviors;
struct BehaviorTree;

// The machine as an opponent: one mind for its moves and one for the faces that it makes. Every battle sets both up and
// switches them off. What is missing for that is a line in the log, and the battle goes on.
class AISystem final : public SystemBase {
public:
	using SystemBase::SystemBase;
	using Weights = std::vector<std::vector<int>>; // pairs, of which the second number weighs

	void OnBattleBegin() override;
	void OnPrepare() override { EnableAI(false); }

	void EnableAI(bool enable);
	void Pause(); // these two only the moves
	void Resume();
	static int GetAILevel() { return 1; }

	void SetAIParams(BehaviorTree &tree, std::string_view variable, const Weights &weights); // the first one's share
	void SetAIParamsOnce(BehaviorTree &tree, std::string_view variable,
						 const Weights &weights); // 1 if the second is drawn

	void BattleEmojiEvent(std::span<const int> args); // the kind of event, and its numbers

private:
	engine::Node *CreateAIObject(std::string_view aiName);
	AIBehaviors *InitBehaviorTree(ECamp camp, engine::Node *opponent);
	void InitBehaviorSetting();
	void CheckEmoji(const Main::EmojiEventCfg &row);
	bool CheckSendTimes(const Main::EmojiEventCfg &row) const;

	AIBehaviors *_aiOpponent = nullptr, *_aiInteract = nullptr; // the world's
	engine::Random _random;
	std::vector<int> _emojiActions; // the rows that this robot knows
	std::map<int, int> _sendEmojiTimes;
	bool _enable = true;
};

}
