// A task's title is its text with the row's numbers put in, some of them as words.
#include "data/task_type.h"
#include "tasks/rules/task_tool.h"

#include "data/tables/task_rows.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/tools/chapter_tools.h"

using std::to_string;

namespace Main::TaskTool {
namespace {

using Words = std::initializer_list<std::pair<int, const char *>>;

// The first key whose number matches is translated. An unlisted number gives an empty word, so the
// other words of the title keep their places.
std::string WordFor(int number, Words keys) {
	for (const auto &[known, key] : keys)
		if (known == number)
			return Tr(key);
	return {};
}

std::string CampName(int camp) {
	return WordFor(camp, {{0, "Common_Arbitrary"}, {1, "Hero_type_01"}, {2, "Hero_type_02"}});
}

std::string BoxName(int box) {
	return WordFor(box, {{0, "SHOP_BOX_Arbitrarily"},
						 {109, "SHOP_BOX_NORMAL"},
						 {108, "SHOP_BOX_HIGH"},
						 {107, "SHOP_BOX_SUPER"},
						 {201, "SHOP_BOX_SUPER_HIGH"}});
}

std::string QualityName(int quality) {
	return Tr(quality == 0 ? "Common_Arbitrary" : SimTools::GetQualityKey(quality));
}

// The cast comes before the division, so the hundredths survive: 499 becomes 4.99, where whole
// numbers would give 4.
std::string Money(int hundredths) {
	return fmt::format("{}", static_cast<float>(hundredths) / 100);
}

}

// Recharge is counted in hundredths, so both sides of its counter have to pass through here.
std::string GetProgress(TaskType kind, int progress) {
	return kind == TaskType::Recharge ? Money(progress) : to_string(progress);
}

// The number of words picks the call, as each is passed on its own. With none, or with more than
// three, the text comes back unfilled, so a fourth word would need a case here.
std::string GetTitle(const TaskCfg &task) {
	const std::string text = LanguageManager::Ins().GetTaskString(task.TipsLanguage);
	const std::vector<std::string> words = GetTitleParams(task);
	switch (words.size()) {
		case 1: return engine::FormatText(text, words[0]);
		case 2: return engine::FormatText(text, words[0], words[1]);
		case 3: return engine::FormatText(text, words[0], words[1], words[2]);
		default: return text;
	}
}

// GetTitle hands the words to the text in this order, so changing the order here means changing
// the texts too.
std::vector<std::string> GetTitleParams(const TaskCfg &task) {
	const int first = Parameter(task, 0), second = Parameter(task, 1);
	using enum TaskType;
	// clang-format off
	switch (KindOf(task)) { // no default: the compiler names a kind that is forgotten here
		case Level: case LevelLayer: {
			// One number of the row yields both chapter and level; LevelLayer adds its second
			// parameter as a third word.
			const auto [chapter, level] = SimTools::GetBoxChapterLevel(first);
			std::vector words{to_string(chapter), to_string(level)};
			if (KindOf(task) == LevelLayer)
				words.push_back(to_string(second));
			return words;
		}
		// Here the camp comes first and the number second; HeroUpgradeTimes has them the other way
		// round.
		case HeroUpgrade:      return {CampName(first), to_string(second)};
		case GetItems:         return {RewardTools::GetRewardShowById(first, second).Name, to_string(second)};
		case OpenTreasureBox:  return {to_string(first), BoxName(second)};
		case HeroUpgradeTimes: return {to_string(first), CampName(second)};
		case Recharge:         return {Money(first)};
		case CumulativeRechargeDays:
			// An amount of 0 takes a text of its own, while 499 gives $4.99.
			return {first == 0 ? LanguageManager::Ins().GetTaskString("Task_10038_1") : "$" + Money(first), to_string(second)};
		case PastWars: case CumulativeHeroLevel: case ActivateTree:
			return {to_string(first), to_string(second)};
		case FruitAttach: case FruitCompose: case HeroCompose:
			return {to_string(first), QualityName(second)};
		case PowerUpgrade: case Challenge: case BuyShopGoods: case GoldCost: case DiamondCost: case KillMonster:
		case Login: case ConsumeTicket: case WatchAdvertisement: case DailyChallenge: case Patrol: case HeroCombine:
			return {to_string(first)};
		case AllPeriodTask:
			return {};
	}
	// clang-format on
	return {}; // a kind that this version doesn't know
}

std::vector<std::string> GetTitleWearEquipment(const TaskCfg &task) {
	// Words only refers to its array, which lives as long as this local, so such a list can't be
	// returned from a function.
	const Words slots = {{0, "EQUIP_Arbitrarily"}, {1, "EQUIP_WEAPON"}, {2, "EQUIP_TOP"}, {3, "EQUIP_TROUSER"},
						 {4, "EQUIP_SHOE"},		   {5, "EQUIP_BELT"},	{6, "EQUIP_HEAD"}};
	return {to_string(Parameter(task, 0)), WordFor(Parameter(task, 1), slots)};
}

// Breeds 1 to 3 build their key from the number, so 2 asks for Pet_Type_2. 0 means any breed, and
// other numbers give an empty word.
std::vector<std::string> GetTitlePetIntoBattle(const TaskCfg &task) {
	constexpr int breeds = 3;
	const int breed = Parameter(task, 1);
	return {to_string(Parameter(task, 0)), breed >= 1 && breed <= breeds
											   ? LanguageManager::Ins().GetTaskString(fmt::format("Pet_Type_{}", breed))
											   : WordFor(breed, {{0, "EQUIP_Arbitrarily"}})};
}

}
