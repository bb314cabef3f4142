/*
 * Fills the window's single card from the row it is opened with; a null row leaves the card
 * unchanged.
 */
#include "heroes/cards/card_window.h"

#include "heroes/cards/x_card_tools.h"

namespace Main {

void CardPresenter::OnOpened(const JXLite::Args &args) {
	if (const auto *card = args.Get<const CardCfg *>(0))
		XCardTools::SetCardShow(Inside("card"), XCardTools::GetCardShow(*card));
}

}
