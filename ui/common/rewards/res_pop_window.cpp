/*
 * Fills a card that describes one reward: its name, text, quality, count and icon, and for items
 * the ways to get more. Show passes the reward on as the window's argument, and OnOpened reads it
 * back and fills the card in two steps, first the view and then the ways. If the argument is
 * missing, the card is left as it was.
 */
#include "ui/common/rewards/res_pop_window.h"

#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "ui/common/pop_up_tools.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::RewardType;

namespace Main {
namespace {

const ItemsCfg *ItemOf(const RewardShow &reward) {
	return reward.Type == RewardType::Item ? VadoZavu::TableMgr().GetTableData<ItemsCfg>(reward.Id) : nullptr;
}

}

// The card may be open already, below a reward list that came later.
void ResPopPresenter::Show(const RewardShow &reward) {
	const Args args(reward);
	// A window that has finished loading is filled from here, with the same arguments.
	if (auto &window = VadoZavu::UIMgr().ShowWindow<ResPopPresenter>(args); window.GetIsLoadDone())
		window.OnOpened(args);
}

void ResPopPresenter::OnCreated() {
	CloseOn({"btn_mask", "btn_close"});
	CommonTools::CreatEffect(Child<engine::ui::Graph>("glitter"), "prize-glitter", 0, true);
}

void ResPopPresenter::OnOpened(const Args &args) {
	const auto *reward = args.Find<RewardShow>(0);
	if (!reward)
		return;
	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ClickTheButton);
	SetView(*reward);
	const ItemsCfg *item = ItemOf(*reward);
	// Rewards of other types, and items without a table row, get an empty list, which turns the
	// card to its "plain" page.
	SetObtain(item ? item->Obtain : std::vector<int>());
}

void ResPopPresenter::SetView(const RewardShow &reward) {
	const Pane card = Inside("NormalAction");
	card.SetText("title", reward.Name);
	card.SetText("title_desc", reward.Desc);
	// Qualities count from 1 and pages from 0: quality 3 shows page 2, and both 1 and 0 show page
	// 0.
	card.SetPage("quality", std::max(reward.Quality - 1, 0));
	card.SetTitle("reward", reward.Number > 1 ? std::to_string(reward.Number) : "");
	card.SetIcon("reward", reward.Icon);
	card.SetIcon("loader_quality", SimTools::GetFloorQualityBgIcon(reward.Quality));
}

void ResPopPresenter::SetObtain(const std::vector<int> &obtain) {
	SetPage("NormalAction/state", obtain.empty() ? "plain" : "ways");
	PopUpTools::SetObtainList(*this, "list", obtain);
}

}
