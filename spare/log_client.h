#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/core/log.h"
#include "engine/world/component.h"

namespace JXLite {

// Posts every log line to a developer's log server for as long as its node has it: `node.Add<LogClient>(url)`. The game
// starts none by itself. A post that fails is dropped without a word, since that word would be posted too.
class LogClient final : public engine::Component {
public:
	explicit LogClient(std::string url) : _url(std::move(url)) {}

	void OnLateFrame() override;

private:
	void OnHandleLog(engine::LogLevel level, std::string_view line);
	void SendLogServer(std::string content);

	std::string _url;
	std::mutex _lock; // any thread may log
	std::vector<std::string> _contents;
	engine::LogListener _listener{[this](engine::LogLevel level, std::string_view line) { OnHandleLog(level, line); }};
};

}
