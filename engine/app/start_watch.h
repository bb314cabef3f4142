#pragma once

#include <string>
#include <string_view>

namespace engine {

// Where the time goes between the start of the process and its first window, told in one line of the log:
//
//	First window after 240 ms: libraries 50, engine 120, game 5, frame 15, drawing 50
class StartWatch {
public:
	StartWatch(); // all until now is the step "libraries"

	void Mark(std::string_view step); // it has just ended
	void Tell();
	bool HasTold() const { return _hasTold; }

private:
	double _begin, _lastMark; // milliseconds since the machine was switched on
	std::string _steps;
	bool _hasTold = false;
};

}
