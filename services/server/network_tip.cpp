#include "services/server/network_tip.h"

#include "player/language/language_manager.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

namespace Main {

void ShowNetworkTip() {
	JXLite::VadoZavu::UIMgr().ShowWindow<TipHudPresenter>().AddShowContent({Tr("NETWORK_PROMPT_NET_ERROR")});
}

}
