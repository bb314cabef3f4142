/*
 * Shows how a match ended and passes its arguments on to the settlement. OnOpened keeps the
 * arguments, picks the page for the result and fills the names, cups and pictures of both sides
 * through SetInfo. The hero lists come separately, when the opener calls SetListView. The next
 * button opens the settlement with the kept arguments and then closes this window.
 */
#include "battle/rounds/battle_report_window.h"

#include "battle/opponent/two_camps.h"
#include "battle/systems/main_battle.h"
#include "battle/windows/battle_window.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "data/ui_paths.h"
#include "heroes/display/hero_labels.h"
#include "hub/settlement/settlement_window.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {

void BattleReportPresenter::OnCreated() {
	// This title is the same for every result, so it is set once; the other one depends on the
	// result and is set at each opening.
	Child<engine::ui::Text>("title_over_success").SetVariable("TITLE", Tr("X_FINISHWIN_04"));
	OnClick("btn_next", [this] {
		// The arguments are read at the click, so they are those of the latest opening.
		VadoZavu::UIMgr().ShowWindow<SettlementPresenter>(_settleArgs);
		Close();
	});
}

void BattleReportPresenter::OnOpened(const Args &args) {
	_settleArgs = args;
	const auto result = args.Get<EBattleState>(0);
	const bool isLost = result == EBattleState::Lose;
	// Whatever is neither Win nor Lose is shown as a draw.
	SetPage("state", result == EBattleState::Win ? "won" : isLost ? "lost" : "drawn");
	Child<engine::ui::Text>("title_over_fail").SetVariable("TITLE", Tr(isLost ? "X_FINISHWIN_05" : "Q3_Battle_Tip12"));

	PlayerManager &player = PlayerManager::Ins();
	SetInfo("player", player.GetPlayerName(), player.GetPlayerAvatar(), player.GetPlayerAvatarFrame(),
			player.PlayerData.CupNum);
	// The opponent comes from the running battle, not from the arguments. Its pictures are ids
	// that may have no row; Find's null is passed on, and SetInfo copes with it.
	const TwoCamps &camps = TwoCamps::Of(BattleWindow::Battle());
	const auto &icons = VadoZavu::TableMgr().GetTable<PlayerIconCfg>();
	SetInfo("opp", camps.OpponentName, icons.Find(camps.OpponentAvatarId), icons.Find(camps.OpponentFrameId),
			camps.OpponentCup);
}

void BattleReportPresenter::SetInfo(const std::string &side, std::string_view name, const PlayerIconCfg *avatar,
									const PlayerIconCfg *frame, int cups) {
	// A null row gives an empty address instead of being followed.
	const auto address = [](const PlayerIconCfg *row) {
		return row ? std::string(CommonDefine::PathDF::Common) + row->Icon : "";
	};
	// The side is part of the children's names: "opp" gives text_name_opp and avatar_opp/frame.
	// Renaming a child for one side only breaks that side.
	SetText("text_name_" + side, name);
	SetText("text_cup_" + side, std::to_string(cups));
	SetIcon("avatar_" + side + "/avatar", address(avatar));
	SetIcon("avatar_" + side + "/frame", address(frame));
}

void BattleReportPresenter::SetListView(const std::vector<HeroData> &player, const std::vector<HeroData> &opponent) {
	FillHeroes("list_ready_player/list", player);
	FillHeroes("list_ready_opp/list", opponent);
}

void BattleReportPresenter::FillHeroes(std::string_view list, const std::vector<HeroData> &heroes) {
	std::vector<HeroItemShow> cards;
	for (const HeroData &hero : heroes) {
		// Heroes without a config are left out, so the rows are counted by cards and not by
		// heroes: five heroes, one of them without a config, make four rows.
		if (!hero.Config())
			continue;
		// The reference holds only until the next emplace_back, which may move the vector's
		// contents; it is not kept beyond this pass.
		HeroItemShow &card = cards.emplace_back(HeroTool::HeroConfig2HeroItemShow(*hero.Config()));
		card.State = EHeroShowState::Normal;
		card.Level = hero.Lv;
		card.Reddot = false;
		card.Cards = HeroTool::GetHeroProgress(hero.Cid);
	}
	// The cards are captured by copy, so the filler does not depend on a local that ends with this
	// method.
	FillList(list, cards.size(), [cards](int index, Pane row) {
		const HeroItemShow &card = cards[static_cast<size_t>(index)];
		HeroTool::SetHeroLoaderLabel(row.Inside("item_loder"), card);
		HeroTool::SetHeroTextLabel(row.Inside("item_text"), card);
		// Comes after the two label calls, so that nothing they do to this child outlasts it.
		row.SetVisible("item_loder/pb", false);
		row.SetVisible("item_text/pb", false);
	});
}

}
