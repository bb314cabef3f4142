#pragma once

#include "engine/async/task.h"

namespace DOvid {

// Ends all of a battle's waits when it is decided or left: casts, births, deaths, effects. No kind of them is ever
// ended alone, so they share one token. Waits that begin afterwards get a fresh one.
class CancelTokenManager {
public:
	const engine::CancelToken &Get() const { return _group.Token(); }
	void CancelAll() { _group.Cancel(); }

private:
	engine::CancelGroup _group;
};

}
