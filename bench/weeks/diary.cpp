/*
 * Keeps the books of a played game by comparing what the player holds now with what was held at
 * the last look. Count puts the differences into _flows, from which the daily lines, the sums and
 * the verdict are drawn. A day runs from BeginDay, which remembers the totals so far, to EndDay,
 * which counts once more and prints what was added. PrintSums and Judge use the level rewards as
 * the last EndDay booked them, so they belong after it.
 */
#include "bench/weeks/diary.h"

#include "data/event_ids.h"
#include "data/records/heroes/equip_system_data.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/progress/level_data.h"
#include "data/tables/hero_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/equipment/equip_system_manager.h"
#include "player/heroes/hero_system_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"

using namespace Main;

namespace weeks {
namespace {

// All belongings share one map by id: pieces of equipment lie below FirstItem, items from there
// on, and heroes, counted by their cards, from FirstHero on.
constexpr int FirstItem = 100000, FirstHero = 500000;
constexpr int DaysToFindAUse = 7;
constexpr double LeastShareOfLevels = 0.9;

std::map<int, int> Belongings() {
	std::map<int, int> held;
	for (const ItemsStruct &item : SimDataManager::Ins().GetAllItems())
		held[item.Id] = item.Num;
	for (const HeroData *hero : HeroSystemManager::Ins().GetAllUnlockedHeros())
		held[hero->Cid] = hero->CardNum;
	for (const EquipData *piece : EquipSystemManager::Ins().GetAllEquips())
		++held[piece->Cid];
	return held;
}

// The marks of the seven evenings open their chests by being there.
bool IsMadeToBeSpent(int id) {
	return id >= FirstItem && id != GameConfig::SevenDayActivity;
}

// Flushed at once, so that a long run can be followed and a crash loses no line.
void Print(const std::string &line) {
	fmt::print("{}\n", line);
	std::fflush(stdout);
}

}

void Diary::BeginDay() {
	if (++_day == 1)
		Print("| Day | Level of the story | Hero | Attack | Player level | Talents | Cards | Battles | Won | Gold "
			  "gained | Minutes |\n|---|---|---|---|---|---|---|---|---|---|---|");
	// The totals run on through all days, so a day's gain is the later total less this one. The
	// battles and wins start again at 0.
	_today = {.goldBefore = _flows[GameConfig::Gold].gained, .cardsBefore = CardsGained()};
}

bool Diary::Count() {
	// Sees only the net change between two calls: 5 gained and 5 spent in between go unnoticed.
	// The first call books all that the player starts with as gained.
	std::map<int, int> held = Belongings();
	// New things get an empty flow first, so that the loop below meets them as well as those that
	// are gone, for which held[id] gives 0.
	for (const auto &[id, count] : held)
		_flows.try_emplace(id);
	bool hasChanged = false;
	for (auto &[id, flow] : _flows) {
		// With 5 held before and 3 now, the change is -2 and spent grows by 2.
		const int change = held[id] - std::exchange(flow.held, held[id]);
		(change > 0 ? flow.gained : flow.spent) += std::abs(change);
		hasChanged |= change != 0;
		if (flow.gained > 0 && flow.firstDay == 0)
			flow.firstDay = _day;
		if (flow.held < 0)
			Complain(fmt::format("the count of {} is below 0", id));
	}
	for (const EquipData *piece : EquipSystemManager::Ins().GetDressedEquip())
		_worn.insert(piece->Cid);
	return hasChanged;
}

int Diary::CardsGained() const {
	int cards = 0;
	for (const auto &[id, flow] : _flows)
		cards += id >= FirstHero ? flow.gained : 0;
	return cards;
}

int64_t Diary::Spent() const {
	int64_t spent = 0;
	for (const auto &[id, flow] : _flows)
		spent += flow.spent;
	return spent;
}

void Diary::WatchLevels() {
	JXLite::VadoZavu::EventMgr().AddListener(EventConfig::OnProsperityUpgrade, _listening,
											 [this] { _paidLevels.insert(PlayerManager::Ins().GetLv()); });
}

void Diary::BookLevels() {
	// Built anew each time from the whole table, or every evening would add the same rewards
	// again.
	_levelRewards.clear();
	for (const PlayerExpCfg &row : JXLite::VadoZavu::TableMgr().GetTable<PlayerExpCfg>()) {
		if (row.ID == 1 || row.ID > PlayerManager::Ins().GetLv())
			continue;
		for (const std::vector<int> &reward : row.Reward) {
			Due &due = _levelRewards[reward[0]];
			// At level 3, with 100 gold for each level and only level 3 among the paid ones, 200
			// are owed and 100 paid.
			due.owed += reward[1];
			due.paid += _paidLevels.contains(row.ID) ? reward[1] : 0;
		}
	}
}

void Diary::NoteBattle(int level, bool isWon) {
	++_today.battles;
	_today.wins += isWon;
	const auto [siege, isFirst] = _sieges.try_emplace(level);
	// The names are bound by position, so they must keep the order of the members of Siege.
	auto &[battles, dayWon, attack] = siege->second;
	if (isFirst)
		attack = HeroTool::GetHpAndAtk(*HeroTool::GetFighter()).atk;
	// Once won, a level's record stands: a defeat and then a win on day 2 leave 2 battles and day
	// 2, whatever follows. Later battles count for the day alone.
	if (dayWon > 0)
		return;
	++battles;
	dayWon = isWon ? _day : 0;
}

void Diary::Complain(const std::string &what) {
	// The text itself is the key, so the same complaint with another number in it is told again.
	if (_complaints.insert(what).second)
		Print(fmt::format("WRONG on day {}: {}", _day, what));
}

void Diary::EndDay(double minutes) {
	// Must come before the line is printed, or the last gains of the day would fall to the next.
	Count();
	_tasks.EndDay(_day);
	BookLevels();
	const HeroData &hero = *HeroTool::GetFighter();
	const TechnologyData &talents = JXLite::VadoZavu::DBMgr().Load<TechnologyData>();
	Print(fmt::format("| {} | {} | {} {} | {} | {} | {} | {} | {} | {} | {} | {:.0f} |", _day,
					  *SimDataManager::Ins().LevelDB().CurrentLevel, Tr(hero.Config()->HeroName), hero.Lv,
					  HeroTool::GetHpAndAtk(hero).atk, PlayerManager::Ins().GetLv(),
					  talents.UnLockNormalTechs->size() + talents.UnLockSpecialTechs->size(),
					  CardsGained() - _today.cardsBefore, _today.battles, _today.wins,
					  _flows[GameConfig::Gold].gained - _today.goldBefore, minutes));
}

void Diary::PrintSums() const {
	Print("\n| Level | Attack on getting there | Battles | Won on day |\n|---|---|---|---|");
	for (const auto &[level, siege] : _sieges)
		Print(fmt::format("| {} | {} | {} | {} |", level, siege.attack, siege.battles,
						  siege.dayWon > 0 ? std::to_string(siege.dayWon) : "not yet"));
	Print("\n| Thing | Gained | Spent |\n|---|---|---|");
	for (const auto &[id, flow] : _flows)
		Print(fmt::format("| {} | {} | {} |", id, flow.gained, flow.spent));
	_tasks.Print();
	Print("\n| Reward of levels | Paid | Owed |\n|---|---|---|");
	for (const auto &[id, due] : _levelRewards)
		Print(fmt::format("| {} | {} | {} |", id, due.paid, due.owed));
}

void Diary::Judge() {
	for (const auto &[id, flow] : _flows) {
		if (id < FirstItem && !_worn.contains(id))
			Complain(fmt::format("the piece {} was gained and never worn", id));
		// What first came on day 22 is not yet judged on day 28, after 6 days; what came on day 21
		// is.
		if (IsMadeToBeSpent(id) && flow.gained > 0 && flow.spent == 0 && _day - flow.firstDay >= DaysToFindAUse)
			Complain(fmt::format("{} was gained and never of use", id));
	}
	for (const std::string &task : _tasks.Hopeless())
		Complain(fmt::format("\"{}\" is out of reach", task));
	// Without any gold owed both sides are 0 and nothing is said.
	if (const Due &gold = _levelRewards[GameConfig::Gold]; gold.paid < LeastShareOfLevels * gold.owed)
		Complain(fmt::format("levels paid {} of {} gold", gold.paid, gold.owed));
}

}
