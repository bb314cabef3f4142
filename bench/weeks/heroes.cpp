// Whom the keeper raises, and who fights.
#include "bench/weeks/keeper.h"

#include "bench/weeks/prices.h"
#include "data/attr_type.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/tables/hero_rows.h"
#include "data/task_type.h"
#include "heroes/display/hero_labels.h"
#include "player/equipment/equip_costs.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "tasks/rules/task_manager.h"

using namespace Main;

namespace weeks {
namespace {

constexpr int Likeness = 102103;
constexpr int LevelsAhead = 3;		   // for so many the likenesses are kept
constexpr double WorthAChange = 1.05;  // so much stronger, for the favourite to be another than the fighter
constexpr double ForOtherHeroes = 0.1; // of the measure of prices
constexpr double ForTheTask = 0.5;

// Attack by the time between two throws, with what equipment and talents add. All gifts count the same.
double Strength(const HeroCfg &hero, int level) {
	const HeroData &fighter = *HeroTool::GetFighter();
	const int added = HeroTool::GetHpAndAtk(fighter).atk - HeroTool::GetHpAndAtk(*fighter.Config(), fighter.Lv).atk;
	const auto attributes = HeroTool::GetAttributeAfterCalLv(hero, level);
	const auto pause =
		std::ranges::find(attributes, static_cast<int>(DOvid::AttrType::ShootSpeed), &std::pair<int, int>::first);
	return static_cast<double>(HeroTool::GetHpAndAtk(hero, level).atk + added) / pause->second;
}

double Strength(const HeroData &hero) {
	return Strength(*hero.Config(), hero.Lv);
}

// With the cards that are there.
int LevelInReach(const HeroData &hero, int gold) {
	int level = hero.Lv, cards = hero.CardNum;
	while (const EquipLvCfg *step = StepFrom(*hero.Config(), level)) {
		gold -= GoldOf(step);
		cards -= step->UpUseCard;
		if (gold < 0 || cards < 0)
			break;
		++level;
	}
	return level;
}

// Who would be strongest once so much gold was theirs. They fight as soon as they have overtaken the fighter.
const HeroData &Strongest(int gold) {
	const HeroData &fighter = *HeroTool::GetFighter();
	const auto promise = [&](const HeroData *hero) {
		return Strength(*hero->Config(), LevelInReach(*hero, gold)) * (hero == &fighter ? WorthAChange : 1);
	};
	return *std::ranges::max(HeroSystemManager::Ins().GetAllUnlockedHeros(), {}, promise);
}

const EquipLvCfg *NextStep(const HeroData &hero) {
	return StepFrom(*hero.Config(), hero.Lv);
}

bool CanPay(const HeroData &hero) {
	const EquipLvCfg *step = NextStep(hero);
	return step && hero.CardNum >= step->UpUseCard && SimDataManager::Ins().CanAfford(EquipTool::ItemsOf(*step));
}

int LikenessesOf(const EquipLvCfg *step) {
	return step ? CountIn(EquipTool::ItemsOf(*step), Likeness) : 0;
}

int LikenessesKeptFor(const HeroData &hero) {
	int kept = 0;
	for (int level = hero.Lv; level < hero.Lv + LevelsAhead; ++level)
		kept += LikenessesOf(StepFrom(*hero.Config(), level));
	return kept;
}

// The favourite first: who plans ahead raises whoever will be strongest, others whoever fights. Then the cheapest, who
// may cost more while the day's task asks for levels.
const HeroData *NextToTrain(int goldAhead) {
	const HeroData &favourite = goldAhead > 0 ? Strongest(goldAhead) : *HeroTool::GetFighter();
	if (CanPay(favourite))
		return &favourite;
	const double share = OpenTask(TaskType::HeroUpgradeTimes) ? ForTheTask : ForOtherHeroes;
	const int spareLikenesses = std::max(Held(Likeness) - LikenessesKeptFor(favourite), 0);
	std::vector<const HeroData *> others = HeroSystemManager::Ins().GetAllUnlockedHeros();
	std::erase_if(others, [&](const HeroData *hero) {
		return !CanPay(*hero) || LikenessesOf(NextStep(*hero)) > spareLikenesses ||
			   !IsWorth(GoldOf(NextStep(*hero)), share);
	});
	const auto price = [](const HeroData *hero) { return GoldOf(NextStep(*hero)); };
	return others.empty() ? nullptr : std::ranges::min(others, {}, price);
}

std::string CardOf(const HeroData &hero) {
	std::vector<HeroItemShow> cards;
	for (const HeroData *each : HeroSystemManager::Ins().GetAllUnlockedHeros())
		cards.push_back(HeroTool::HeroData2HeroItemShow(*each));
	HeroTool::ListSort(cards, ESortType::Level, EOrderType::Ascending);
	return fmt::format("HeroV2Win/lab_locked/list/{}",
					   std::ranges::find(cards, hero.Cid, &HeroItemShow::Id) - cards.begin());
}

}

bool Keeper::CanTrain() const {
	return NextToTrain(_habits.goldAhead) != nullptr;
}

void Keeper::TrainHeroes() {
	while (const HeroData *hero = NextToTrain(_habits.goldAhead)) {
		OpenPageOf(*hero);
		while (NextToTrain(_habits.goldAhead) == hero)
			Pay({"HeroInfoWin/btn_upgrade"});
		StepBack();
	}
	if (const HeroData &strongest = Strongest(_habits.goldAhead);
		Strength(strongest) > Strength(*HeroTool::GetFighter()))
		SendToTheFront(strongest);
	GoHome();
}

void Keeper::OpenPageOf(const HeroData &hero) {
	Walk({"HeroV2Win/tag2", CardOf(hero), "HeroV2Win/pop_hero/btn_detail"});
}

void Keeper::SendToTheFront(const HeroData &hero) {
	OpenPageOf(hero);
	Walk({"HeroInfoWin/btn_equip_hero"});
	if (HeroTool::GetFighter() != &hero)
		throw journeys::Surprise(fmt::format("the hero {} can't be sent to the front", hero.Cid));
}

}
