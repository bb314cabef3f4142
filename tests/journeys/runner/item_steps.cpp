#include "tests/journeys/runner/player.h"

#include "player/items/sim_data_manager.h"
#include "player/rewards/show_reward.h"

namespace journeys {
namespace {

int WholeNumber(const std::string &word) {
	const auto number = engine::ParseNumber(word);
	if (!number)
		throw Surprise("\"" + word + "\" is no number");
	return static_cast<int>(*number);
}

Main::SimDataManager &Items(Player &player) {
	player.Game(); // which must be running
	return Main::SimDataManager::Ins();
}

}

std::optional<std::string> ItemDiffers(Player &player, const engine::TextLine &line, const std::string &id) {
	const int held = Items(player).GetResItemNum(WholeNumber(id));
	if (held == WholeNumber(line.Word(3)))
		return std::nullopt;
	return fmt::format("the player has {} of item {}", held, id);
}

void AddItemSteps(Steps &steps) {
	steps["give"] = [](Player &player, const engine::TextLine &line) {
		Items(player).ChangeResItemNum(WholeNumber(line.Word(1)), WholeNumber(line.Word(2)), "Journey",
									   {.isShowSeniorReward = false});
	};
	steps["reward"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		Main::ShowRewardStruct show{.IsAddRwd = true};
		for (size_t word = 1; !line.Word(word).empty(); word += 2)
			show.RewardDic[WholeNumber(line.Word(word))] = WholeNumber(line.Word(word + 1));
		Main::SimTools::ShowReward(show, "Journey");
	};
	steps["fly"] = [](Player &player, const engine::TextLine &line) {
		const engine::Vec2 start(WholeNumber(line.Word(3)), WholeNumber(line.Word(4)));
		Items(player).ChangeResItemNum(
			WholeNumber(line.Word(1)), WholeNumber(line.Word(2)), "Journey",
			{.isFly = true, .uiPos = start, .isUpSpring = true, .isShowSeniorReward = false});
	};
}

}
