/*
 * Lets a journey hand heroes or items to the player, fill the line, and open the windows for
 * selling and unpacking. Its steps ask for the running game first, which throws if there is none,
 * and then go through the game's own managers. The window steps end once the window is set up.
 */
#include "tests/journeys/runner/hero_steps.h"

#include "data/records/purchases/treasure_chest_data.h"
#include "heroes/bag/box_reward_window.h"
#include "player/heroes/hero_role_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_tools.h"
#include "spare/goods_tips_window.h"
#include "tests/journeys/runner/numbers.h"
#include "tests/journeys/runner/player.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace journeys {

void LineUp(const std::vector<int> &cids) {
	HeroSystemManager &heroes = HeroSystemManager::Ins();
	// The place in the list is the location: 5 and 9 put hero 5 at 0 and hero 9 at 1. Locations
	// beyond the list are left as they are.
	for (int location = 0; location < std::ssize(cids); ++location) {
		const HeroData *hero = heroes.GetHeroByCid(cids[location]);
		// Equipping goes by the Uid of an owned hero, not by the cid, so a missing hero has to be
		// created first.
		HeroRoleManager::Ins().EquipHero((hero ? *hero : heroes.CreateHero(cids[location], true)).Uid, location);
	}
}

void AddHeroSteps(Steps &steps) {
	steps["own"] = [](Player &player, const engine::TextLine &line) {
		player.Game(); // which must be running
		for (size_t i = 1; i < line.words.size(); ++i)
			RewardTools::ReceiveCommonItem(NumberAt(line, i), "Journey", 1);
	};
	steps["line-up"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		std::vector<int> cids;
		for (size_t i = 1; i < line.words.size(); ++i)
			cids.push_back(NumberAt(line, i));
		LineUp(cids);
	};
	steps["sell"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		const int id = NumberAt(line, 1);
		// The window gets the full count that the player holds.
		VadoZavu::UIMgr().ShowWindow<GoodsTipsPresenter>(
			Args(std::function<void()>([] { engine::LogInfo("sold"); }),
				 ItemsStruct{id, SimDataManager::Ins().GetResItemNum(id)}));
	};
	steps["unpack"] = [](Player &player, const engine::TextLine &line) {
		player.Game();
		std::vector<RewardShow> rewards;
		// Pairs follow the box's number: "unpack 5 100001 20 100002 3" reads them at words 2 and
		// 4. A last id without a count is dropped.
		for (size_t i = 2; i + 1 < line.words.size(); i += 2)
			rewards.push_back(RewardTools::GetRewardShowById(NumberAt(line, i), NumberAt(line, i + 1)));
		auto &window = VadoZavu::UIMgr().ShowWindow<BoxRewardPresenter>(Args(TreasureChest()));
		window.SetBox("Main/Prefabs/chest");
		window.SetRewards(NumberAt(line, 1), rewards);
	};
}

}
