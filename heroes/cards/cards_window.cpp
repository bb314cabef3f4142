/*
 * Shows the title and cards of the camp it is given; without a camp it leaves its contents as they
 * were.
 */
#include "heroes/cards/cards_window.h"

#include "data/tables/hero_rows.h"
#include "heroes/cards/x_card_tools.h"
#include "player/heroes/hero_system_manager.h"
#include "player/language/language_manager.h"

namespace Main {

void CardsPresenter::OnOpened(const JXLite::Args &args) {
	const auto *camp = args.Get<const CardTribeCfg *>(0);
	if (!camp)
		return;
	const std::vector<const CardCfg *> cards = HeroSystemManager::Ins().GetCampCards(camp->ID);
	SetText("title_top", Tr(camp->TribeName));
	// Copies only pointers; the card rows themselves must outlive the buttons.
	FillList("list", cards.size(), [cards](int i, Pane card) { XCardTools::SetCardButton(card, *cards[i]); });
}

}
