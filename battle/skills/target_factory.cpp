/*
 * Picks the entities a skill is aimed at and the points where it is placed. SelectTargets copies a
 * list from the entity registry, strikes out whoever is not admitted, out of range or excluded,
 * and hands the rest to a picker that sorts by a key or draws by chance; the single-target calls
 * take the front of such a list. Random picks and random places both draw from the engine's
 * generator, so they share its state. GetSkillPos answers from the caster, the target or the
 * skill, or leaves it to markers in the scene.
 */
#include "battle/skills/target_factory.h"

#include "battle/entities/components/state_component.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_animator_component.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/skills/base_skill.h"
#include "battle/summons/summon_registry.h"
#include "battle/systems/base_battle.h"
#include "engine/app/engine.h"
#include "engine/world/sprite.h"
#include "framework/jxlite_log.h"
#include "player/tools/number_tools.h"

using JXLite::JXLiteLog;

namespace DOvid {
namespace {

constexpr float MAX_TARGET_DIS_X = 20; // further right nobody is on the field
constexpr int FirstMarker = 100;

enum EFilterCondIndex { TargetType, TargetCount, ExcludeSelf };

CombatEntity *FirstOf(const TargetList &targets) {
	return targets.empty() ? nullptr : targets.front().Get();
}

// In a square, as the field is a grid.
bool IsInRange(Vec2 point, const CombatEntity &entity, float range) {
	// Each axis is tested on its own: with range 3 an offset of (2.9, 2.9) is inside, though it is
	// about 4.1 away.
	const Vec2 offset = entity.HitPoint() - point;
	return entity.Position().x <= MAX_TARGET_DIS_X && std::abs(offset.x) <= range && std::abs(offset.y) <= range;
}

}

bool IsAdmitted(const CombatEntity &entity) {
	return entity.IsActive() && !entity.IsDead() && entity.CanBeAttacked();
}

TargetList LowestBy(const TargetList &targets, int count, const std::function<double(const CombatEntity &)> &key) {
	engine::RecycledVector<std::pair<double, size_t>> order; // of equals, who came first
	order.reserve(targets.size());
	for (size_t place = 0; place < targets.size(); ++place)
		order.emplace_back(key(*targets[place]), place);
	// The clamp keeps the iterator inside the list: AllTargets with three targets becomes 3, and a
	// negative count becomes 0. Only the part before `end` is put in order.
	const auto end = order.begin() + std::clamp<ptrdiff_t>(count, 0, std::ssize(order));
	std::partial_sort(order.begin(), end, order.end());
	TargetList lowest;
	for (auto each = order.begin(); each != end; ++each)
		lowest.push_back(targets[each->second]);
	return lowest;
}

TargetList GetMinHPEntity(const TargetList &targets, int count) {
	return LowestBy(targets, count, [](const CombatEntity &entity) { return entity.GetAttValue(AttrType::HP); });
}

// Negating the key turns the order round but still lets the first of equals win: HP 50, 80, 80
// gives keys -50, -80, -80, and a count of 2 takes the second and then the third.
TargetList GetMaxHPEntity(const TargetList &targets, int count) {
	return LowestBy(targets, count, [](const CombatEntity &entity) { return -entity.GetAttValue(AttrType::HP); });
}

TargetList GetMinDistanceEntity(const TargetList &targets, int count, Vec2 startPos) {
	return LowestBy(targets, count,
					[=](const CombatEntity &entity) { return glm::distance(startPos, entity.HitPoint()); });
}

TargetList GetMaxDistanceEntity(const TargetList &targets, int count, Vec2 startPos) {
	return LowestBy(targets, count,
					[=](const CombatEntity &entity) { return -glm::distance(startPos, entity.HitPoint()); });
}

// Takes its list by value because it strikes out each entry it draws, which keeps a place from
// being drawn twice. A count of zero or less gives none.
TargetList GetRandomEntity(TargetList targets, int count, engine::Random &random) {
	TargetList drawn;
	while (std::ssize(drawn) < count && !targets.empty()) {
		const auto place = targets.begin() + random.Int(0, static_cast<int>(targets.size()));
		drawn.push_back(*place);
		targets.erase(place);
	}
	return drawn;
}

// Enemies

TargetList TargetFactory::SelectTargets(ECamp targetCamp, const BaseSkill &skill, Vec2 startPos, Exclusions excluded) {
	const std::vector<int> &filter = skill.Config.FilterCondition;
	// The kind and the count must both be there; the third number, which leaves out the caster
	// when it is 1, may be missing.
	if (filter.size() <= TargetCount)
		return {};
	const CombatEntity &caster = *skill.Owner;
	const EFilterCondition kind{filter[TargetType]};
	const bool isSelfExcluded = filter.size() > ExcludeSelf && filter[ExcludeSelf] == 1;
	// These two kinds drop whoever shares the caster's camp, which matters because the list taken
	// below is not filtered by camp.
	const bool isCampExcluded = kind == EFilterCondition::Random || kind == EFilterCondition::EnemySeaMonsterAndPirate;

	TargetList found = targetCamp == caster.Camp ? TargetsOf(_battle.Entities().Heros()) : EnemiesOf(caster);
	std::erase_if(found, [&](const engine::Ref<CombatEntity> &entity) {
		return !IsAdmitted(*entity) || !IsInRange(startPos, *entity, skill.GetAttRange()) ||
			   std::ranges::count(excluded, entity) > 0 || (isSelfExcluded && entity == &caster) ||
			   (isCampExcluded && entity->Camp == caster.Camp);
	});

	// The sorted kinds pick at least one even if the row says 0, while Random uses the number as
	// it stands, so 0 draws nobody.
	const int count = std::max(filter[TargetCount], 1);
	switch (kind) {
		case EFilterCondition::MinHP: return GetMinHPEntity(found, count);
		case EFilterCondition::MaxHP: return GetMaxHPEntity(found, count);
		case EFilterCondition::MinDis: return GetMinDistanceEntity(found, count, startPos);
		case EFilterCondition::MaxDis: return GetMaxDistanceEntity(found, count, startPos);
		case EFilterCondition::Random:
			return GetRandomEntity(std::move(found), filter[TargetCount], _battle.GetEngine().random);
		case EFilterCondition::EnemySeaMonsterAndPirate:
			// AllTargets drops nobody, so this call only sorts by distance. The heroes added after
			// it keep their own order behind the sorted ones.
			found = GetMinDistanceEntity(found, AllTargets, startPos);
			std::ranges::copy(SelectHeroTargets(targetCamp, skill), std::back_inserter(found));
			return found;
		default: return {};
	}
}

CombatEntity *TargetFactory::SelectTarget(const BaseSkill &skill, Vec2 startPos, ECamp targetCamp,
										  Exclusions excluded) {
	return FirstOf(SelectTargets(targetCamp, skill, startPos, excluded));
}

int TargetFactory::GetTargetCount(const CombatEntity &caster) const {
	if (caster.Type == EntityType::Summon)
		return static_cast<int>(_battle.Entities().Summons().All().size());
	return static_cast<int>(EnemiesOf(caster).size());
}

TargetList TargetFactory::EnemiesOf(const CombatEntity &caster) const {
	const EntityManager &entities = _battle.Entities();
	return caster.Camp == ECamp::Player ? TargetsOf(entities.Monsters()) : TargetsOf(entities.Heros());
}

// Heroes

TargetList TargetFactory::SelectHeroTargets(ECamp camp, const BaseSkill &skill) {
	// A camp without heroes ends here, before the filter is read, so it logs no error.
	const std::vector<HeroEntity *> heroes = _battle.Entities().GetHerosByCamp(camp);
	if (heroes.empty())
		return {};
	const std::vector<int> &filter = skill.Config.FilterCondition;
	switch (filter.size() > TargetCount ? EFilterCondition{filter[TargetType]} : EFilterCondition{}) {
		case EFilterCondition::MinHP:
		case EFilterCondition::MinDis:
		case EFilterCondition::Random: return RandomNumTargets(filter[TargetCount]);
		case EFilterCondition::EnemySeaMonsterAndPirate: return TargetsOf(heroes);
		default: JXLiteLog::Log("skillCfg.FilterCondition Is Error!!!!"); return {};
	}
}

CombatEntity *TargetFactory::SelectHeroTarget(const BaseSkill &skill, ECamp camp) {
	return FirstOf(SelectHeroTargets(camp, skill));
}

TargetList TargetFactory::RandomNumTargets(int count) {
	const TargetList heroes = TargetsOf(_battle.Entities().Heros());
	// A count that covers the whole list returns it in registry order without touching the
	// generator: of three heroes, 3 gives all and 2 makes two draws.
	return count >= std::ssize(heroes) ? heroes : GetRandomEntity(heroes, count, _battle.GetEngine().random);
}

TargetList TargetFactory::SelectRangTargets(Vec2 centre, float range) const {
	TargetList heroes = TargetsOf(_battle.Entities().Heros());
	std::erase_if(heroes, [=](const engine::Ref<CombatEntity> &hero) {
		const StateType state = hero->GetStateComponent()->GetStateType();
		return state == StateType::Perpare || state == StateType::Death || !hero->IsActive() ||
			   !IsInRange(centre, *hero, range);
	});
	return heroes;
}

// Places

std::vector<Vec2> TargetFactory::GetSkillPos(const CombatEntity &caster, const CombatEntity *target,
											 const BaseSkill &skill) {
	// The first three kinds answer with exactly one point, the last with as many as the markers
	// give.
	switch (ESkillPositionType{skill.Config.SkillPosition}) {
		case ESkillPositionType::Caster: {
			const engine::Node *point = caster.EntityObj->FindBelow(
				skill.GetSkillAnimCfg() == AnimationDefine::SpecialAttack1 ? "AttPos1" : "AttPos");
			return {point ? point->WorldPosition() : caster.AtkPoint()};
		}
		case ESkillPositionType::Target: return {target ? target->HitPoint() : Vec2{0, 0}};
		case ESkillPositionType::TargetPos: return {skill.NextSkillPos};
		default:
			const auto &params = skill.GetTypeParamsCfg();
			// The first number of the first parameter group is how many places to draw; a missing
			// one counts as 0, which matters only for an area marker.
			const int num = params.empty() || params[0].empty() ? 0 : Main::SaturateToInt(params[0][0]);
			return GetPositions(skill.Config.SkillPosition, num, skill.Owner->Camp);
	}
}

// A marker with a sprite is an area, in which `num` places are drawn. Any other has its places as children.
std::vector<Vec2> TargetFactory::GetPositions(int type, int num, ECamp camp) {
	// Numbers below the first marker name no place in the scene, so HalfBottom, which is 3, ends
	// here with no points.
	if (type < FirstMarker)
		return {};
	engine::Engine &engine = _battle.GetEngine();
	engine::Node *markers = engine.world.Find(camp == ECamp::Player ? "SkillPosition" : "SkillPositionPvp");
	const engine::Node *marker = markers ? markers->Child(std::to_string(type)) : nullptr;
	if (!marker) {
		JXLiteLog::LogError("未找到技能位置父节点: ", type);
		return {};
	}
	std::vector<Vec2> positions;
	if (const auto *area = marker->Get<engine::Sprite>()) {
		const engine::Rect bounds = area->Bounds();
		// A width of 4 gives offsets from -2 to 2 around the marker. With `num` at 0 the loop adds
		// nothing.
		const Vec2 half{bounds.w / 2, bounds.h / 2};
		while (std::ssize(positions) < num)
			positions.push_back(marker->WorldPosition() +
								Vec2{engine.random.Real(-half.x, half.x), engine.random.Real(-half.y, half.y)});
	} else {
		// `num` plays no part here: the marker gives one place per child.
		for (const auto &point : marker->Children())
			positions.push_back(point->WorldPosition());
	}
	return positions;
}

}
