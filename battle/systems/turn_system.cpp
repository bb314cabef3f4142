#include "battle/systems/turn_system.h"

#include "battle/systems/base_battle.h"
#include "data/enum_names.h"
#include "framework/jxlite_log.h"

using JXLite::JXLiteLog;

namespace DOvid {

TurnSystem::~TurnSystem() {
	JXLiteLog::Log("TurnSystem销毁");
}

void TurnSystem::OnInit() {
	JXLiteLog::Log("TurnSystem初始化完成");
}

void TurnSystem::OnBattleBegin() {
	SetTurnState(EBattleState::Prepare);
	_currentCamp = ECamp::Player;
	JXLiteLog::Log("TurnSystem战斗开始，进入Prepare状态");
}

void TurnSystem::OnBattleEnd(EBattleState result) {
	JXLiteLog::Log("TurnSystem战斗结束，最终状态: ", Main::NameOf(result));
}

void TurnSystem::SetTurnState(EBattleState state, EBattleState result) {
	if (state == _currentState)
		return;
	const std::string_view camp = Main::NameOf(_currentCamp);
	JXLiteLog::Log("回合状态切换: ", Main::NameOf(_currentState), " -> ", Main::NameOf(state), ", 当前阵营: ", camp);
	_currentState = state;
	switch (state) {
		case EBattleState::Prepare: Battle.Prepare(); return JXLiteLog::Log("进入Prepare状态，等待", camp, "操作");
		case EBattleState::SelectSkillBegin: return JXLiteLog::Log("进入TurnStart状态，执行", camp, "回合逻辑");
		case EBattleState::SelectSkillEnd: JXLiteLog::Log("进入TurnStop状态，", camp, "回合结束"); return SwitchCamp();
		case EBattleState::End:
			JXLiteLog::Log("进入OnGameEndState，", camp, "回合结束");
			return Battle.BattleEnd(result);
		default: return;
	}
}

void TurnSystem::SwitchCamp() {
	_currentCamp = EnemyOf(_currentCamp);
	JXLiteLog::Log("阵营切换到: ", Main::NameOf(_currentCamp));
}

}
