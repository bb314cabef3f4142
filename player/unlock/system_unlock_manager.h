#pragma once

#include "data/system_define.h"
#include "engine/core/ordered_map.h"
#include "framework/base_manager.h"

namespace Main {

struct SystemUnlockCfg;

// The condition that a check looked at last: for a locked feature, the one that stands in the way.
struct SystemUnlockStruct {
	SystemDefine::SystemUnlockCondition Type = SystemDefine::SystemUnlockCondition::Default;
	int UnlockLv = 0;	 // the level, player level or trophies that it asks for
	std::string NameKey; // of the feature
};

// The one gate of all features: says which are open, remembers that each was announced once, and tells why one is
// locked. A feature with a pop-up stays locked until that has been shown; the others are announced here, silently.
class SystemUnlockManager : public BaseManager<SystemUnlockManager> {
public:
	using Feature = SystemDefine::PlayerSystemUnlock;

	SystemUnlockManager() : BaseManager(17) {}

	void Init() override { UnlockSilentOnes(); }
	void EnterScene(JXLite::BaseScene *) override { UnlockSilentOnes(); }

	bool CheckSystemUnlock(Feature feature, SystemUnlockStruct *tag = nullptr);
	bool CheckSystemUnlockCondition(Feature feature, SystemUnlockStruct *tag = nullptr); // whatever its pop-up does
	bool CheckSystemCanShow(Feature feature); // its button, open or with a lock
	bool CheckOrTellWhyNot(Feature feature);  // for a tap: a locked one answers with a toast
	void OnSystemUnlock(Feature feature);

	// What the player has to do first; as a toast, too, when asked.
	static std::string SystemUnlockHud(const SystemUnlockStruct &tag, bool isShowHud = true);
	std::string GetSystemUnlockIcon(Feature feature);
	const engine::OrderedMap<Feature, const SystemUnlockCfg *> &AllSystemUnlockCfgDict();

private:
	const SystemUnlockCfg *RowOf(Feature feature);
	void UnlockSilentOnes();

	engine::OrderedMap<Feature, const SystemUnlockCfg *> _rows;
};

}
