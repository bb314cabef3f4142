/*
 * Hides the cancel button and puts another text in the loading title.
 */
#include "modes/chess/chess_match_window.h"

#include "player/language/language_manager.h"

using namespace JXLite;

namespace Main {

void ChessMatchPresenter::SetMatchSuccess() {
	SetVisible("btn_cancel", false);
	SetText("title_loading", Tr("PVP_10"));
}

}
