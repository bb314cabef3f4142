// What a picked captain's skill or a card does to the heroes and the player.
#include "battle/captain/skill_selection_manager.h"
#include "battle/skills/skill_list_tool.h"

#include "battle/buffs/buff_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/skills/skill_component.h"
#include "battle/systems/base_battle.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using JXLite::JXLiteLog;
using Main::BattleItemsCfg;

namespace DOvid {
namespace {

// The first number of an item's SkillEffectType. On a card, 3 gives skills and 4 buffs.
enum class EffectKind {
	// The values are those written in the table, since KindOf casts the number straight to this
	// type. Renumbering them would change what existing rows do.
	None = 0,
	ChangeAttr = 1,
	ChangePrice = 2,
	AttackEvent = 3,
	DefenseEvent = 4,
	UpgradePirate = 5,
	RoundFreeOperation = 6,
	MoreSelect = 7,
	ImmuneAttack = 8,
	RandomHero = 9
};

const BattleItemsCfg *ItemOf(int id) {
	return JXLite::VadoZavu::TableMgr().GetTable<BattleItemsCfg>().Find(id);
}

// A null item gives None, so the result of ItemOf can be passed on unchecked, and any other kind
// proves that the item exists.
EffectKind KindOf(const BattleItemsCfg *item) {
	return item && !item->SkillEffectType.empty() ? EffectKind{item->SkillEffectType[0]} : EffectKind::None;
}

// By the second number of SkillEffectType; the third may name a hero.
std::vector<CombatEntity *> TargetsOf(const BattleItemsCfg &item, const EntityManager &entities, ECamp camp) {
	// With {1, 1} the heroes of the given camp are taken, with {1, 2} all heroes, and with {1, 3,
	// 1007} those whose ID is 1007, in whichever camp. A list with one number, or with 3 but no ID
	// after it, gives no targets.
	enum { OfCamp = 1, All = 2, ById = 3 };
	const std::vector<int> &args = item.SkillEffectType;
	std::vector<CombatEntity *> targets;
	for (HeroEntity *hero : entities.Heros())
		if (args.size() > 1 && (args[1] == All || (args[1] == OfCamp && hero->Camp == camp) ||
								(args[1] == ById && args.size() > 2 && hero->ID == args[2])))
			targets.push_back(hero);
	return targets;
}

// A skill that the hero has already isn't added again, so two items with the same skill give it
// once. CardAddBuff does likewise for buffs.
void CardAddSkill(CombatEntity &hero, int skillID) {
	if (!hero.GetSkillComponent().HasSkill(skillID))
		hero.GetSkillComponent().AddSkill(skillID);
}

void CardAddBuff(CombatEntity &hero, int buffID) {
	if (hero.GetBuffComponent().GetBuffByID(buffID).empty())
		hero.AddBuff(buffID, &hero, 0, 0);
}

}

void SkillListTool::DoSkillList(int id, int playerInsID) {
	if (const BattleItemsCfg *item = ItemOf(id))
		DoSkillList(*item, playerInsID);
	else
		JXLiteLog::LogError("未找到 SkillList ID:", id);
}

// Every kind of effect needs a first row in AttributePara, so its absence is an error before the
// kind is looked at. ChangeAttr uses all the rows, the other effects applied here only the first.
// A kind that has no case below passes without effect or log line.
void SkillListTool::DoSkillList(const BattleItemsCfg &item, int playerInsID) {
	if (item.AttributePara.empty())
		return JXLiteLog::LogError("BattleItemsCfg AttributePara 参数错误");
	const std::vector<int> &params = item.AttributePara[0];
	const auto need = [](bool isGiven, std::string_view effect) {
		if (!isGiven)
			JXLiteLog::LogError(effect, " 参数错误");
		return isGiven;
	};
	PlayerEntity &player = _battle.Entities().Player();
	// Any id but the player's counts as the opponent's.
	const bool isPlayer = playerInsID == player.InsID;

	switch (KindOf(&item)) {
		case EffectKind::ChangeAttr:
			ChangeAttr(TargetsOf(item, _battle.Entities(), isPlayer ? ECamp::Player : ECamp::Opponent),
					   item.AttributePara, 1);
			break;
		case EffectKind::AttackEvent:
		// Nothing is given to the heroes here; the item is handed over under the id of whoever
		// picked it.
		case EffectKind::DefenseEvent: SkillSelectionManager::Of(_battle).AddEventSkillList(playerInsID, item); break;
		case EffectKind::MoreSelect:
			// The check stands before isPlayer so that a faulty row is logged for the opponent's
			// picks too. The value replaces the earlier one: picking 2 twice leaves 2.
			if (need(!params.empty(), "MoreSelect") && isPlayer)
				player.MoreSelect = params[0];
			break;
		case EffectKind::ImmuneAttack:
			// Unlike MoreSelect this adds up: picking 2 twice gives 4.
			if (need(!params.empty(), "ImmuneAttack") && isPlayer)
				player.ImmuneTimes += params[0];
			break;

		// These have no effect; their rows are only checked.
		case EffectKind::ChangePrice: need(!params.empty(), "ChangePrice"); break;
		case EffectKind::UpgradePirate:
			need(!params.empty() && item.SkillEffectType.size() >= 5, "UpgradePirate");
			break;
		case EffectKind::RoundFreeOperation: need(!params.empty(), "RoundFreeOperation"); break;
		case EffectKind::RandomHero: need(item.SkillEffectType.size() >= 4, "RandomHero"); break;
		case EffectKind::None: break;
	}
}

// Whomever the items were meant for when they were picked.
void SkillListTool::HerosCreated(CombatEntity &hero, const std::map<int, int> &picks) {
	// The targets named in the item are not consulted, and kinds other than ChangeAttr are passed
	// over. An unknown id gives the kind None, so the item is read only when it was found.
	for (const auto &[id, count] : picks)
		if (const BattleItemsCfg *item = ItemOf(id); count > 0 && KindOf(item) == EffectKind::ChangeAttr)
			ChangeAttr(std::array{&hero}, item->AttributePara, count);
}

// A row's third number is the amount, multiplied by the count: 50 picked three times adds 150 in
// one step. Rows with fewer than three numbers are skipped without a log line, and numbers after
// the third are ignored.
void SkillListTool::ChangeAttr(Fighters targets, const std::vector<std::vector<int>> &args, int count) {
	for (CombatEntity *target : targets)
		for (const std::vector<int> &row : args)
			if (row.size() >= 3)
				target->AttrComponent.AddValue(KFValue::From(row[0], row[1], count * row[2]));
}

// Each target gets each skill `count` times, as separate calls of AddSkill: two targets, three ids
// and a count of 2 make twelve calls. The flag is set only on skills that were really added.
void SkillListTool::TargetAddSkill(Fighters targets, std::span<const int> skillIds, int count, bool isBondingSkill) {
	for (CombatEntity *target : targets)
		for (const int id : skillIds)
			for (int i = 0; i < count; ++i)
				if (BaseSkill *skill = target->GetSkillComponent().AddSkill(id))
					skill->IsBondingSkill = isBondingSkill;
}

bool SkillListTool::ParamCheck(const BattleItemsCfg &item, size_t count) {
	const bool isShort = item.SkillEffectType.size() < count;
	if (isShort)
		JXLiteLog::LogError("SkillList ID:", item.ID, " SkillEffectType 参数错误");
	return isShort;
}

void SkillListTool::NewHeroEffect(CombatEntity &hero, const Main::CardCfg &card) {
	if (card.SkillID.empty())
		return JXLiteLog::LogError("卡牌", card.ID, "没有技能");
	// Despite the field's name these are ids of battle items. The ids to give stand in the first
	// row of the item's AttributePara, and the item's kind tells whether they are skills or buffs.
	// Unknown items and other kinds are passed over.
	for (const int itemID : card.SkillID) {
		const BattleItemsCfg *item = ItemOf(itemID);
		if (!item || item->AttributePara.empty())
			continue;
		for (const int id : item->AttributePara[0])
			if (KindOf(item) == EffectKind::AttackEvent)
				CardAddSkill(hero, id);
			else if (KindOf(item) == EffectKind::DefenseEvent)
				CardAddBuff(hero, id);
	}
}

}
