/*
 * Counts each player's picks of captain's skills and draws offers from what the counts still
 * allow. OnPlayerCreated has to come first, since it makes the pool and the event list by which a
 * player is found later. CalSeletableSkills filters that pool and draws from the rest;
 * SelectSkillList then raises the count and has the skill applied, so the next offer sees the new
 * limits and prerequisites. AISelect goes the same way without a window.
 */
#include "battle/captain/skill_selection_manager.h"

#include "battle/battle_manager.h"
#include "battle/captain/skill_selection_window.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/game_manager.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/systems/base_battle.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "framework/jxlite_log.h"
#include "player/data_manager.h"
#include "player/heroes/hero_role_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_tools.h"
#include "player/tools/random_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;
namespace GlobalConfig = GameConfig::GlobalConfig;

namespace DOvid {
namespace {

constexpr int CaptainSkill = 3; // the type of its rows
constexpr size_t OfferSize = 3;

const Table<BattleItemsCfg> &AllItems() {
	return VadoZavu::TableMgr().GetTable<BattleItemsCfg>();
}

const BattleItemsCfg *FindOrComplain(int id) {
	const BattleItemsCfg *item = AllItems().Find(id);
	if (!item)
		JXLiteLog::LogError("技能配置表错误 SkillList ID : ", id);
	return item;
}

int CountIn(const SkillSelectionManager::Picks &picks, int id) {
	const auto found = picks.find(id);
	return found == picks.end() ? 0 : found->second;
}

// Leaves the items of one quality. Each that occurs is as likely as any other.
void CalQuality(std::vector<const BattleItemsCfg *> &items) {
	std::set<int> qualities;
	for (const BattleItemsCfg *item : items)
		qualities.insert(item->SkillQuality);
	// There must be at least one item, or there is no quality to step to. CalSeletableSkill keeps
	// to this because its pool is never drawn empty.
	const int drawn = *std::next(qualities.begin(), CommonTools::RandomRange(0, static_cast<int>(qualities.size())));
	std::erase_if(items, [drawn](const BattleItemsCfg *item) { return item->SkillQuality != drawn; });
}

}

SkillSelectionManager::SkillSelectionManager(BaseBattle &battle)
	: ResidueRefreshTimes(GlobalInt(GlobalConfig::XSelectSkillTimes, 0, 0)),
	  ResidueGetAllTimes(GlobalInt(GlobalConfig::XSelectSkillTimes, 0, 1)), _battle(battle) {}

SkillSelectionManager &SkillSelectionManager::Of(const BaseBattle &battle) {
	return battle.Game().GetBattleManager().SkillSelection();
}

// Every captain's skill enters the pool with a count of 0, and the keys then stay. A second call
// for the same player keeps the counts already there.
void SkillSelectionManager::OnPlayerCreated(int playerInsID) {
	Picks &pool = _skillRandomPools[playerInsID];
	for (const BattleItemsCfg &item : AllItems())
		if (item.Type == CaptainSkill)
			pool.try_emplace(item.ID);
	_eventDics.try_emplace(playerInsID);
}

// Counts go back to 0 but the keys stay, because offers walk them and SelectSkillList refuses an
// id that isn't a key. As limits are shared, this frees the skills for the other players too.
void SkillSelectionManager::PlayerFail(int playerInsID) {
	if (const auto pool = _skillRandomPools.find(playerInsID); pool != _skillRandomPools.end())
		for (auto &[id, count] : pool->second)
			count = 0;
}

// Offers

void SkillSelectionManager::Upgrade(int upgradeLv) {
	if (!_battle.IsFinished())
		VadoZavu::UIMgr().ShowWindow<SkillSelectionPresenter>(Args(upgradeLv));
}

SkillSelectionManager::Offer SkillSelectionManager::CalSeletableSkills(int playerInsID) {
	const auto pool = _skillRandomPools.find(playerInsID);
	if (pool == _skillRandomPools.end())
		return {};
	Items eligible;
	for (const auto &[id, count] : pool->second) {
		const BattleItemsCfg *item = FindOrComplain(id);
		if (!item)
			return {};
		// A prerequisite of 0 means none. Otherwise this same player must have picked it; another
		// player's pick doesn't count.
		const bool isPrepared = item->PrerequisiteSkill == 0 || CountIn(pool->second, item->PrerequisiteSkill) > 0;
		if (std::string left;
			GetLeftTargetSkill(id, left) && isPrepared && PlayerManager::Ins().PlayerData.CupNum >= item->Unlock)
			eligible.push_back(item);
	}
	if (eligible.size() < OfferSize) {
		JXLiteLog::LogError("可选技能不足", OfferSize, "个");
		return {};
	}
	Offer offer;
	// Each draw takes its item out of eligible, so no skill comes twice, and the size test above
	// makes sure there are enough.
	while (offer.size() < OfferSize)
		offer.push_back(CalSeletableSkill(eligible));
	return offer;
}

// Quality is drawn first, then an item by weight within it. With one item of quality 1 and four
// equally weighted ones of quality 2, the first has a chance of 1/2 and the others 1/8 each. The
// cut to one quality is made on a copy, so the next draw can land on another.
SelectableSkill SkillSelectionManager::CalSeletableSkill(Items &pool) const {
	Items candidates = pool;
	CalQuality(candidates);
	std::vector<int> weights;
	for (const BattleItemsCfg *item : candidates)
		weights.push_back(item->SkillWeigh);
	const BattleItemsCfg *drawn = candidates.at(static_cast<size_t>(CommonTools::WeightRandom(weights)));
	std::erase(pool, drawn);
	return Describe(*drawn);
}

SelectableSkill SkillSelectionManager::Describe(const BattleItemsCfg &item) const {
	using namespace CommonDefine::PathDF;
	SelectableSkill skill{.Id = item.ID,
						  .Icon = std::string(Common) + item.Icon,
						  .Bg = fmt::format("{}X_SkillSelectionWin/bg_{}", UiPre, item.SkillQuality),
						  .Desc = item.Text.empty() ? "" : LanguageManager::Ins().GetStrings(item.Text[0]),
						  .Name = Tr(item.Name),
						  .Star = std::max(item.SkillStar, 1)};
	GetLeftTargetSkill(item.ID, skill.Left);
	return skill;
}

// Ids without a row are dropped, so the offer can be shorter than the list. Neither pools nor
// prerequisites nor limits are looked at.
SkillSelectionManager::Offer SkillSelectionManager::OfferOf(std::span<const int> ids) const {
	Offer offer;
	for (const int id : ids)
		if (const BattleItemsCfg *item = AllItems().Find(id))
			offer.push_back(Describe(*item));
	return offer;
}

SkillSelectionManager::Offer SkillSelectionManager::GetGuideSkills() const {
	return OfferOf(GlobalInts(GlobalConfig::Q3GuideSkillList));
}

SkillSelectionManager::Offer SkillSelectionManager::GetGuideSkill() const {
	std::vector<int> ids = GlobalInts(GlobalConfig::GuideSkills);
	// The minimum matters: a plain resize to three would fill a shorter list up with zeros.
	ids.resize(std::min(ids.size(), OfferSize));
	return OfferOf(ids);
}

// With a limit of 3 and one pick by each of two players, the text is "1/3" and the answer true. An
// id without a row has a limit of 0, so the answer is false.
bool SkillSelectionManager::GetLeftTargetSkill(int id, std::string &leftStr) const {
	const BattleItemsCfg *item = AllItems().Find(id);
	const int limit = item ? item->NumLimit : 0;
	int left = limit;
	for (const auto &[player, pool] : _skillRandomPools)
		left -= CountIn(pool, id);
	leftStr = fmt::format("{}/{}", left, limit);
	return left > 0;
}

// A pick counts twice: the mean over two pools then has it once.
int SkillSelectionManager::GetLeftTotalSkill() const {
	// One skill with a limit of 3, two pools and one pick: (3 - 2) + (3 - 0) = 4, halved 2, which
	// is what is left.
	int total = 0;
	for (const auto &[player, pool] : _skillRandomPools)
		for (const auto &[id, count] : pool)
			if (const BattleItemsCfg *item = AllItems().Find(id))
				total += item->NumLimit - 2 * count;
	return _skillRandomPools.empty() ? 0 : total / static_cast<int>(_skillRandomPools.size());
}

// Picks

void SkillSelectionManager::SelectSkillList(int skillId, int playerInsID) {
	const auto pool = _skillRandomPools.find(playerInsID);
	if (pool == _skillRandomPools.end() || !pool->second.contains(skillId))
		return JXLiteLog::LogError("技能池未包含该技能 : ", skillId);
	if (const BattleItemsCfg *item = FindOrComplain(skillId)) {
		// The count goes up first, so anything that asks for it while the skill is applied finds
		// this pick included. The limit isn't tested here: callers pass ids from an offer.
		++pool->second[skillId];
		_battle.SkillLists().DoSkillList(*item, playerInsID);
	}
}

void SkillSelectionManager::AISelect(int playerInsID) {
	const Offer offer = CalSeletableSkills(playerInsID);
	for (const int place : AutoChoice(offer, PicksPerOffer(offer))) {
		const SelectableSkill &skill = offer.at(static_cast<size_t>(place));
		SelectSkillList(skill.Id, playerInsID);
		JXLiteLog::Log("AI技能选择 : ", skill.Id, " ", skill.Name);
	}
}

// The ids are handed over in the offer's order, so the places that come back index the offer.
// Through the set they are distinct and ascending.
std::vector<int> SkillSelectionManager::AutoChoice(const Offer &offer, int count) const {
	std::vector<int> ids;
	for (const SelectableSkill &skill : offer)
		ids.push_back(skill.Id);
	const std::set<int> places = _battle.SkillLists().AotuSelect(ids, {}, count);
	return {places.begin(), places.end()};
}

// MoreSelect of 1 gives two picks. The cap at the offer's size keeps the window from waiting for
// more marks than there are cells.
int SkillSelectionManager::PicksPerOffer(const Offer &offer) const {
	return std::min(_battle.Entities().Player().MoreSelect + 1, static_cast<int>(offer.size()));
}

SkillSelectionManager::Picks SkillSelectionManager::GetSelectSkillList(int playerInsID) const {
	const auto pool = _skillRandomPools.find(playerInsID);
	Picks picks = pool == _skillRandomPools.end() ? Picks() : pool->second;
	// The pool holds unpicked skills with a count of 0; they are taken out of the copy only.
	std::erase_if(picks, [](const auto &pick) { return pick.second == 0; });
	return picks;
}

std::vector<int> SkillSelectionManager::GetSelectedSkillList(int playerInsID) const {
	std::vector<int> ids;
	for (const auto &[id, count] : GetSelectSkillList(playerInsID))
		ids.push_back(id);
	return ids;
}

std::vector<const HeroData *> SkillSelectionManager::GetHeroList() {
	std::vector<const HeroData *> heroes;
	for (const auto &[location, hero] : HeroRoleManager::Ins().GetAllHeroWithLocation())
		heroes.push_back(hero);
	return heroes;
}

}
