#include "ui/common/rewards/res_pop_window.h"

#include "data/game_config.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/graph.h"
#include "framework/jxlite_log.h"
#include "player/language/language_manager.h"
#include "player/rewards/reward_display.h"
#include "player/sound/sound_manager.h"
#include "player/tools/effect_tools.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using Main::SystemDefine::RewardType;

namespace Main {
namespace {

const ItemsCfg *ItemOf(const RewardShow &reward) {
	return reward.Type == RewardType::Item ? VadoZavu::TableMgr().GetTableData<ItemsCfg>(reward.Id) : nullptr;
}

bool IsChoice(const RewardShow &reward) {
	const ItemsCfg *item = ItemOf(reward);
	return item && static_cast<GameConfig::ResourceType>(item->Type) == GameConfig::ResourceType::SelectDrop;
}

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
	SetObtain(item ? item->Obtain : std::vector<int>());
}

void ResPopPresenter::SetView(const RewardShow &reward) {
	const Pane card = Inside("NormalAction");
	card.SetText("title", reward.Name);
	card.SetText("title_desc", reward.Desc);
	card.SetPage("quality", std::max(reward.Quality - 1, 0));
	card.SetTitle("reward", reward.Number > 1 ? std::to_string(reward.Number) : "");
	card.SetIcon("reward", reward.Icon);
	card.SetIcon("loader_quality", SimTools::GetFloorQualityBgIcon(reward.Quality));
}

void ResPopPresenter::SetObtain(const std::vector<int> &obtain) {
	SetPage("NormalAction/state", obtain.empty() ? "plain" : "ways");
	FillList("list", obtain.size(), [this, obtain](int index, Pane row) {
		const int way = obtain[static_cast<size_t>(index)];
		row.SetText("title_from", Tr(fmt::format("lack_text_{}", way)));
		row.OnClick("btn_go", [this, way] { OnClickGo(way); });
	});
}

void ResPopPresenter::OnClickGo(int obtainType) {
	// back to the hub, and into that section of the shop
	JXLiteLog::LogWarning("The way to the shop isn't built yet: ", obtainType);
}

void PopUpTools::ShowPopUp(int fromId, int num) {
	const RewardShow reward = RewardTools::GetRewardShowById(fromId, num);
	switch (reward.Type) {
		case RewardType::Item:
		case RewardType::Equip:
			if (IsChoice(reward)) // it has a window that shows what can be chosen
				JXLiteLog::LogWarning("The window of a choice isn't built yet: item ", fromId);
			else
				VadoZavu::UIMgr().ShowWindow<ResPopPresenter>(Args(reward));
			break;
		case RewardType::Hero:
			// the hero's own window
			JXLiteLog::LogWarning("The hero's window isn't built yet: hero ", fromId);
			break;
		case RewardType::TreasureChest:
			// while all slots for chests are taken, the toast says that instead
			SimTools::ShowStringTipHud("Q3RankBoxTip12");
			break;
		case RewardType::UnDefined:
			JXLiteLog::LogError("没有该类型的弹窗");
			break;
	}
}

}
