/*
 * Moves a picture of a hero's card with the pointer and hands the drag's data to whatever takes
 * it. StartDrag makes the picture and ties Follow and Drop to the source's events; the picture's
 * existence is what marks a drag as going on.
 */
#include "spare/hero_drag_drop_manager.h"

#include "engine/ui/root.h"

using engine::ui::Element;

namespace Main {

void HeroDragDropManager::StartDrag(Element &source, const HeroItemShow &hero, std::any sourceData) {
	if (IsDragging())
		return;
	engine::ui::Root &root = source.GetRoot();
	auto &agent = root.Top().Add(root.GetLayouts().Create("HeroV2Win/ShakeHeroLabel"));
	agent.name = "DragDropAgent";
	// The picture sits right under the pointer and would otherwise come between it and the target.
	agent.SetTouchable(false);
	HeroTool::SetHeroLabelV2(JXLite::Pane(agent).Inside("hero"), hero);
	_dragAgent = agent;
	_source = source;
	_sourceData = std::move(sourceData);

	root.KeepTouch();
	source.onDrag.Add(agent, [this] { Follow(); });
	source.onRelease.Add(agent, [this] { Drop(); });
	Follow();
}

void HeroDragDropManager::Cancel() {
	if (_dragAgent)
		_dragAgent->Destroy();
	_sourceData.reset();
}

void HeroDragDropManager::Follow() {
	_dragAgent->SetPosition(_dragAgent->GetRoot().Pointer() - _dragAgent->Size() / 2.f);
}

void HeroDragDropManager::Drop() {
	engine::ui::Root &root = _dragAgent->GetRoot();
	// Taken out first because Cancel empties the member. By the time a taker is called, the drag
	// is over.
	const std::any sourceData = std::move(_sourceData);
	Cancel();
	for (Element *target = root.UnderPointer(); target; target = target->Parent())
		if (const auto *onDrop = std::any_cast<OnDrop>(&target->data)) {
			root.SetFocus(target);
			return (*onDrop)(sourceData, _source.Get());
		}
}

}
