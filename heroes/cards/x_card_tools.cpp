/*
 * Converts a card's table row into a CardShow and paints that onto a pane. GetCardShow leaves
 * ShowAttr and State at their defaults, so cards filled straight from a row show no strength.
 */
#include "heroes/cards/x_card_tools.h"

#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "engine/ui/root.h"
#include "framework/jxlite_log.h"
#include "heroes/cards/card_window.h"
#include "heroes/display/hero_tool.h"
#include "player/heroes/hero_role_manager.h"
#include "player/language/language_manager.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main::XCardTools {
namespace {

// Goes from the first SkillID to the HeroCardCfg row and from its ID to the player's hero. If any
// step finds nothing, it logs the card's id and leaves both texts alone.
void SetStrength(Pane card, const CardShow &show) {
	const auto *row = show.SkillID.empty() ? nullptr : VadoZavu::TableMgr().GetTableData<HeroCardCfg>(show.SkillID[0]);
	const HeroData *hero = row ? HeroRoleManager::Ins().GetHeroDataWithCid(row->ID) : nullptr;
	if (!hero)
		return JXLiteLog::LogError("战斗使用养成没上阵卡片 cid：", show.Id);
	const HpAndAtk strength = HeroTool::GetHpAndAtk(*hero);
	card.SetText("text_atk", std::to_string(strength.atk));
	card.SetText("text_hp", std::to_string(strength.hp));
}

}

CardShow GetCardShow(const CardCfg &cfg) {
	return {.Id = cfg.ID,
			.Name = cfg.CardName,
			.Desc = cfg.CardDesc,
			.IsNumLimit = cfg.IsNumLimit,
			.Picture = cfg.CardPicture,
			.Bg = cfg.CardBg,
			.Type = cfg.CardType,
			.SkillID = cfg.SkillID};
}

void SetCardShow(Pane card, const CardShow &show) {
	card.SetText("text_title", Tr(show.Name));
	card.SetText("text_skilldec", Tr(show.Desc) + (show.IsNumLimit > 0 ? Tr("CardDesc100000") : ""));
	card.SetIcon("loader_icon", show.Picture);
	card.SetIcon("loader_bg", show.Bg);
	// Types count from 1 and pages from 0, so a HeroCard selects page 0.
	card.SetPage("type", show.Type - 1);
	card.SetPage("isCombat", show.ShowAttr);
	card.SetPage("state", show.State);
	if (show.ShowAttr && show.Type == CardShow::HeroCard)
		SetStrength(card, show);
}

void SetCardButton(Pane card, const CardCfg &cfg) {
	SetCardShow(card, GetCardShow(cfg));
	// The handler refers to the row itself, so cfg must live as long as the button.
	card.Content().onClick.Set([card, &cfg] {
		// CardsPresenter closes on a tap on its list, so without this a tap on a card would close
		// that window too.
		card.Content().GetRoot().StopPropagation();
		VadoZavu::UIMgr().ShowWindow<CardPresenter>(Args(&cfg));
	});
}

}
