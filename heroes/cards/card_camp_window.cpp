/*
 * Lists the camps with their states as HeroSystemManager reports them, and leads to a camp's cards
 * or makes it the current one. After a switch both this list and the roster, if that window
 * exists, are redrawn.
 */
#include "heroes/cards/card_camp_window.h"

#include "data/tables/hero_rows.h"
#include "data/tables/mode_rows.h"
#include "data/tables/table_manager.h"
#include "heroes/cards/cards_window.h"
#include "heroes/roster/hero_v2_presenter.h"
#include "player/heroes/hero_system_manager.h"
#include "player/language/language_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

std::string UnlockHint(const CardTribeCfg &camp) {
	// The second entry of TribeUnlock is looked up as an arena rank, so a locked camp's row needs
	// at least two. An unknown rank falls back to the general text.
	const auto *rank = VadoZavu::TableMgr().GetTable<ArenaRankCfg>().Find(camp.TribeUnlock[1]);
	return rank ? Tr("Guild_Opens", Tr(rank->NameKey)) : Tr("Common_Unlock");
}

}

void CardCampPresenter::RefreshView() {
	const auto camps = HeroSystemManager::Ins().GetAllCamp();
	FillList("list", camps.size(), [this, camps](int i, Pane row) {
		const CardTribeCfg *camp = camps[i].first;
		const ECampState state = camps[i].second;
		row.SetText("title", Tr(camp->TribeName));
		row.SetIcon("icon", camp->TribePicture);
		row.SetIcon("frame", camp->TribeBg);
		// The enum's number is the page index, so the values of ECampState and the pages must keep
		// the same order.
		row.SetPage("state", static_cast<int>(state));
		row.SetText("text_lock", state == ECampState::Lock ? UnlockHint(*camp) : "");
		row.OnClick("btn_cards", [camp] { VadoZavu::UIMgr().ShowWindow<CardsPresenter>(Args(camp)); });
		row.OnClick("btn_switch", [this, camp] { OnSwitchBtnClick(camp->ID); });
	});
}

void CardCampPresenter::OnSwitchBtnClick(int campId) {
	HeroSystemManager::Ins().SetCurrentCamp(campId);
	RefreshView();
	if (auto *roster = VadoZavu::UIMgr().GetWindow<HeroV2Presenter>())
		roster->RefreshCardPreview();
}

}
