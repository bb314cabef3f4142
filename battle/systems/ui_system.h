#pragma once

#include <deque>
#include <functional>

#include "battle/systems/system_base.h"

namespace DOvid {

class XMainPresenter;

// The battle's bridge to its windows. Choices are asked for at any moment, also under an open window, and are put to
// the player one after the other.
class UISystem final : public SystemBase {
public:
	using SystemBase::SystemBase;

	void OnInit() override;
	void OnUpdate() override;
	void OnBattleEnd(EBattleState result) override;

	// One pick for each level, after a boost unless the battle has just begun. `then` runs after the last pick.
	void AskLevelUp(int startLevel, int levelsGained, std::function<void()> then = nullptr);
	void AskFusion();

	void SetCoin(int coin);
	void SetExp(int current, int needed, int level);
	void SetTime(float seconds);
	void SetTimeVisible(bool visible);
	void RefreshTime(int secondsToBoss);
	void RefreshEquipList();
	void ShowBossComing();
	void SetPlayerBeAttacked();
	Vec2 GetCoinPos() const;	  // on the screen, in the units of the windows
	Vec2 GetCoinWorldPos() const; // the same place on the field

private:
	void PauseForPlayer();
	void Ask(std::function<void()> showChoice);
	bool HasToAsk() const;
	void HoldTimeForChoices();
	void ShowNextChoice();

	engine::Ref<XMainPresenter> _xMainWin;
	std::deque<std::function<void()>> _choices;
	bool _isHoldingTime = false;
	float _gateSeconds = 0; // from the gate's opening, until the first choice may come
};

}
