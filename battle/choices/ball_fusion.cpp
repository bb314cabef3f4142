/*
 * Finds out which carried balls can be fused by the table's recipes, fuses them, and hands out
 * levels to items that still lack some. Nothing is cached: each question is answered from the
 * current selection. Evolve and Merge both go through Combine, which needs both materials at the
 * top level, so their recipes should come from GetEvolutions or GetMerges on the same selection.
 * Split takes its candidates from FindRaisable and raises them one level at a time.
 */
#include "battle/choices/ball_fusion.h"

#include "battle/systems/selected_system.h"
#include "data/records/progress/level_data.h"
#include "data/tables/battle_rows.h"
#include "data/tables/table_manager.h"
#include "framework/utility/id_factory.h"
#include "framework/va_dozavu.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/tools/random_tools.h"

using namespace Main;
using namespace GameConfig::GlobalConfig;
using DOvid::DOvidConfig::ItemMaxLevel;

namespace DOvid {
namespace {

using enum EBattleItemType;

std::vector<Recipe> RecipesFrom(const std::vector<int> &balls, EBattleItemType kind) {
	std::vector<Recipe> possible;
	for (const BattleItemsCfg &row : JXLite::VadoZavu::TableMgr().GetTable<BattleItemsCfg>()) {
		if (EBattleItemType{row.Type} != kind)
			continue;
		for (const Recipe &recipe : XBallTools::RecipesOf(row)) {
			// A recipe of a ball with itself needs that id twice in the list; one copy mustn't
			// serve as both materials.
			const int copies = recipe.first == recipe.second ? 2 : 1;
			if (std::ranges::count(balls, recipe.first) >= copies && std::ranges::count(balls, recipe.second) >= copies)
				possible.push_back(recipe);
		}
	}
	return possible;
}

struct Raisable {
	std::vector<int> ids;
	int levels = 0; // that they lack in all
};

// The tutorial raises only the balls that it wants to grow next.
Raisable FindRaisable(const SelectedSystem &carried, bool isGuide) {
	const std::vector<int> guided = GlobalInts(Q7FissionIdLimit);
	Raisable raisable;
	for (const auto *items : {&carried.SelectedBalls, &carried.SelectedProps})
		for (const auto &item : *items) {
			// Only balls can be barred; props stay raisable in the tutorial too.
			const bool isBarred =
				isGuide && items == &carried.SelectedBalls && std::ranges::count(guided, item->BattleItemId) == 0;
			if (item->Level >= ItemMaxLevel || isBarred)
				continue;
			raisable.ids.push_back(item->BattleItemId);
			// Two items that lack 1 and 2 levels give 3, the most raises that can be handed out
			// before all are full.
			raisable.levels += ItemMaxLevel - item->Level;
		}
	return raisable;
}

// Each rate is a count and its weight. Counts above the limit are left out before the draw: with a
// limit of 2 and counts 1, 3 and 5, only 1 remains. If none does, the limit itself is taken.
int DrawLevels(const std::vector<std::vector<int>> &rates, int most) {
	std::vector<int> counts, weights;
	for (const std::vector<int> &rate : rates)
		if (rate.at(0) <= most) {
			counts.push_back(rate[0]);
			weights.push_back(rate.at(1));
		}
	return counts.empty() ? most : counts[static_cast<size_t>(CommonTools::WeightRandom(weights))];
}

}

std::vector<int> BallFusion::TopBalls() const {
	std::vector<int> ids;
	for (const auto &ball : _carried.SelectedBalls)
		if (ball->Level == ItemMaxLevel)
			ids.push_back(ball->BattleItemId);
	return ids;
}

std::vector<Recipe> BallFusion::GetEvolutions() const {
	return RecipesFrom(TopBalls(), EvolveBall);
}

std::vector<Recipe> BallFusion::GetMerges() const {
	return RecipesFrom(GetMergeCandidates(), MergeBall);
}

// A second copy is listed only where two of a kind fuse.
std::vector<int> BallFusion::GetMergeCandidates() const {
	std::vector<int> candidates;
	for (const int id : TopBalls()) {
		// Asking with two copies of just this ball finds only recipes of the ball with itself.
		const int most = RecipesFrom({id, id}, MergeBall).empty() ? 1 : 2;
		// Balls that came from a merge are left out, so they can't be merged again.
		if (XBallTools::KindOf(id) != MergeBall && std::ranges::count(candidates, id) < most)
			candidates.push_back(id);
	}
	return candidates;
}

int BallFusion::GetSplitNum(bool isGuide) const {
	return std::min(FindRaisable(_carried, isGuide).levels, GlobalInt(Q7FissionNumbLimit));
}

std::optional<Recipe> BallFusion::FindRecipe(int one, int other) {
	for (const BattleItemsCfg &row : JXLite::VadoZavu::TableMgr().GetTable<BattleItemsCfg>())
		if (const EBattleItemType kind{row.Type}; kind == EvolveBall || kind == MergeBall)
			for (const Recipe &recipe : XBallTools::RecipesOf(row))
				if (recipe.IsOf(one, other))
					return recipe;
	return std::nullopt;
}

// The order within a pair doesn't matter, so Evolve doesn't record the same two balls again the
// other way round.
bool BallFusion::CheckSelectEvolutionBall(int one, int other) {
	const std::vector<std::vector<int>> &known = SimDataManager::Ins().LevelDB().EvolutionBallIds;
	return std::ranges::any_of(known, [=](const std::vector<int> &pair) {
		return std::ranges::count(pair, one) > 0 && std::ranges::count(pair, other) > 0;
	});
}

// The level returned is the one that the result really has, which is above 1 if it raised a copy.
int BallFusion::Evolve(const Recipe &recipe) {
	const int level = Combine(recipe, 1);
	if (!CheckSelectEvolutionBall(recipe.first, recipe.second))
		SimDataManager::Ins().LevelDB().EvolutionBallIds.Edit(
			[&](auto &pairs) { pairs.push_back({recipe.first, recipe.second}); });
	return level;
}

void BallFusion::Merge(const Recipe &recipe) {
	Combine(recipe, ItemMaxLevel);
}

// A grown ball is picked like any other, so it may raise a copy. Then it has no materials of its own.
int BallFusion::Combine(const Recipe &recipe, int resultLevel) {
	auto &balls = _carried.SelectedBalls;
	const auto first = _carried.GetBallEquipedItemWithId(recipe.first, ItemMaxLevel);
	// Leaving out the first ball makes a recipe of two equal balls find the other copy. Both must
	// be there, as the result is used without a test. They are fetched before the removal because
	// the merge record needs them.
	const auto second = *std::ranges::find_if(balls, [&](const auto &ball) {
		return ball != first && ball->BattleItemId == recipe.second && ball->Level == ItemMaxLevel;
	});
	_carried.RemoveBalls({recipe.first, recipe.second});
	// Counted after the materials are gone. From four balls two remain: a new ball makes three and
	// gets a record, while a raised copy leaves two and gets none.
	const size_t others = balls.size();
	if (resultLevel == 1)
		resultLevel = _carried.AddBattleItemCfg(XBallTools::Row(recipe.result));
	else
		_carried.CreatNewSelectItem(recipe.result, resultLevel, JXLite::IdFactory::NewGuid(), MergeBall);
	if (balls.size() > others)
		_carried.AddMergeRecord(first, second, balls.back());
	return resultLevel;
}

std::vector<int> BallFusion::Split(bool isGuide, const std::vector<std::vector<int>> &rates) {
	const int most = GetSplitNum(isGuide);
	const std::vector<int> preferred = isGuide ? GlobalInts(Q7FissionIdLimit) : std::vector<int>();
	std::vector<int> ids = FindRaisable(_carried, isGuide).ids, raised;
	// The tutorial hands out all it can, otherwise the number is drawn. Neither exceeds the levels
	// that are lacking, so ids can't run out before the loop ends.
	for (int left = isGuide ? most : DrawLevels(rates, most); left > 0; --left) {
		// The order of the preferred list decides: its first ball that can still be raised gets
		// every level until it is full. Outside the tutorial the list is empty and each draw is
		// random.
		const auto wanted = std::ranges::find_first_of(preferred, ids);
		const int id = wanted != preferred.end()
						   ? *wanted
						   : ids[static_cast<size_t>(CommonTools::RandomRange(0, static_cast<int>(ids.size())))];
		raised.push_back(id);
		// A full item leaves the list, so later rounds can't choose it.
		if (Raise(id))
			ids.erase(std::ranges::find(ids, id));
	}
	return raised;
}

bool BallFusion::Raise(int itemId) {
	auto &items = XBallTools::KindOf(itemId) == PassiveProp ? _carried.SelectedProps : _carried.SelectedBalls;
	// Copies at the top level are skipped, so a second copy of the same ball can still be found.
	// The caller must pass an id that has one to raise.
	const auto item = std::ranges::find_if(
		items, [itemId](const auto &held) { return held->BattleItemId == itemId && held->Level < ItemMaxLevel; });
	_carried.SelectItemUpgrade(items, static_cast<int>(item - items.begin()));
	// The iterator is used again after the upgrade, so SelectItemUpgrade mustn't add to or remove
	// from this list.
	return (*item)->Level == ItemMaxLevel;
}

}
