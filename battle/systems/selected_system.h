#pragma once

#include "battle/systems/system_base.h"

namespace DOvid {

// TO BUILD
class SelectedSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;
};

}
