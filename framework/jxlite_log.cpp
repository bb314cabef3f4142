#include "framework/jxlite_log.h"

#include "framework/game.h"

namespace JXLite {

bool JXLiteLog::IsShowLog() {
	return Game::Current().isShowLog;
}

void Debugger::SetEnabledKey(LogKey key) {
	Game::Current().enabledLogKey = key;
}

bool Debugger::Passes(LogKey key) {
	const LogKey enabled = Game::Current().enabledLogKey;
	return enabled != LogKey::NONE && (enabled == LogKey::DEFAULT || key == LogKey::DEFAULT || key == enabled);
}

}
