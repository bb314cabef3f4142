#pragma once

#include <deque>

#include "data/event_ids.h"
#include "engine/core/living.h"
#include "framework/args.h"
#include "framework/base_manager.h"

namespace Main {

struct StoryPointCfg;

// Plays the dialogue of StoryPoint.txt that an event "StoryTrigger" names, one after the other, and tells of each end
// with "StoryEnd". One that a change of scene cuts off doesn't count as played.
class StoryManager : public BaseManager<StoryManager>, public engine::Living {
public:
	StoryManager() : BaseManager(15) {}

	void Init() override;
	void ExitScene(JXLite::BaseScene *) override { _points.clear(); }

	// An event with these would play a dialogue.
	bool IsDue(EventConfig::StoryTriggerEvent::StoryTriggerType kind, int id) const;

private:
	void OnStoryTrigger(const JXLite::Args &args); // the kind, an id, and for a building's upgrade its level
	bool MayPlay(const StoryPointCfg &point) const;
	void DoStory(const StoryPointCfg &point);
	void EnterStory();
	void OnStoryEndCallback();

	std::deque<const StoryPointCfg *> _points; // the first one is being played
};

}
