#include "account/support/community_window.h"

#include "data/global_keys.h"
#include "player/data_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/profile/player_manager.h"
#include "player/tools/desktop_tools.h"
#include "services/analytics/change_reasons.h"

namespace Main {

void OpenCommunityPage() {
	if (const std::string url = GlobalText(GameConfig::GlobalConfig::DiscordUrl); !url.empty())
		CommonTools::OpenURL(url);
}

void FacebookPresenter::OnCreated() {
	CloseOn({"btn_close", "btn_mask"});
	OnClick("btn_submit", [this] { Skip(); });
}

void FacebookPresenter::OnOpened(const JXLite::Args &) {
	SetTitle("lab_award", std::to_string(GameConfig::Community::FacebookAward));
	SetVisible("lab_award", !SimDataManager::Ins().HasSkipFacebook());
}

void FacebookPresenter::Skip() {
	if (SimDataManager &items = SimDataManager::Ins(); !items.HasSkipFacebook()) {
		items.ChangeResItemNum(GameConfig::Diamond, GameConfig::Community::FacebookAward,
							   JXLite::TAEvents::NewResChangeReason::ShareFacebookReward,
							   {.isFly = true, .uiPos = Child("lab_award").RootArea().Center()});
		items.SetSkipFacebook();
		SetVisible("lab_award", false);
		PlayerManager::Ins().RefreshSettingBtn();
	}
	OpenCommunityPage();
}

}
