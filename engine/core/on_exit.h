#pragma once

#include <utility>

namespace engine {

// Does something when its block is left in whatever way: by its end, an exception or a cancelled wait.
template <class Action> class OnExit {
public:
	explicit OnExit(Action action) : _action(std::move(action)) {}
	OnExit(const OnExit &) = delete;
	~OnExit() { _action(); }

private:
	Action _action;
};

}
