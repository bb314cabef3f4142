/*
 * Carries out a monster's death in two stages. At once it shows the effect, starts the die clip,
 * clears the buffs and gives up the cells and the collider, and a normal kill also pays experience
 * and drops. When the animator's wait is over, the monster is released and the battle is checked
 * for its end.
 */
#include "battle/entities/monster/monster_death_component.h"

#include "battle/buffs/buff_component.h"
#include "battle/drops/drop_item_system.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/flash_effect.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/player_entity.h"
#include "battle/entities/monster/monster_animator_component.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/systems/base_battle.h"
#include "battle/systems/map_system.h"
#include "engine/physics/collider.h"
#include "player/rewards/reward_tools.h"

namespace DOvid {
namespace {

constexpr int SootEffect = 111; // of who bites and vanishes, or is crushed: the flash is the keeper's

}

void MonsterDeathComponent::OnActive() {
	DeathComponent::OnActive();
	SetSolid(true);
}

void MonsterDeathComponent::DoDeath(bool isUnscaleTime) {
	BaseBattle &battle = _monster.Battle;
	MonsterAnimatorComponent &animator = _monster.GetMonsterAnimatorComponent();
	// In a finished battle the row's own effect is shown for other deaths too, but the reward
	// below still goes by the type alone.
	const bool isFelled = Type == DeathType::NormalKilled || battle.IsFinished();
	battle.Effects().ShowEffect(isFelled ? _monster.Config.DieEffect : SootEffect,
								_monster.HitPoint() + animator.Astray());
	animator.SetDie([this] { Leave(); }, isUnscaleTime);
	if (FlashEffect *charge = _monster.GetFlashEffect())
		charge->RevertTurnRed();
	_monster.GetBuffComponent().ClearBuffs();
	// Those queued above can move on while the die clip still plays.
	battle.GetSystem<MapSystem>().RemoveMonsterFromMap(_monster);
	SetSolid(false);
	if (Type != DeathType::NormalKilled)
		return;
	++battle.Kills;
	battle.Entities().Player().ChangeUpgradeExp(_monster.Config.Exp);
	CheckDropItem();
}

// Soot turns no ball back.
void MonsterDeathComponent::SetSolid(bool isSolid) {
	if (engine::Collider *collider = _monster.Collider2D())
		collider->SetActive(isSolid);
}

void MonsterDeathComponent::CheckDropItem() {
	const int bag = _monster.Config.InFightSilverDrop;
	if (bag == 0)
		return;
	const auto drops = Main::RewardTools::RollOnce(bag);
	_monster.Battle.GetSystem<DropItemSystem>().Add2AllDropItems(drops, _monster.Position());
}

void MonsterDeathComponent::Leave() {
	BaseBattle &battle = _monster.Battle;
	// Worked out before the release, after which the monster no longer belongs to the battle.
	const bool isLastBoss = _monster.IsBoss() && battle.HasLastBossFallen();
	battle.Entities().ReleaseMonster(_monster);
	// A win is checked for first; only without one does the last boss's fall end the battle early.
	if (!battle.CheckBattleSuccess() && isLastBoss)
		battle.BattleEndedEarlier();
}

}
