#pragma once

#include <set>
#include <span>
#include <string_view>

#include "battle/skills/skill_modify.h"
#include "data/tables/battle_rows.h"

namespace Main {
struct CardCfg;
}

namespace DOvid {

class BaseBattle;
class CombatEntity;

enum class ETableType { Skill = 1, Buff = 2 };

// What the captain's skills do to a battle: to rows of skills and buffs, to the heroes and to the player. The balls and
// props of a level-up don't go through here, so in the campaign every row reads as its table has it.
class SkillListTool {
public:
	using Fighters = std::span<CombatEntity *const>;
	struct FieldFlag {
		std::string name;
		ESkillModifyFlag flag;
	};

	explicit SkillListTool(BaseBattle &battle) : _battle(battle) {}

	// A field of a table's row, as it is in this battle: `GetSkillValue(row, &SkillCfg::SkillCD)`
	template <class Field> const Field &GetSkillValue(const Main::SkillCfg &row, Field Main::SkillCfg::*field) const {
		return _skillModifyDic(row).*field;
	}
	template <class Field> const Field &GetBuffValue(const Main::XBuffCfg &row, Field Main::XBuffCfg::*field) const {
		return _buffModifyDic(row).*field;
	}

	// Changing rows. `values` has one for each field, with # between them.
	void SetSkillAttrbute(ETableType table, int id, const std::vector<std::string> &fields, std::string_view values);

	// Picked items: skill_list_effects.cpp
	void DoSkillList(int id, int playerInsID);
	void DoSkillList(const Main::BattleItemsCfg &item, int playerInsID);
	static void HerosCreated(CombatEntity &hero,
							 const std::map<int, int> &picks = {}); // its owner's, with their counts
	static void ChangeAttr(Fighters targets, const std::vector<std::vector<int>> &args, int count);

	// Adds to `chosen` the places of the best `times` offers: by quality, then by AiWeight, then by chance.
	std::set<int> AotuSelect(std::span<const int> offeredIds, std::set<int> chosen, int times) const;

	// Asleep: the game calls none of these.
	void UpdateSkillModify(int skillId, const std::vector<FieldFlag> &fields, std::string_view values);
	static void TargetAddSkill(Fighters targets, std::span<const int> skillIds, int count, bool isBondingSkill);
	static bool ParamCheck(const Main::BattleItemsCfg &item, size_t count);	  // true, and an error, for too few
	static void NewHeroEffect(CombatEntity &hero, const Main::CardCfg &card); // the card's skills and buffs

private:
	BaseBattle &_battle;
	ModifiedRows<Main::SkillCfg> _skillModifyDic;
	ModifiedRows<Main::XBuffCfg> _buffModifyDic;
};

}
