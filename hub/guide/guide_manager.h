#pragma once

#include "data/tables/hub_enums.h"
#include "engine/async/task.h"
#include "engine/core/living.h"
#include "framework/base_manager.h"

namespace Main {

struct GuideConfigCfg;

// The tutorial: numbered steps of GuideConfig.txt, each of which may name the next. A feature asks for the first step
// of a chain when its moment has come. Only finished steps are remembered, and a chain ends with its scene.
class GuideManager : public BaseManager<GuideManager>, public engine::Living {
public:
	GuideManager() : BaseManager(14) {}

	int CurGuideId = 0;			// 0 between two steps
	bool IsRankUpgrade = false; // the trophies have left the first rank

	void ExitScene(JXLite::BaseScene *) override;

	static bool CheckSystemGuide();			// the tutorial is switched on
	static bool IsStepOpen(int id);			// and this step is still to be taught
	static bool CheckGuideCombatComplete(); // the first battle lies behind the player
	static bool IsDueInHub();				// `CheckSimGuide` will start a step

	void DoGuide(int id); // whether it is open or not
	// These answer whether they have started a step.
	bool CheckAndDoGuide(int guideId);
	bool CheckSimGuide(); // after the hub's greetings, and again after a chapter's card
	bool CheckChapter();  // the card of the chapter that the campaign has come to
	bool CheckEquip();	  // leads to a level's box, what it holds, and the next battle

	void OnCompleteGuide(const GuideConfigCfg &step);
	void Start(engine::Task<> flow); // it ends with the scene

	// Asleep: the game calls none of these.
	static bool CheckStartGameCondition(); // the hub's own first step is still to be taught
	bool CheckRank();					   // once after `IsRankUpgrade`
	bool CheckSeasonRank();				   // for a player who takes part in the running season

private:
	engine::CancelGroup _flows;
};

}
