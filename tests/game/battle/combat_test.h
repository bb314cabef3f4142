#pragma once

#include <utility>

#include "battle/balls/base_ball_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/skills/base_skill.h"
#include "tests/support/battle_test.h"

// A skill of a row that the test makes up. It is never cast.
class PlainSkill final : public DOvid::BaseSkill {
public:
	using BaseSkill::BaseSkill;
	bool CanRelease() override { return false; }

private:
	engine::Task<> DoSkill(DOvid::HitInfo, engine::Ref<DOvid::CombatEntity>) override { return {}; }
};

// For tests of rules: an empty field, and fighters with round numbers and no luck.
class CombatTest : public BattleTest {
protected:
	using Attributes = std::vector<std::pair<DOvid::AttrType, float>>;

	void BeginOnEmptyField() {
		Begin();
		journeys::StopWaves(player);
		Level(Hero());
	}

	DOvid::MonsterEntity &Dummy(const Attributes &attributes = {}, int column = 3, int row = 8) {
		DOvid::MonsterEntity &monster = journeys::Spawn(player, 2001, column, row);
		Level(monster);
		Set(monster, attributes);
		return monster;
	}

	DOvid::BaseBallEntity &Ball(int id = 1001) { return *Battle().Entities().CreateBallEntity(id, Hero()); }

	static void Set(auto &entity, const Attributes &attributes) {
		for (const auto &[id, value] : attributes)
			entity.AttrComponent.SetValue(id, {.Override = value});
	}

	// 1000 health, 100 attack, and nothing else.
	static void Level(DOvid::CombatEntity &fighter) {
		using enum DOvid::AttrType;
		Attributes all = {{MaxHP, 1000}, {HP, 1000}, {BasicAtk, 100}, {BasicAp, 100}};
		for (const auto &[id, value] : fighter.AttrComponent.AttrSet())
			if (std::ranges::count(all, id, &Attributes::value_type::first) == 0)
				all.emplace_back(id, 0);
		Set(fighter, all);
		fighter.AttrComponent.UpdateAllCur2BaseAttr();
	}
};
