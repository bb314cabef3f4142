#include "hub/campaign/box_strip.h"

#include "data/tables/battle_rows.h"
#include "hub/campaign/main_level_tool.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_stages.h"

using namespace JXLite;

namespace Main {
namespace {

void UpdateLevelProgress(Pane strip, const std::vector<MainLevelBoxStruct> &boxes, int progress) {
	strip.SetText("text_progress", fmt::format("{}[color=#FFF3DA]{}%[/color]", Tr("Chapter_Tip1"), progress));
	strip.SetBar("bar_level", StagesReached(boxes, &MainLevelBoxStruct::Progress, progress),
				 std::max<size_t>(1, boxes.size()));
}

void FillBox(Pane button, const MainLevelBoxStruct &box) {
	const bool isReady = box.State == EBoxState::Available;
	button.SetText("title", fmt::format("{}%", box.Progress));
	button.SetPage("state", isReady ? "ready" : box.State == EBoxState::Opened ? "opened" : "shut");
	engine::ui::Transition &shake = button.Transition("shake");
	if (!isReady)
		shake.Rewind();
	else if (!shake.IsPlaying())
		shake.Play(nullptr, engine::ui::Transition::ForEver);
}

}

void BoxStrip::Fill(Pane strip, const XLevelCfg &level) {
	const std::vector<MainLevelBoxStruct> boxes = MainLevelTool::GetBoxes(level);
	UpdateLevelProgress(strip, boxes, MainLevelTool::GetProgress(level.ID));
	strip.FillList("box_list", boxes.size(), [boxes](int i, Pane row) { FillBox(row.Inside("n0"), boxes[i]); });
}

}
