#pragma once

#include "battle/systems/system_base.h"

namespace DOvid {

// TO BUILD
class WaveSystem final : public SystemBase {
public:
	using SystemBase::SystemBase;
	int CurLayerId() const { return 0; }
	int GetSumWaveNum() const { return 0; }
	bool IsWaveEnd() const { return false; }
};

}
