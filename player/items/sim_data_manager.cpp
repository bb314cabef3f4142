/*
 * Loads the saved records and answers what the player has and can pay for. Init loads them and
 * then settles whether the profile is an old user's. The item record is kept in _itemsData, which
 * Items fills on first need, while the level and community records are fetched from the database
 * at each use. OnUpdate lets tickets grow back as the game runs.
 */
#include "player/items/sim_data_manager.h"

#include "data/records/heroes/technology_data.h"
#include "data/records/hub/community_data.h"
#include "data/records/hub/show_senior_reward_data.h"
#include "data/records/hub/t_config_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/competitive_data.h"
#include "data/records/progress/check_in_data.h"
#include "data/records/progress/items_data.h"
#include "data/records/progress/level_data.h"
#include "data/records/purchases/first_pay_data.h"
#include "data/records/purchases/gift_pack_data.h"
#include "data/records/spare/dormant_mode_data.h"
#include "data/records/spare/talent_system_data.h"
#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"
#include "player/items/ticket_regeneration.h"
#include "player/profile/player_db.h"
#include "player/settings/setting_manager.h"
#include "player/time/time_manager.h"
#include "player/tools/number_tools.h"

#include <map>

using namespace JXLite;

// The records, and what can be read from them. What happens when a count changes stands in item_changes.cpp.
namespace Main {
namespace {

// Compared with the whole text of GetMajorMinor: a profile first seen on another version gets 0
// and keeps it after an update.
constexpr std::string_view OldUsersVersion = "3.1";

// Loads the types in the order given and drops the references, since readers such as LevelDB ask
// the database again.
template <class... Records> void LoadRecords() {
	(VadoZavu::DBMgr().Load<Records>(), ...);
}

CommunityData &Community() {
	return VadoZavu::DBMgr().Load<CommunityData>();
}

// Decided once, by the version on which the profile is first seen.
void DecideOldUser() {
	PlayerDB &profile = VadoZavu::DBMgr().Load<PlayerDB>();
	if (profile.IsOldUser == -1)
		profile.IsOldUser = CommonTools::GetMajorMinor() == OldUsersVersion ? 1 : 0;
}

}

void SimDataManager::Init() {
	LoadDB();
	DecideOldUser();
}

void SimDataManager::LoadDB() {
	// Makes repeated calls cheap and keeps ConvertItemsDic to a single run on the loaded record.
	if (_itemsData)
		return;
	_itemsData = &VadoZavu::DBMgr().Load<ItemsData>();
	_itemsData->ConvertItemsDic();
	LoadRecords<TConfigData, CommunityData, GiftPackPushData, LevelData, CheckInData, ShowSeniorRewardData,
				FirstPayData, DailyGiftPackData, TalentSystemData, TechnologyData, ArenaData, PvPData>();
}

ItemsData &SimDataManager::Items() {
	LoadDB();
	return *_itemsData;
}

LevelData &SimDataManager::LevelDB() {
	return VadoZavu::DBMgr().Load<LevelData>();
}

void SimDataManager::OnUpdate() {
	// Frames without focus lose no tickets: Credit works from the clock, so the first frame back
	// gives all that have grown.
	if (TimeManager::IsAppFocus())
		TicketRegeneration::Credit();
}

int SimDataManager::GetResItemNum(int itemsID) {
	return _itemsData ? _itemsData->GetNumById(itemsID) : 0;
}

bool SimDataManager::CanAfford(const std::vector<ItemsStruct> &costs) {
	std::map<int, int64_t> totals;
	// Sums as it goes: with 60 held, costs of 30 and 40 of one item pass at 30 and fail at 70. A
	// negative cost is refused, since paying it would be a gain. Zeros and an empty list can be
	// afforded.
	for (const ItemsStruct &cost : costs)
		if (cost.Num < 0 || (cost.Num > 0 && (totals[cost.Id] += cost.Num) > GetResItemNum(cost.Id)))
			return false;
	return true;
}

std::vector<ItemsStruct> SimDataManager::GetAllItems() {
	return Items().GetAllItems();
}

std::vector<ItemsStruct> SimDataManager::GetSingleItemByType(GameConfig::ResourceType type) {
	return Items().GetSingleItemByType(type);
}

bool SimDataManager::HasSkipFacebook() const {
	return Community().HasSkipFacebook == 1;
}

void SimDataManager::SetSkipFacebook() {
	Community().HasSkipFacebook = 1;
}

bool SimDataManager::HasSendFeedback() const {
	return Community().HasSubmitFeedback == 1;
}

void SimDataManager::SetSendFeedback() {
	Community().HasSubmitFeedback = 1;
}

void SimDataManager::CleanAllData() {
	JXLiteLog::Log("---------清除数据----------");
	SettingManager::Ins().ClearData();
	VadoZavu::DBMgr().CleanAll();
}

}
