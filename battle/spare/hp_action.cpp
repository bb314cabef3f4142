/*
 * Shows lives as a row of pictures and, on request, a miss text for a moment. The node is hidden
 * at the start and SetHp does not switch it on, so its user must.
 */
#include "battle/spare/hp_action.h"

#include "engine/async/scheduler.h"
#include "engine/world/label.h"
#include "engine/world/node.h"
#include "engine/world/sprite.h"
#include "player/language/language_manager.h"

namespace DOvid {

void HPAction::OnStart() {
	GetNode().SetActive(false);
}

void HPAction::SetHp(int currHp, int maxHp, bool isShowMiss) {
	if (const engine::Node *points = GetNode().Child("Points"))
		for (int place = 0; const auto &point : points->Children()) {
			// Lost lives fill the row from its first picture: with 1 of 3 left, places 0 and 1 are
			// lost and place 2 stays. Pictures from place maxHp on are switched off.
			const bool isLost = place < maxHp - currHp;
			point->SetActive(place++ < maxHp);
			if (auto *sprite = point->Get<engine::Sprite>())
				sprite->SetEnabled(!isLost);
			for (const auto &mark : point->Children())
				mark->SetActive(isLost);
		}
	if (isShowMiss)
		ShowMiss().BoundTo(*this);
}

engine::Task<> HPAction::ShowMiss() {
	constexpr int shownMilliseconds = 1500;
	engine::Node *miss = GetNode().Child("Miss");
	if (!miss)
		co_return;
	if (auto *label = miss->GetBelow<engine::Label>(true))
		label->SetText(Main::Tr("Q3_Battle_Failure"));
	miss->SetActive(true);
	co_await engine::Milliseconds(shownMilliseconds);
	miss->SetActive(false);
}

}
