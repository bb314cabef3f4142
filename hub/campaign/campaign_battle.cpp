#include "hub/campaign/campaign_battle.h"

#include "data/event_ids.h"
#include "data/event_messages.h"
#include "data/records/progress/level_data.h"
#include "hub/city/city_presenter.h"
#include "player/heroes/hero_role_manager.h"
#include "player/items/sim_data_manager.h"
#include "player/language/language_manager.h"
#include "player/profile/player_manager.h"
#include "player/time/time_tools.h"
#include "player/tools/chapter_tools.h"
#include "player/tools/number_tools.h"
#include "services/analytics/ta_sdk.h"
#include "ui/common/tip_hud_window.h"
#include "ui/ui_manager.h"

using namespace JXLite;

namespace Main {
namespace {

int Tickets() {
	return SimDataManager::Ins().GetResItemNum(GameConfig::Ticket);
}

// Where there are more is said in words, and of what by their counter.
void TellTicketsLack() {
	SimTools::ShowStringTipHud("Tips_item_error_1");
	if (const auto *city = VadoZavu::UIMgr().GetWindow<CityPresenter>())
		city->Transition("Btn_Tickets/lack").Play();
}

void Report(int levelId) {
	TASDK::Track(TAEvents::ButtonClick, TAParams::ButtonClick{.button_function = "challenge_button"}, true);
	const TAParams::StartChallengeChapter start{
		.level_type = "main", .chapter_id = levelId, .tickets_remaining = Tickets()};
	TASDK::Track(TAEvents::StartChallengeChapter, start, true);
}

}

bool CampaignBattle::IsReached(int levelId) {
	return levelId <= SimDataManager::Ins().LevelDB().CurrentLevel;
}

std::string CampaignBattle::UnlockHint(int levelId) {
	const SimTools::ChapterLevel before = SimTools::GetBoxChapterLevel(levelId - 1);
	return Tr("PASSMAIN_UNLOCK_SYSTEM", before.chapter, before.level);
}

bool CampaignBattle::CheckCanStart(int levelId) {
	if (!IsReached(levelId))
		SimTools::ShowStringTipHud(Tip{.Content = UnlockHint(levelId)});
	else if (HeroRoleManager::Ins().IsLineupEmpty())
		SimTools::ShowStringTipHud("Hero_20");
	else if (Tickets() < TicketCost)
		TellTicketsLack();
	else
		return true;
	return false;
}

bool CampaignBattle::Pay(int levelId) {
	SimDataManager &items = SimDataManager::Ins();
	if (Tickets() < TicketCost)
		return false;
	LevelData &campaign = items.LevelDB();
	campaign.UpdateTiming(CommonTools::GetUtcTimeStamp());
	items.TicketChanged(-TicketCost, TAEvents::NewResChangeReason::FightMainConsumeTicket);

	PlayerDB &profile = PlayerManager::Ins().PlayerData;
	profile.ChallengeTimes = SaturatingAdd(profile.ChallengeTimes, 1);
	Struct::OnConsumeTicket consumed;
	consumed.TicketNum = TicketCost;
	VadoZavu::EventMgr().SendMessage(EventConfig::OnConsumeTicket, consumed);
	campaign.MainChallengeCount = SaturatingAdd(campaign.MainChallengeCount, 1);
	Report(levelId);
	return true;
}

}
