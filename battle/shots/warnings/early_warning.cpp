#include "battle/shots/warnings/early_warning.h"

namespace DOvid {

// TO BUILD (shots)
EarlyWarning *EarlyWarning::Create(BaseBattle &, int) {
	return nullptr;
}

void EarlyWarning::Show(const BaseSkill &) {}

void EarlyWarning::Hide() {}

}
