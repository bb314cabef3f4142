/*
 * Gives the other camp two minds, one to play and one to send emojis. At the start of the battle
 * both are made from templates, switched off and given numbers by AI level and a drawn robot.
 * Battle events then pass through BattleEmojiEvent, which picks the matching table rows, and
 * CheckEmoji, which applies the robot's list, the limit and chance before it signals the second
 * tree.
 */
#include "battle/opponent_ai/ai_system.h"

#include "battle/opponent_ai/ai_behaviors.h"
#include "battle/systems/base_battle.h"
#include "data/game_config.h"
#include "data/tables/battle_enums.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/assets/sim_cache_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "hub/guide/guide_manager.h"
#include "player/tools/effect_tools.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

constexpr int RobotCount = 3;

// Needs at least one argument, the kind of event; the rest are its facts, held against the row's
// EventPara. Each case checks both lengths before it reads, so a short row or event simply doesn't
// match.
bool Answers(const EmojiEventCfg &row, std::span<const int> args) {
	const std::vector<int> &para = row.EventPara;
	const auto has = [&](size_t argCount, size_t paraCount) {
		return args.size() >= argCount && para.size() >= paraCount;
	};
	// Both ends belong to the range, and it reads two numbers from low on.
	const auto isWithin = [&](int value, size_t low) { return value >= para[low] && value <= para[low + 1]; };
	switch (EmojiEvent{args[0]}) {
		case EmojiEvent::RoundSettlement:
		case EmojiEvent::FirstCombine: return has(3, 2) && para[0] == args[1] && para[1] == args[2];
		// The first parameter picks which HP is tested. With parameters 1, 20, 50 and facts 35,
		// 80, the 35 is tested and lies within 20 to 50.
		case EmojiEvent::HpValue: return has(3, 3) && isWithin(para[0] == 1 ? args[1] : args[2], 1);
		case EmojiEvent::HpDif: return has(3, 2) && isWithin(args[1], 0);
		case EmojiEvent::RoundClear: return has(3, 1) && para[0] == args[1];
		case EmojiEvent::MonsterEnter: return has(2, 1) && para[0] == args[1];
		case EmojiEvent::PlayerEmoji:
		case EmojiEvent::UpCaptainLevel: return true;
	}
	return false;
}

// The weight is the second number of a pair; a short pair or a negative weight counts as 0. For
// {1, 30} and {2, 70}, place 1 gives 0.7. A total of 0 or a place beyond the list gives 0.
float ShareOf(const AISystem::Weights &weights, size_t place) {
	const auto weightOf = [](const std::vector<int> &pair) { return pair.size() < 2 ? 0 : std::max(pair[1], 0); };
	float total = 0;
	for (const std::vector<int> &pair : weights)
		total += static_cast<float>(weightOf(pair));
	return total > 0 && place < weights.size() ? static_cast<float>(weightOf(weights[place])) / total : 0;
}

float Rate(int perTenThousand) {
	return static_cast<float>(perTenThousand) / GameConfig::PERCENT_W;
}

void Switch(AIBehaviors *mind, bool isOn) {
	if (mind)
		mind->Tree.IsEnabled = isOn;
}

}

void AISystem::OnBattleBegin() {
	_random = Battle.GetEngine().random; // a copy: what sleeps mustn't change the battle's luck
	// The trees must exist before InitBehaviorSetting, since activating a level resets the
	// variables that it fills.
	_aiOpponent = InitBehaviorTree(ECamp::Opponent, CreateAIObject("AIOpponent"));
	_aiInteract = InitBehaviorTree(ECamp::Opponent, CreateAIObject("AIInteract"));
	InitBehaviorSetting();
	EnableAI(false);
}

engine::Node *AISystem::CreateAIObject(std::string_view aiName) {
	const auto asset = SimCacheManager::Ins().GetAssets(CommonTools::AIOpponentPath(aiName));
	return asset ? &asset->Instantiate(Battle.GetEngine().world.FindOrAdd("XRoot")) : nullptr;
}

AIBehaviors *AISystem::InitBehaviorTree(ECamp camp, engine::Node *opponent) {
	// A missing template only costs its mind: null is kept, and the users of both pointers check
	// for it.
	AIBehaviors *mind = opponent ? opponent->Get<AIBehaviors>() : nullptr;
	if (mind)
		mind->ActiveBehavior(camp, 0, Battle);
	else if (opponent)
		JXLiteLog::LogError(opponent->name, " has no ai-behaviors");
	return mind;
}

