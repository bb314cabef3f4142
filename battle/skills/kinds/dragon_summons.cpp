/*
 * Stages the show of a summoning: a battle task flashes the births one by one, while the start
 * effect appears over the field without waiting for them. No monster is created here.
 */
#include "battle/skills/kinds/dragon_summons.h"

#include "battle/effects/effect_manager.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/base_battle.h"
#include "data/tables/battle_enums.h"
#include "data/tables/cells.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/va_dozavu.h"

using engine::Task;

namespace DOvid {
namespace {

constexpr int BirthEffect = 94;
constexpr int BirthInterval = 200; // milliseconds
constexpr Vec2 OverTheField{0, 3};

}

void DragonSummon1::DoSummon() {
	if (HasParams(2))
		Battle.Start(DoSummonAsync());
	ShowDrops();
}

Task<> DragonSummon1::DoSummonAsync() {
	// Keeps the skill alive while the task waits between births.
	const std::shared_ptr<BaseSkill> self = shared_from_this();
	// The groups follow one another: if they yield five places in all, the last flashes 800
	// milliseconds after the first.
	for (size_t group = 0; group < GetTypeParamsCfg().at(0).size(); ++group)
		for (const Vec2 place : Battle.Targets().GetPositions(Config.SkillPosition, WholeParam(group), Owner->Camp)) {
			Battle.Effects().ShowEffect(BirthEffect, place);
			co_await engine::Milliseconds(BirthInterval);
		}
}

void DragonSummon1::ShowDrops() {
	// Only the first cell counts, and nothing is shown unless it reads as a number.
	if (int id = 0; !Config.StartEffect.empty() && JXLite::ReadCell(Config.StartEffect[0], id))
		DoEffect(id, OverTheField);
}

Vec2 DragonSummon1::GetRandomPos() const {
	constexpr float reach = 4;
	engine::Random &random = Battle.GetEngine().random;
	return {random.Real(-reach, reach), random.Real(-reach, reach)};
}

int DragonSummon1::GetMonsterIdByType(int group) const {
	std::vector<int> ids;
	for (const Main::XMonsterCfg &row : JXLite::VadoZavu::TableMgr().GetTable<Main::XMonsterCfg>())
		if (MonsterType{row.MonsterType} == (group == 1 ? MonsterType::Elite : MonsterType::Ordinary))
			ids.push_back(row.ID);
	// Relies on Int leaving out its upper bound: three ids ask for 0 to 3, and only 0 to 2 are
	// valid.
	return ids.empty() ? -1 : ids[Battle.GetEngine().random.Int(0, static_cast<int>(ids.size()))];
}

}
