/*
 * Lets the player pick cards, one from each offer, and reports them at the end. OnOpened makes the
 * first offer from Pool, which must be filled by then. A click goes to OnCardSelected, which
 * either deals a new offer through SetCards or calls Finish. The picks gather in _selectedCards,
 * which also decides the page shown.
 */
#include "battle/rounds/x_booty_selection_window.h"

#include "data/event_ids.h"
#include "data/tables/hero_rows.h"
#include "framework/events/event_controller.h"
#include "heroes/cards/x_card_tools.h"
#include "player/data_manager.h"
#include "player/tools/random_tools.h"

using namespace JXLite;
using namespace Main;

namespace DOvid {
namespace {

constexpr size_t OfferSize = 3;
constexpr int OnOffer = 4; // a card's state

}

void XBootySelectionPresenter::OnOpened(const Args &args) {
	_callback = args.Get<Callback>(0);
	_selectedCards.clear();
	SetCards(GetRandomCards(OfferSize));
}

// Draws from the whole Pool each time and takes nothing out of it, so a card already picked can be
// offered again.
XBootySelectionPresenter::Cards XBootySelectionPresenter::GetRandomCards(size_t count) const {
	Cards cards = CommonTools::UpSetList(Pool);
	// The min keeps resize from growing the list with null pointers: a pool of two gives an offer
	// of two.
	cards.resize(std::min(cards.size(), count));
	return cards;
}

void XBootySelectionPresenter::SetCards(const Cards &cards) {
	// With an empty pool the opening ends at once, and the listeners get an empty list.
	if (cards.empty())
		return Finish();
	// The page follows the number of picks and stops at the last one: with three pages, five picks
	// still show page 2.
	SetPage("num", std::min(static_cast<int>(_selectedCards.size()), Controller("num").PageCount() - 1));
	FillList("list_card", cards.size(), [this, cards](int index, Pane row) {
		const CardCfg *card = cards[static_cast<size_t>(index)];
		CardShow show = XCardTools::GetCardShow(*card);
		show.ShowAttr = true;
		show.State = OnOffer;
		XCardTools::SetCardShow(row.Inside("card"), show);
		row.OnClick("card", [this, card] { OnCardSelected(*card); });
		row.Transition("t1").Play();
	});
}

void XBootySelectionPresenter::OnCardSelected(const CardCfg &card) {
	_selectedCards.push_back(&card);
	// With a setting of 3, the first two picks bring a new offer and the third one finishes.
	if (std::ssize(_selectedCards) < GlobalInt(GameConfig::GlobalConfig::BootyCardNum))
		SetCards(GetRandomCards(OfferSize));
	else
		Finish();
}

void XBootySelectionPresenter::Finish() {
	Close();
	VadoZavu::StrEventMgr().Notify(EventConfig::BootySelectionEvent::OnSelectEnd, Args(_selectedCards));
	// The callback is moved out before it runs, so it cannot be called twice, and one set by
	// reopening the window from inside it is not wiped.
	if (const Callback callback = std::exchange(_callback, {}))
		callback(_selectedCards);
}

}
