#pragma once

#include "battle/systems/system_base.h"

namespace DOvid {

// The gate through which every battle ends, and so ends once. It could also pass turns between two camps; a campaign
// battle goes from Prepare straight to End.
class TurnSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;
	~TurnSystem() override;

	int CurrentTurnIndex = 0;

	void OnInit() override;
	void OnBattleBegin() override;
	void OnBattleEnd(EBattleState result) override;

	void SetTurnState(EBattleState state, EBattleState result = EBattleState::None);
	bool CheckMyTurn() const {
		return _currentCamp == ECamp::Player && _currentState == EBattleState::SelectSkillBegin;
	}

private:
	void SwitchCamp();

	EBattleState _currentState = EBattleState::Prepare;
	ECamp _currentCamp = ECamp::Player;
};

}
