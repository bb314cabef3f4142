#pragma once

#include <functional>
#include <string>

#include "battle/entities/entity.h"

namespace DOvid {

class BattleEffectComponent;

// The player's side of a battle: the level that is gained in it, its silver, and who is shown as playing.
class PlayerEntity : public Entity {
public:
	explicit PlayerEntity(BaseBattle &battle, EntityType type = EntityType::Player);

	std::string Username;
	int Icon = 0, Frame = 0, Rank = 0, CP = 0, Cup = 0, WinRounds = 0;
	int Exp = 0, ExpLv = 0; // what is gathered towards the next level, and the present one
	int SilverCoin = 0, TotalSilverCoin = 0;
	int ImmuneTimes = 0; // coming hits that do no damage
	int MoreSelect = 0;	 // further picks in an offer

	// `onDone` runs when the levels that were gained have had their choice, or at once. The tutorial's level, which has
	// none, drops it.
	void ChangeUpgradeExp(int exp, std::function<void()> onDone = {});

	virtual void AddSilverCoin(int amount); // below 0 it is spent
	void AddResurrectSilverCoin();
	void UpdateSilverCoin() const;
	bool CheckSliverIsEnough(int amount) const { return SilverCoin >= amount; }

	// What the whole screen shows of a blow. A scene may lack it, and an opponent has none.
	BattleEffectComponent *GetBattleEffectComponent();
	void PlayHurt(int hurt, int maxHP);

	// Asleep: the game calls none of these.
	void SetLevelStartSilverCoin();

private:
	void PlayerLevelUp(int startLevel, std::function<void()> onDone);

	engine::Ref<BattleEffectComponent> _battleEffectComponent;
};

}
