// What the tutorial does on the battlefield: the opening of the first battle, and the steps that point at the field.
#pragma once

#include "engine/async/task.h"
#include "engine/core/living.h"
#include "framework/singleton.h"

namespace DOvid {
class DropItem;
}

namespace Main {

class GuidePresenter;

namespace GuideMapAction {

// Tells the step's window where its hole is and what a tap does. False: there is nothing to point at.
bool DoAction(int stepId, GuidePresenter &window);
void OnClickMap(); // ends the step that is shown

// Flows for the battle to start
engine::Task<> ShowGuide(); // the comic, then keeper, monster and aim; nothing for a player who has seen them
engine::Task<> ShowTwinFlame(engine::Ref<DOvid::DropItem> drop);

}

// The twin flame at which step 105 points.
struct GuideMapAction105 : JXLite::Singleton<GuideMapAction105> {
	engine::Ref<DOvid::DropItem> DropItem;
};

}
