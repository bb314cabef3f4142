/*
 * Gives fixed texts to the records' names and returns them together as one list. A record hands
 * such a text to DataBlock, which uses it as the name of its table and repeats it under "Name" in
 * the stored form. A changed text would therefore no longer match what earlier saves hold, while a
 * constant may be renamed freely, since its own name is stored nowhere. The constants and the list
 * are kept by hand: a new constant doesn't enter the list by itself.
 */
#pragma once

#include <string_view>
#include <vector>

// The names of the records that the first versions had, for saves that rely on every spelling. A newer record's name
// stands in its own class.
namespace Main::DBNameConfig {

constexpr std::string_view PlayDBName = "PlayerDB";
// The constants end in DBName, Name, Data or something else again, so the ending tells nothing
// about the text: this one stands for "IntradayDB".
constexpr std::string_view IntradayData = "IntradayDB";
// Not the same record as LocalSetting further down: "LOCAL_SETTING" and "LocalSetting" are two
// texts, and both are in the list.
constexpr std::string_view LocalSettingDBName = "LOCAL_SETTING";
// This text and the next end in an underscore, and the list returns them just so, with nothing
// added. A comparison for equality finds no longer name that merely begins with them.
constexpr std::string_view BuildingPreDBName = "BUILDING_";
constexpr std::string_view FunctionPreDBName = "FUNCTION_";
constexpr std::string_view MainTaskDBName = "MainTask";
// The text ends in "Daya", and has to stay that way to match the saves.
constexpr std::string_view DailyChallengeDBName = "DailyChallengeDaya";
constexpr std::string_view TrialTowerDBName = "TrialTower_DB";
constexpr std::string_view PastWarsDBName = "PastWars_DB";
constexpr std::string_view ShopDBName = "Shop_DB";
constexpr std::string_view ConfigDBName = "ConfigDATA";
constexpr std::string_view CommunityDBName = "Community";
constexpr std::string_view EquipRoleDBName = "Equip_Role_DB";
constexpr std::string_view EquipSystemName = "Equip_System_DB";
constexpr std::string_view TalentSystemName = "Talent_System_DB";
constexpr std::string_view ChipRoleDBName = "Chip_Role_DB";
constexpr std::string_view ChipSystemName = "Chip_System_DB";
constexpr std::string_view PetRoleDBName = "Pet_Role_DB";
constexpr std::string_view PetSystemName = "Pet_System_DB";
constexpr std::string_view TechnologyDBName = "Technology_DB";
constexpr std::string_view LevelDBName = "Level_DB";
constexpr std::string_view StoryDBName = "Story_DB";
constexpr std::string_view ItemsDBName = "Items_DB";
constexpr std::string_view UnlockMapDBName = "UnlockMap_DB";
constexpr std::string_view UnlockResDBName = "UnlockRes_DB";
constexpr std::string_view CheckInDBName = "CheckIn_DB";
constexpr std::string_view ShowSeniorDBName = "ShowSenior_DB";
constexpr std::string_view LocalSetting = "LocalSetting";
constexpr std::string_view ActivityDBName = "Activity_DB";
constexpr std::string_view PiggyBankDBName = "PiggyBank_DB";
constexpr std::string_view FirstPayDBName = "FirstPay_DB";
constexpr std::string_view ActiveSeasonPassDBName = "ActiveSeasonPass_DB";
constexpr std::string_view ActiveTaskDBName = "ActiveTask_DB";
// "Gif" and "_New_" both belong to the text. DailyGiftPackDBName, two lines on, is spelled with
// "Gift", so neither can be derived from the other.
constexpr std::string_view GifPackPushDBName = "GifPackPush_New_DB";
constexpr std::string_view FuncPushDBName = "FuncPushData_DB";
constexpr std::string_view DailyGiftPackDBName = "DailyGiftPack_DB";
constexpr std::string_view VirusHomeDBName = "VirusHome_DB";
constexpr std::string_view ArenaSystemDBName = "ArenaSystem_DB";
// Here the text has "PvP" and in the next line "PVP"; a comparison that heeds case needs each
// exactly as it stands.
constexpr std::string_view PvPSystemDBName = "PvPSystem_DB";
constexpr std::string_view PVPBattleDBName = "PVPBattle_DB";
constexpr std::string_view HeroSystemName = "HeroSystem_DB";
constexpr std::string_view HeroRoleDBName = "HeroRole_DB";
constexpr std::string_view BattleRecordDNname = "BattleRecord_DB";
constexpr std::string_view DivineTreeSystemName = "DivineTreeSystem_DB";
constexpr std::string_view RankDBName = "Rank_DB";
constexpr std::string_view TreasureChestName = "TreasureChest_DB";
constexpr std::string_view SelfDBName = "Self_DB";
constexpr std::string_view ArenaSeasonPassDBName = "ArenaSeasonPass_DB";
constexpr std::string_view SeasonDBName = "Season_DB";
constexpr std::string_view ChessDBName = "Chess_DB";
constexpr std::string_view MailDBName = "Mail_DB";
constexpr std::string_view BillDBName = "Bill_DB";
constexpr std::string_view WheelDrawDBName = "WheelDraw_DB";
constexpr std::string_view EndlessGiftDBName = "EndlessGift_DB";
// This and the next constant end in Data, yet their texts end in "_DB" like those around them.
constexpr std::string_view ActiveDevilData = "ActiveDevil_DB";
constexpr std::string_view ActiveMixData = "ActiveMix_DB";
constexpr std::string_view ActiveFindTreasureDBName = "ActiveFindTreasure_DB";
constexpr std::string_view OperationActivityDBName = "OperationActivity_DB";
constexpr std::string_view TasksInActiveDBName = "TasksInActive_DB";
constexpr std::string_view ActiveFlowerDBName = "ActiveFlower_DB";

// Those that the oldest saves may hold.
inline std::vector<std::string_view> GetAllDBNameList() {
	// The list has the constants above in the same order, each of them once. A call builds a new
	// vector, which the caller may change freely; the views in it point to string literals and so
	// stay valid as long as the program runs.
	return {PlayDBName,
			IntradayData,
			LocalSettingDBName,
			BuildingPreDBName,
			FunctionPreDBName,
			MainTaskDBName,
			DailyChallengeDBName,
			TrialTowerDBName,
			PastWarsDBName,
			ShopDBName,
			ConfigDBName,
			CommunityDBName,
			EquipRoleDBName,
			EquipSystemName,
			TalentSystemName,
			ChipRoleDBName,
			ChipSystemName,
			PetRoleDBName,
			PetSystemName,
			TechnologyDBName,
			LevelDBName,
			StoryDBName,
			ItemsDBName,
			UnlockMapDBName,
			UnlockResDBName,
			CheckInDBName,
			ShowSeniorDBName,
			LocalSetting,
			ActivityDBName,
			PiggyBankDBName,
			FirstPayDBName,
			ActiveSeasonPassDBName,
			ActiveTaskDBName,
			GifPackPushDBName,
			FuncPushDBName,
			DailyGiftPackDBName,
			VirusHomeDBName,
			ArenaSystemDBName,
			PvPSystemDBName,
			PVPBattleDBName,
			HeroSystemName,
			HeroRoleDBName,
			BattleRecordDNname,
			DivineTreeSystemName,
			RankDBName,
			TreasureChestName,
			SelfDBName,
			ArenaSeasonPassDBName,
			SeasonDBName,
			ChessDBName,
			MailDBName,
			BillDBName,
			WheelDrawDBName,
			EndlessGiftDBName,
			ActiveDevilData,
			ActiveMixData,
			ActiveFindTreasureDBName,
			OperationActivityDBName,
			TasksInActiveDBName,
			ActiveFlowerDBName};
}

}
