#include "battle/balls/base_ball_entity.h"
#include "battle/drops/drop_item_system.h"
#include "battle/entities/combat_entity.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/shots/global_shot_manager.h"
#include "battle/shots/shoot_manager.h"
#include "battle/systems/selected_system.h"
#include "data/enum_names.h"
#include "hub/guide/guide_manager.h"
#include "tests/journeys/runner/battle_steps.h"

using namespace DOvid;

namespace journeys {
namespace {

using Answer = std::optional<std::string>;
using Values = std::map<std::string, std::string>;

// Whether all of the line's "wave=3", "HP<500" and "Frozen>0" hold.
bool Holds(const engine::TextLine &line, const std::function<std::string(const std::string &)> &valueOf) {
	for (const auto &[name, wanted] : line.values)
		if (valueOf(name) != wanted)
			return false;
	for (const std::string &word : line.words)
		if (const size_t sign = word.find_first_of("<>"); sign != word.npos) {
			const double value = std::stod(valueOf(word.substr(0, sign))), limit = std::stod(word.substr(sign + 1));
			if (word[sign] == '<' ? value >= limit : value <= limit)
				return false;
		}
	return true;
}

Answer Compare(const engine::TextLine &line, const Values &values) {
	const auto valueOf = [&](const std::string &name) {
		if (!values.contains(name))
			throw Surprise("nothing is known about \"" + name + "\"");
		return values.at(name);
	};
	std::string seen = "it is";
	for (const auto &[name, value] : values)
		seen += " " + name + "=" + value;
	return Holds(line, valueOf) ? Answer() : seen;
}

Values StateOf(MainBattle &battle) {
	const PlayerEntity &player = battle.Entities().Player();
	return {{"state", std::string(Main::NameOf(battle.GetBattleState()))},
			{"wave", std::to_string(battle.GetCurrTurnNum())},
			{"level", std::to_string(player.ExpLv)},
			{"silver", std::to_string(player.SilverCoin)},
			{"speed", fmt::format("{}", battle.GetEngine().clock.timeScale)},
			{"monsters", std::to_string(battle.Entities().Monsters().size())}};
}

Values BallsOf(MainBattle &battle) {
	const std::vector<BaseBallEntity *> &balls = battle.Entities().BallEntities();
	const auto waiting = std::ranges::count(balls, EBallStatus::Waiting, &BaseBallEntity::Status);
	return {{"all", std::to_string(balls.size())},
			{"waiting", std::to_string(waiting)},
			{"flying", std::to_string(std::ssize(balls) - waiting)}};
}

Answer HeldDiffers(MainBattle &battle, const std::string &id, const std::string &level) {
	const SelectedSystem &held = battle.GetSystem<SelectedSystem>();
	std::string seen = "the hero holds";
	bool hasIt = false;
	for (const EquipedItems *items : {&held.SelectedBalls, &held.SelectedProps})
		for (const EquipedItemPtr &item : *items) {
			seen += fmt::format(" {} at {},", item->BattleItemId, item->Level);
			if (std::to_string(item->BattleItemId) != id)
				continue;
			if (std::to_string(item->Level) == level)
				return {};
			hasIt = true;
		}
	return !hasIt && level == "0" ? Answer() : seen + " and no more";
}

Answer AttributesDiffer(const CombatEntity &fighter, const engine::TextLine &line) {
	std::string seen = "it has";
	const auto valueOf = [&](const std::string &name) {
		const std::string value = std::to_string(fighter.GetAttValue(AttributeNamed(name)));
		seen += " " + name + "=" + value;
		return value;
	};
	return Holds(line, valueOf) ? Answer() : seen;
}

}

void AddBattleQuestions(Questions &questions) {
	questions["guide"] = [](Player &player, const engine::TextLine &,
							const std::string &id) -> std::optional<std::string> {
		const engine::ui::Element *step = player.TryFind("GuideWin/step");
		const int running = Main::GuideManager::Ins().CurGuideId;
		if (std::to_string(running) == id && (running == 0 || (step && step->IsShown())))
			return std::nullopt;
		return fmt::format("the guide is at step {}", running);
	};
	questions["battle"] = [](Player &player, const engine::TextLine &line, const std::string &) {
		return Compare(line, StateOf(BattleOf(player)));
	};
	questions["balls"] = [](Player &player, const engine::TextLine &line, const std::string &) {
		return Compare(line, BallsOf(BattleOf(player)));
	};
	questions["holds"] = [](Player &player, const engine::TextLine &line, const std::string &id) {
		return HeldDiffers(BattleOf(player), id, line.Word(3));
	};
	questions["drops"] = [](Player &player, const engine::TextLine &, const std::string &wanted) {
		const std::string count = std::to_string(BattleOf(player).GetSystem<DropItemSystem>().AllDropItems().size());
		return count == wanted ? Answer() : "there are " + count;
	};
	questions["shots"] = [](Player &player, const engine::TextLine &, const std::string &wanted) {
		const std::string count = std::to_string(BattleOf(player).Shots().Globals().ActiveBullets);
		return count == wanted ? Answer() : "there are " + count;
	};
	questions["hero"] = [](Player &player, const engine::TextLine &line, const std::string &) {
		return AttributesDiffer(FighterOf(player, "hero"), line);
	};
	questions["monster"] = [](Player &player, const engine::TextLine &line, const std::string &row) {
		return AttributesDiffer(FighterOf(player, row), line);
	};
}

}
