#include "data/records/hub/func_push_data.h"

namespace Main {

// Older saves listed the systems whose unlocking had been announced; to be listed was enough.
bool FuncPushData::OnCompatible(const JXLite::Json &, int) {
	PushFlag.Edit([&](Flags &shown) {
		for (const auto &[system, value] : *FuncPush)
			shown[UnlockPrefix + system] = true;
	});
	// the profile's unlocked systems are worked out anew from their conditions, and saved
	return true;
}

}
