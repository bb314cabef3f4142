/*
 * Draws the parts that several mode windows share: reward boxes, the tip above a box, portraits
 * and weather text. The functions keep no state of their own; each works on the pane it is given
 * and looks up its children by name, so the layout must contain them.
 */
#include "modes/mode_parts.h"

#include "data/tables/battle_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/tables/task_rows.h"
#include "engine/ui/list.h"
#include "engine/ui/root.h"
#include "framework/va_dozavu.h"
#include "heroes/display/hero_tool.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/rewards/reward_display.h"
#include "ui/common/tip_hud_window.h"

using namespace JXLite;
using Main::PlayerInfoDefine::PlayerIconType;
using Main::SystemDefine::TaskDefine::TaskBoxState;

namespace Main::ModeParts {
namespace {

constexpr float TipCellWidth = 144, TipPadding = 56, ScreenMargin = 32; // root units

std::string PictureOf(int iconId, PlayerIconType type) {
	// An unknown id falls back to the default picture of its type, and to an empty name if there
	// is none either.
	const PlayerIconCfg *row = VadoZavu::TableMgr().GetTable<PlayerIconCfg>().Find(iconId);
	if (!row)
		row = PlayerManager::Ins().GetDefaultAvatar(type);
	return row ? row->Icon : "";
}

}

void SetBox(Pane box, TaskBoxState state, std::string_view icon, std::string_view title) {
	const bool isReady = state == TaskBoxState::Available;
	// Any state besides Available and Opened looks closed. The look also ends the picture's name:
	// "box03" becomes "box03_on" when ready.
	const char *look = isReady ? "on" : state == TaskBoxState::Opened ? "open" : "close";
	box.SetPage("state", look);
	box.SetIcon("icon", fmt::format("{}_{}", icon, look));
	box.SetText("title", title);
	// The shake is endless, so a box that is no longer ready must have it stopped explicitly.
	if (isReady)
		box.Transition("shake").Play(nullptr, engine::ui::Transition::ForEver);
	else
		box.Transition("shake").Stop();
}

void ShowBoxReward(Pane window, const engine::ui::Element &box, std::vector<RewardShow> rewards, TaskBoxState state) {
	for (RewardShow &reward : rewards)
		reward.Selected = reward.ShowMask = state == TaskBoxState::Opened;
	engine::ui::Element &tip = window.Child("comp_box_reward");
	tip.SetVisible(true);
	// Three rewards give 3 * 144 + 56 = 488. The width must be set before the position, which is
	// worked out from it.
	tip.SetWidth(static_cast<float>(rewards.size()) * TipCellWidth + TipPadding);
	RewardTools::SetRewardList(window, "list_box_reward", std::move(rewards), false);
	// The box and the tip may have different parents, so the middle of the box's top edge goes
	// through root coordinates.
	const engine::Vec2 top = tip.Parent()->FromRoot(box.ToRoot({box.Width() / 2, 0}));
	const float rightmost = tip.Parent()->Width() - tip.Width() - ScreenMargin;
	// In a parent 750 wide, a tip of 344 may start at 374 at most. A box centred at 700 would put
	// it at 528, so it moves to 374; one centred at 100 would give -72, so it moves to 32. For a
	// tip too wide for both margins the left one wins.
	tip.SetPosition({std::max(ScreenMargin, std::min(top.x - tip.Width() / 2, rightmost)), top.y - tip.Height()});
}

void HideBoxRewardOnPress(Pane window) {
	if (window.Content().GetRoot().GetEngine().input.WentDown())
		window.SetVisible("comp_box_reward", false);
}

void SetPortrait(Pane portrait, int avatarId, int frameId) {
	portrait.SetIcon("avatar", PictureOf(avatarId, PlayerIconType::Avatar));
	portrait.SetIcon("frame", PictureOf(frameId, PlayerIconType::Frame));
}

std::string WeatherText(const BattleItemsCfg &weather) {
	return weather.Text.empty() ? "" : LanguageManager::Ins().GetStrings(weather.Text.front());
}

bool CheckLineup() {
	if (!HeroTool::CheckHasEmptyLocation())
		return true;
	SimTools::ShowStringTipHud("Hero_20");
	return false;
}

}
