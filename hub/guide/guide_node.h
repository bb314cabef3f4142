#pragma once

#include <memory>

#include "engine/async/task.h"
#include "engine/core/living.h"

namespace Main {

struct GuideConfigCfg;

// One running step. The window that shows it keeps it alive; while it points at the field, the battle stands still.
class GuideNode : public engine::Living, public std::enable_shared_from_this<GuideNode> {
public:
	explicit GuideNode(const GuideConfigCfg &config) : _config(config) {}

	void DoGuide();

private:
	void Done();

	const GuideConfigCfg &_config;
};

}