void AISystem::InitBehaviorSetting() {
	const AILevelCfg *level = VadoZavu::TableMgr().GetTable<AILevelCfg>().Find(GetAILevel());
	// Returns before the robot is drawn, so without a level row no emoji list is taken over
	// either.
	if (!level)
		return JXLiteLog::LogError("AI level cfg not found ", GetAILevel());
	const int robotId = _random.Int(1, RobotCount + 1);
	if (const auto *robot = VadoZavu::TableMgr().GetTableData<AiRobotCfg>(robotId))
		_emojiActions = robot->EmojiEvent;
	JXLiteLog::Log("---AIRobot ID:", robotId);
	// Checked only after the emoji list is set, because that list serves the other mind.
	if (!_aiOpponent)
		return;
	SetAIParams(_aiOpponent->Tree, "CreateHeroRandomPercent", level->AISummonWeight);
	SetAIParams(_aiOpponent->Tree, "CombineHeroRandomPercent", level->AIMergeWeight);
	SetAIParamsOnce(_aiOpponent->Tree, "ChangeHeroPercent", level->AIReplaceWeight1);
	SetAIParamsOnce(_aiOpponent->Tree, "ChangeHero2Percent", level->AIReplaceWeight2);
}

void AISystem::SetAIParams(BehaviorTree &tree, std::string_view variable, const Weights &weights) {
	// The tree gets the share itself, here that of the first pair.
	tree.SetVariable(variable, ShareOf(weights, 0));
}

void AISystem::SetAIParamsOnce(BehaviorTree &tree, std::string_view variable, const Weights &weights) {
	// Here the draw is made now and the tree gets its result, 1 or 0, which then stands. A share
	// of 0.7 for the second pair gives 1 in about seven of ten battles.
	tree.SetVariable(variable, _random.Real(0, 1) < ShareOf(weights, 1) ? 1 : 0);
}

void AISystem::EnableAI(bool enable) {
	// Stores the new value and compares the old one, so a repeated call leaves the trees alone.
	if (std::exchange(_enable, enable) == enable)
		return;
	Switch(_aiOpponent, enable);
	Switch(_aiInteract, enable);
}

void AISystem::Pause() {
	// Stops only the playing mind; emojis go on. _enable isn't touched, so while it is true,
	// EnableAI(true) does nothing and Resume is the way back.
	Switch(_aiOpponent, false);
}

void AISystem::Resume() {
	Switch(_aiOpponent, true);
}

void AISystem::BattleEmojiEvent(std::span<const int> args) {
	if (args.empty())
		return;
	// Relies on RoundSettlement and UpCaptainLevel being the lowest and highest values of the
	// enum.
	if (const EmojiEvent kind{args[0]}; kind < EmojiEvent::RoundSettlement || kind > EmojiEvent::UpCaptainLevel)
		return JXLiteLog::LogError("表情事件没有类型为", args[0], "的配置");
	// Every matching row is tried on its own, so one event can send several emojis.
	for (const EmojiEventCfg &row : VadoZavu::TableMgr().GetTable<EmojiEventCfg>())
		if (!row.Event.empty() && row.Event[0] == args[0] && Answers(row, args))
			CheckEmoji(row);
}

void AISystem::CheckEmoji(const EmojiEventCfg &row) {
	if (!GuideManager::CheckGuideCombatComplete() || !_aiInteract || std::ranges::count(_emojiActions, row.ID) == 0)
		return;
	// The draw comes last, so a random number is used only for a row that may still be sent.
	if (!CheckSendTimes(row) || _random.Real(0, 1) > Rate(row.EmojiRate))
		return;
	BehaviorTree &tree = _aiInteract->Tree;
	// Both numbers are set before the event goes out, so that whoever hears it finds those of this
	// row.
	tree.SetVariable("EmojiIndex", static_cast<float>(row.ID));
	tree.SetVariable("SurrenderRate", Rate(row.SurrenderRate));
	tree.OnEvent.Send("Emoji");
	++_sendEmojiTimes[row.ID];
}

bool AISystem::CheckSendTimes(const EmojiEventCfg &row) const {
	const auto sent = _sendEmojiTimes.find(row.ID);
	// With a Limit of 2, a row passes after one sending and fails after two.
	return sent == _sendEmojiTimes.end() || sent->second < row.Limit;
}

}
