/*
 * Changes what the player holds, straight away, through the reward display or by way of an advert,
 * and compares a held count with what a journey expects. Numbers come from the words of the line,
 * and the steps need a running game, since the managers they use belong to it. The advert step
 * leaves its prize in a shared offer, which pays it out when the advert calls back.
 */
#include "services/adverts/is_sdk.h"
#include "tests/journeys/runner/numbers.h"
#include "tests/journeys/runner/player.h"

#include "framework/singleton.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/show_reward.h"
#include "player/time/time_tools.h"
#include "ui/common/advertisement_window.h"
#include "ui/common/pop_up_tools.h"

namespace journeys {
namespace {

Main::SimDataManager &Items(Player &player) {
	player.Game(); // which must be running
	return Main::SimDataManager::Ins();
}

// Plays the part of a feature that pays for an advert.
struct AdvertOffer : JXLite::Singleton<AdvertOffer>, engine::Living, JXLite::IIsRewardedVideo {
	// What the advert reports is ignored: the prize is the one that the "advert" step set last.
	void OnRewardedVideoAdRewarded(const std::string &, const std::string &, int, bool) override {
		Main::SimTools::ShowReward(prize, "Journey");
	}

	Main::ShowRewardStruct prize{.IsAddRwd = true};
};

void LogChoice(Main::EAdConfirmType choice) {
	// Indexed by the number of the choice, so the order must stay that of the enum.
	constexpr const char *names[] = {"watch", "cancel", "card"};
	engine::LogInfo("advert: {}", names[static_cast<int>(choice)]);
}

}

// Word 2 is the item and word 3 the exact count; more than that differs too. The id only serves
// the message.
std::optional<std::string> ItemDiffers(Player &player, const engine::TextLine &line, const std::string &id) {
	const int held = Items(player).GetResItemNum(NumberAt(line, 2));
	if (held == NumberAt(line, 3))
		return std::nullopt;
	return fmt::format("the player has {} of item {}", held, id);
}

void AddItemSteps(Steps &steps) {
	steps["give"] = [](Player &player, const engine::TextLine &line) {
		// The second number is a change and not a total: "give 100003 -5" takes five away.
		Items(player).ChangeResItemNum(NumberAt(line, 1), NumberAt(line, 2), "Journey", {.isShowSeniorReward = false});
	};
	steps["reward"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		Main::ShowRewardStruct show{.IsAddRwd = true};
		// Ids and counts alternate until the words run out: "reward 100001 500 100002 10" shows
		// two rewards. An id named twice keeps its last count.
		for (size_t word = 1; !line.Word(word).empty(); word += 2)
			show.RewardDic[NumberAt(line, word)] = NumberAt(line, word + 1);
		Main::SimTools::ShowReward(show, "Journey");
	};
	steps["need"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		Main::PopUpTools::CheckResLackPop(NumberAt(line, 1), NumberAt(line, 2));
	};
	steps["advert"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		AdvertOffer &offer = AdvertOffer::Ins();
		// Set before the dialog opens, as the payment may come at any time after. It replaces the
		// prize of an earlier offer.
		offer.prize.RewardDic = {{NumberAt(line, 1), NumberAt(line, 2)}};
		Main::ADTool::CheckOrShowAdConfirmDialog(line.text.value_or(""), offer, LogChoice);
	};
	steps["card"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		Main::PlayerDB &record = Main::PlayerManager::Ins().PlayerData;
		auto &deadline = line.Word(1) == "advert" ? record.AdMonthCardDeadline : record.DiamondMonthCardDeadline;
		// A negative number puts the deadline in the past, which makes a card that has run out.
		// Any word but "advert" means the diamond card.
		deadline = Main::CommonTools::GetUtcTimeStamp() + NumberAt(line, 2);
	};
	steps["fly"] = [](Player &player, const engine::TextLine &line) {
		const engine::Vec2 start(NumberAt(line, 3), NumberAt(line, 4));
		// "fly 100001 500 540 1400" adds 500 of the item and starts the flight at (540, 1400).
		Items(player).ChangeResItemNum(
			NumberAt(line, 1), NumberAt(line, 2), "Journey",
			{.isFly = true, .uiPos = start, .isUpSpring = true, .isShowSeniorReward = false});
	};
}

}
