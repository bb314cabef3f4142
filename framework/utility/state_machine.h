#pragma once

#include <string>
#include <vector>

#include "engine/core/living.h"
#include "engine/core/ordered_map.h"

namespace JXLite {

class JxState;
class JxStateMachine;

// A way out of a state. It is taken when both answers are yes; a "no" of the second one holds the state where it is.
class JxTransition {
public:
	JxTransition(JxState &from, JxState &to, std::string name) : _from(from), _to(to), _name(std::move(name)) {}
	virtual ~JxTransition() = default;

	const std::string &Name() const { return _name; }
	JxState &FromState() const { return _from; }
	JxState &ToState() const { return _to; }

	virtual bool OnCheck() { return true; }
	virtual bool OnCompleteCallBack() { return true; }

private:
	JxState &_from, &_to;
	std::string _name;
};

// What something is doing until it does something else. In each frame a state tests a single one of its transitions,
// the one that it chose the frame before, and walks through them in turn.
class JxState {
public:
	explicit JxState(std::string name) : _name(std::move(name)) {}
	virtual ~JxState() = default;

	std::string Tag;
	const std::string &Name() const { return _name; }
	float Timer() const { return _timer; } // seconds since it was entered
	JxStateMachine *Parent() const { return _parent; }

	void AddTransition(JxTransition &transition); // once each
	void SetStateMachine(JxStateMachine &machine) { _parent = &machine; }

	// Called by the machine
	void Enter(JxState *previous);
	void Update(float seconds);
	void FixedUpdate(float seconds) { OnFixedUpdate(seconds); }
	void Exit(JxState *next);

	// Asleep: the game calls none of these.
	JxState *PreState() const { return _preState; }	  // while it is the current one
	JxState *NextState() const { return _nextState; } // once it was left
	const std::vector<JxTransition *> &Transitions() const { return _transitions; }

protected:
	virtual void OnEnter(JxState * /* previous */) {}
	virtual void OnExit(JxState * /* next */) {}
	virtual void OnUpdate(float /* seconds */) {} // not for a state without transitions, nor in a frame whose test held
	virtual void OnFixedUpdate(float /* seconds */) {}

private:
	void DoTransition(JxTransition &transition);

	std::string _name;
	JxStateMachine *_parent = nullptr;
	JxState *_preState = nullptr, *_nextState = nullptr;
	std::vector<JxTransition *> _transitions;
	JxTransition *_workingTransition = nullptr; // still the old one when the state is entered again
	size_t _index = 0;
	float _timer = 0;
	bool _isWork = false;
};

// The states of one thing, of which one is current. States and transitions are members of whoever owns the machine, who
// also gives it its frames.
class JxStateMachine {
public:
	// `env` is the thing whose states these are.
	explicit JxStateMachine(std::string name, engine::Living *env = nullptr) : _name(std::move(name)), _env(env) {}
	JxStateMachine(const JxStateMachine &) = delete; // its states know where it is
	JxStateMachine &operator=(const JxStateMachine &) = delete;

	const std::string &Name() const { return _name; }
	template <class T> T *Env() const { return dynamic_cast<T *>(_env); }

	void AddState(JxState &state); // the first one of a name counts
	JxState *CurState() const { return _curState; }

	void SwitchState(JxState &state);						 // the current one, too, is left and entered again
	void SetCurState(JxState &state) { _curState = &state; } // neither leaves nor enters anything

	void OnEnter(JxState *previous = nullptr);
	void OnUpdate(float seconds);
	void OnFixedUpdate(float seconds);
	void OnExit(JxState *next = nullptr);
	void Clear();

	// Asleep: the game calls none of these.
	void RemoveState(JxState &state); // another one may become current, without entering it
	const engine::OrderedMap<std::string, JxState *> &States() const { return _states; }
	JxState *GetStateWithName(const std::string &name) const;
	JxState *GetStateWithTag(const std::string &tag) const; // the first one
	JxState *DefaultState() const { return _defaultState; }

private:
	std::string _name;
	engine::Living *_env;
	engine::OrderedMap<std::string, JxState *> _states;
	JxState *_curState = nullptr, *_defaultState = nullptr;
};

}
