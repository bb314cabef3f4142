/*
 * Draws the item ids offered at a level-up. Draw and DrawAnother build fresh pools of balls and
 * props from what is carried, and TakeFrom moves one id at a time out of them into the offer, by
 * weight. The pools are copies, so an offer changes nothing that is carried. HasOthers has to be
 * true for the last offer before DrawAnother is called with it.
 */
#include "battle/choices/item_offer.h"

#include "battle/choices/x_ball_tools.h"
#include "battle/systems/selected_system.h"
#include "data/game_config.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/va_dozavu.h"
#include "player/rewards/reward_tools.h"

using namespace Main;
using JXLite::VadoZavu;

namespace DOvid {
namespace {

using enum EBattleItemType;

constexpr int BallPool = 1; // in a level's weights; any other number means the props
constexpr int CarriedWeightFactor = 2;

bool Has(const std::vector<int> &ids, int id) {
	return std::ranges::find(ids, id) != ids.end();
}

bool Holds(const EquipedItems &items, int id, int leastLevel = 1) {
	return std::ranges::any_of(items,
							   [=](const auto &item) { return item->BattleItemId == id && item->Level >= leastLevel; });
}

// With a free slot, every ordinary row that isn't at its top. Grown balls, and without a slot all, can only be raised.
std::vector<int> Pool(const EquipedItems &carried, int slots, EBattleItemType ordinary) {
	// Room counts the slots in use, whatever level their items have.
	const bool hasRoom = std::ssize(carried) < slots;
	std::vector<int> pool;
	if (hasRoom)
		for (const BattleItemsCfg &row : VadoZavu::TableMgr().GetTable<BattleItemsCfg>())
			if (EBattleItemType{row.Type} == ordinary && !Holds(carried, row.ID, DOvidConfig::ItemMaxLevel))
				pool.push_back(row.ID);
	// With room, ordinary items below the top are already in from the table, so only grown balls
	// are added here. Without room this loop is the sole source, and nothing new can turn up.
	for (const auto &item : carried) {
		const int id = item->BattleItemId;
		if (item->Level < DOvidConfig::ItemMaxLevel &&
			(!hasRoom || (XBallTools::KindOf(id) == EvolveBall && !Has(pool, id))))
			pool.push_back(id);
	}
	return pool;
}

bool DrawsBall(int fightLevel) {
	const FightLvCfg *row = VadoZavu::TableMgr().GetTableData<FightLvCfg>(fightLevel);
	if (!row || row->SkillTypeWeigh.empty())
		return true;
	// A pair is {kind, weight}. With {1, 70} and {2, 30} the weights are 70 and 30, and index 0,
	// drawn in 70 of 100 cases, means a ball.
	std::vector<int> weights;
	for (const std::vector<int> &pair : row->SkillTypeWeigh)
		weights.push_back(pair.at(1));
	return row->SkillTypeWeigh[static_cast<size_t>(CommonTools::WeightRandom(weights))][0] == BallPool;
}

}

std::vector<int> ItemOffer::Draw(int fightLevel, const std::vector<int> &scripted) const {
	constexpr size_t size = DOvidConfig::RandomItemNum;
	Pools pools = GetPools();
	std::vector<int> offer;
	for (const int id : scripted)
		if (Has(pools.balls, id) || Has(pools.props, id))
			offer.push_back(id);
	// A script with more available ids than the offer has places is returned whole, not cut.
	if (offer.size() >= size)
		return offer;

	// Past this branch the offer and the pools together hold more ids than there are places.
	// TakeFrom only moves an id from one to the other, so the loop below can't run out.
	if (offer.size() + pools.balls.size() + pools.props.size() <= size) {
		offer.insert(offer.end(), pools.balls.begin(), pools.balls.end());
		offer.insert(offer.end(), pools.props.begin(), pools.props.end());
		offer.resize(size, GameConfig::CombatCoin);
	}
	while (offer.size() < size)
		offer.push_back(TakeFrom(pools, fightLevel));
	return offer;
}

std::vector<int> ItemOffer::DrawAnother(int fightLevel, const std::vector<int> &last) const {
	std::vector<int> offer = Draw(fightLevel);
	// The comparison ignores order. The replacement comes from pools without any id of the last
	// offer, so one new card is enough to make a difference.
	if (std::ranges::is_permutation(offer, last)) {
		Pools others = GetPools(last);
		offer.back() = TakeFrom(others, fightLevel);
	}
	return offer;
}

bool ItemOffer::HasOthers(const std::vector<int> &last) const {
	const Pools others = GetPools(last);
	return !others.balls.empty() || !others.props.empty();
}

ItemOffer::Pools ItemOffer::GetPools(const std::vector<int> &without) const {
	Pools pools{GetBallRandomPool(), GetPropRandomPool()};
	for (std::vector<int> *pool : {&pools.balls, &pools.props})
		std::erase_if(*pool, [&](int id) { return Has(without, id); });
	return pools;
}

int ItemOffer::TakeFrom(Pools &pools, int fightLevel) const {
	// The kind that was drawn gives way when its pool is empty: a ball draw without balls takes a
	// prop, and the reverse.
	const bool isBall = DrawsBall(fightLevel) ? !pools.balls.empty() : pools.props.empty();
	std::vector<int> &pool = isBall ? pools.balls : pools.props;
	std::vector<int> weights;
	for (const int id : pool) {
		const bool isCarried = Holds(_carried.SelectedBalls, id) || Holds(_carried.SelectedProps, id);
		// A carried item with a SkillWeigh of 50 counts as 100, which favours raising over taking
		// something new.
		weights.push_back(XBallTools::Row(id).SkillWeigh * (isCarried ? CarriedWeightFactor : 1));
	}
	const auto drawn = pool.begin() + CommonTools::WeightRandom(weights);
	const int id = *drawn;
	pool.erase(drawn);
	return id;
}

std::vector<int> ItemOffer::GetBallRandomPool() const {
	return Pool(_carried.SelectedBalls, DOvidConfig::BALL_MAX_NUM, NormalBall);
}

std::vector<int> ItemOffer::GetPropRandomPool() const {
	return Pool(_carried.SelectedProps, DOvidConfig::PROP_MAX_NUM, PassiveProp);
}

// An item at its top level answers 0 too, but the pools don't offer one.
int ItemOffer::CheckHasEquipContainLv(int itemId) const {
	for (const EquipedItems *items : {&_carried.SelectedProps, &_carried.SelectedBalls})
		for (const auto &item : *items)
			if (item->BattleItemId == itemId && item->Level < DOvidConfig::ItemMaxLevel)
				return item->Level;
	return 0;
}

std::vector<int> ItemOffer::GetBallCarryList(int itemId) const {
	const std::vector<Recipe> recipes = XBallTools::GetFusionListWithId(itemId);
	std::vector<int> partners;
	// A partner counts at any level, and is listed once for each recipe that matches.
	for (const auto &ball : _carried.SelectedBalls)
		for (const Recipe &recipe : recipes)
			if (recipe.IsOf(ball->BattleItemId, itemId))
				partners.push_back(ball->BattleItemId);
	return partners;
}

}
