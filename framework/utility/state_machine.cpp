/*
 * Moves a machine from state to state. A frame goes from the machine's OnUpdate to the current
 * state's Update; when a transition passes there, DoTransition calls back into the machine to
 * leave one state and enter the next. SwitchState does so without a test. States and transitions
 * are held as plain pointers, so they have to outlive their use here.
 */
#include "framework/utility/state_machine.h"

#include <algorithm>
#include <cassert>

namespace JXLite {

void JxState::AddTransition(JxTransition &transition) {
	if (std::find(_transitions.begin(), _transitions.end(), &transition) == _transitions.end())
		_transitions.push_back(&transition);
}

void JxState::Enter(JxState *previous) {
	_timer = 0;
	_index = 0;
	_isWork = true;
	_preState = previous;
	_nextState = nullptr;
	OnEnter(previous);
}

void JxState::Exit(JxState *next) {
	_timer = 0;
	_index = 0;
	_isWork = false;
	_preState = nullptr;
	_nextState = next;
	OnExit(next);
}

void JxState::Update(float seconds) {
	if (!_isWork)
		return;
	_timer += seconds;
	if (_transitions.empty())
		return;
	if (_workingTransition && _workingTransition->OnCheck()) {
		// A check that holds ends the frame even if the second answer is no, and the same
		// transition is asked again next time.
		if (_workingTransition->OnCompleteCallBack())
			DoTransition(*_workingTransition);
		return;
	}
	// _index is 0 on entering, so of three transitions number 1 is chosen first, then 2, then 0.
	_index = (_index + 1) % _transitions.size();
	_workingTransition = _transitions[_index];
	OnUpdate(seconds);
}

void JxState::DoTransition(JxTransition &transition) {
	assert(_parent && "this state belongs to no machine");
	JxStateMachine &machine = *_parent;
	// OnExit and OnEnter act on whichever state is current, so it has to change between them.
	machine.OnExit(&transition.ToState());
	machine.SetCurState(transition.ToState());
	machine.OnEnter(&transition.FromState());
}

void JxStateMachine::AddState(JxState &state) {
	if (_states.try_emplace(state.Name(), &state).second)
		state.SetStateMachine(*this);
}

void JxStateMachine::RemoveState(JxState &state) {
	_states.erase(state.Name());
	JxState *const first = _states.empty() ? nullptr : _states.begin()->second;
	// With A current, B beside it and no default, removing B makes A the default; removing A makes
	// B current and leaves the default null.
	if (_defaultState == _curState) {
		if (_curState == &state)
			_defaultState = _curState = first;
	} else if (_defaultState == &state) {
		_defaultState = _curState;
	} else if (_curState == &state) {
		_curState = first;
	} else if (!_defaultState) {
		_defaultState = _curState;
	}
}

JxState *JxStateMachine::GetStateWithName(const std::string &name) const {
	const auto found = _states.find(name);
	return found == _states.end() ? nullptr : found->second;
}

JxState *JxStateMachine::GetStateWithTag(const std::string &tag) const {
	const auto found =
		std::find_if(_states.begin(), _states.end(), [&](const auto &entry) { return entry.second->Tag == tag; });
	return found == _states.end() ? nullptr : found->second;
}

void JxStateMachine::SwitchState(JxState &state) {
	JxState *const previous = _curState;
	OnExit(&state);
	_curState = &state;
	state.Enter(previous);
}

void JxStateMachine::OnEnter(JxState *previous) {
	if (_curState)
		_curState->Enter(previous);
}

void JxStateMachine::OnUpdate(float seconds) {
	if (_curState)
		_curState->Update(seconds);
}

void JxStateMachine::OnFixedUpdate(float seconds) {
	if (_curState)
		_curState->FixedUpdate(seconds);
}

void JxStateMachine::OnExit(JxState *next) {
	if (_curState)
		_curState->Exit(next);
}

void JxStateMachine::Clear() {
	_states.clear();
	_curState = _defaultState = nullptr;
}

}
