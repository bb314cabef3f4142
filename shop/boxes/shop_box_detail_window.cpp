#include "shop/boxes/shop_box_detail_window.h"

#include "data/tables/hero_rows.h"
#include "framework/jxlite_log.h"
#include "player/rewards/reward_display.h"
#include "shop/store/shop_manager.h"

using namespace JXLite;

namespace Main {
namespace {

void SetGroup(Pane row, const BoxPoolShow &group) {
	row.SetPage("state", !group.IsS);
	row.SetPage("name_color", group.Quality - 1);
	row.SetText("text_name", group.Name);
	row.SetText("text_title", group.Title);
	row.FillList("loader_list", group.ShowList.size(), [heroes = group.ShowList](int i, Pane cell) {
		const RewardShow hero = RewardTools::GetRewardShowById(heroes[i]->ID, 0);
		RewardTools::SetRewardLabel(cell.Inside("comp"), hero);
		cell.SetText("text_hero", hero.Name);
	});
}

}

void ShopBoxDetailPresenter::OnOpened(const Args &args) {
	std::vector<BoxPoolShow> groups;
	if (const auto *type = args.Find<SystemDefine::TreasureBoxType>(0))
		for (const auto &[key, group] : ShopManager::Ins().GetBoxPools(*type))
			groups.insert(groups.begin(), group);
	else
		JXLiteLog::LogError("检查传参");
	FillList("list_box_pool", groups.size(), [groups](int i, Pane row) { SetGroup(row, groups[i]); });
}

}
