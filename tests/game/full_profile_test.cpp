// The stored form of every record is pinned by a file in saves/, named as the record is stored: all its members in
// their order, none at the value of a new record. A member that is renamed, moved or lost would cost players their
// progress, and fails here.
#include "data/records/heroes/equip_system_data.h"
#include "data/records/heroes/hero_system_data.h"
#include "data/records/heroes/technology_data.h"
#include "data/records/hub/community_data.h"
#include "data/records/hub/func_push_data.h"
#include "data/records/hub/mail_data.h"
#include "data/records/hub/operation_activity_data.h"
#include "data/records/hub/self_data.h"
#include "data/records/hub/show_senior_reward_data.h"
#include "data/records/hub/story_data.h"
#include "data/records/hub/t_config_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/modes/chess_data.h"
#include "data/records/modes/competitive_data.h"
#include "data/records/modes/daily_challenge_data.h"
#include "data/records/modes/past_wars_data.h"
#include "data/records/progress/check_in_data.h"
#include "data/records/progress/editions_data.h"
#include "data/records/progress/intraday_data.h"
#include "data/records/progress/items_data.h"
#include "data/records/progress/level_data.h"
#include "data/records/progress/main_task_data.h"
#include "data/records/purchases/bill_data.h"
#include "data/records/purchases/first_pay_data.h"
#include "data/records/purchases/gift_pack_data.h"
#include "data/records/purchases/piggy_bank_data.h"
#include "data/records/purchases/shop_data.h"
#include "data/records/purchases/treasure_chest_data.h"
#include "data/records/spare/dormant_mode_data.h"
#include "data/records/spare/talent_system_data.h"
#include "engine/core/files.h"
#include "player/profile/player_db.h"
#include "player/settings/setting_data.h"
#include "tests/support/folders.h"
#include "tests/support/game_test.h"

using namespace JXLite;
using namespace Main;

namespace {

// Gives the loading of each record type the same signature, so that the table below can hold them
// all as plain function pointers.
template <class Record> DataBlock &Load(LocalDataManager &saves) {
	return saves.Load<Record>();
}

// clang-format off
constexpr DataBlock &(*Records[])(LocalDataManager &) = {
	Load<ActiveSeasonPassData>,
	Load<ArenaData>,
	Load<ArenaSeasonPassData>,
	Load<BillData>,
	Load<CheckInData>,
	Load<ChessData>,
	Load<CommunityData>,
	Load<DailyChallengeData>,
	Load<DailyGiftPackData>,
	Load<EditionsData>,
	Load<EndlessGiftData>,
	Load<EquipSystemData>,
	Load<FirstPayData>,
	Load<FuncPushData>,
	Load<GiftPackPushData>,
	Load<HeroSystemData>,
	Load<IntradayData>,
	Load<ItemsData>,
	Load<LevelData>,
	Load<MailData>,
	Load<MainTaskData>,
	Load<OperationActivityData>,
	Load<PastWarsData>,
	Load<PiggyBankData>,
	Load<PlayerDB>,
	Load<PvPData>,
	Load<SeasonData>,
	Load<SelfData>,
	Load<SettingData>,
	Load<ShopData>,
	Load<ShowSeniorRewardData>,
	Load<StoryData>,
	Load<TConfigData>,
	Load<TalentSystemData>,
	Load<TechnologyData>,
	Load<TreasureChestData>,
	Load<TrialTowerData>,
	Load<VirusHomeData>,
};
// clang-format on

const std::filesystem::path SavesFolder = folders::Tests() / "game/saves";

// A file that is missing yields a text that isn't JSON, so the parsing fails instead of comparing
// with nothing.
Json FullSave(const DataBlock &record) {
	return Json::parse(engine::ReadFile(SavesFolder / (record.Name + ".json")).value_or("no such file"));
}

// The game runs for its tables, but these saves lie beside its own: no manager has a hand in them.
class FullProfileTest : public GameTest {
protected:
	// Lets go of the old manager before the new one opens the same folder, so what the first has
	// saved is what the second reads. References to records of the earlier manager are void
	// afterwards.
	LocalDataManager &Restart() {
		_saves.reset();
		_saves = std::make_unique<LocalDataManager>(player.Engine().clock, _folder.Path());
		EXPECT_TRUE(_saves->InitDB("ann", "0123456789ABCDEF0123456789ABCDEF"));
		return *_saves;
	}

	// Leaves a record as an earlier version of the game did, and reads it as this one does.
	template <class Record> Record &FromOlderSave(const char *text) {
		// The save goes in as a sync would bring it: the record's text under its stored name,
		// which a new Record supplies.
		Restart().SyncToDB({{"data", {{Record().Name, text}}}});
		return Restart().Load<Record>();
	}

private:
	// Declared first and so destroyed last, when the manager no longer uses it.
	TemporaryFolder _folder;
	std::unique_ptr<LocalDataManager> _saves;
};

// Counts lamps, where its first version counted pairs of them.
class LampsData : public DataBlock {
public:
	LampsData() : DataBlock("Lamps_DB") {}
	Property<int> Lamps{*this, "Lamps"};

	// One above the 0 in the older text, which is why reading that text calls OnCompatible.
	int GetCompatibleVer() const override { return 1; }
	// Gets the stored JSON itself, since Pairs has no property any more to be read into. Three
	// pairs become 6 lamps, and a text without pairs gives 0.
	bool OnCompatible(const Json &json, int) override {
		Lamps = json.value("Pairs", 0) * 2;
		return true;
	}
};

}

// Fills every record from its file, saves, and expects a second manager on the same folder to hold
// exactly the same text.
TEST_F(FullProfileTest, EveryValueComesBackAfterARestart) {
	LocalDataManager &before = Restart();
	for (const auto load : Records) {
		DataBlock &record = load(before);
		SCOPED_TRACE(record.Name);
		// The fresh text has to be taken before Read fills the record.
		const Json full = FullSave(record), fresh = Json::parse(record.GetJSONString());
		for (const auto &[member, value] : fresh.items()) {
			// These describe the record rather than the player's progress, and may equal those of
			// a new one.
			if (member == "Name" || member == "CompatibleVer" || member == "Ver")
				continue;
			// A member that the file lacks falls back on the fresh value here, so it fails just
			// like one that was left at its default. A new member therefore needs a value in the
			// file.
			EXPECT_NE(full.value(member, value), value) << "the file must give " << member << " a value of its own";
		}
		record.Read(full);
		// Marks the record as changed, so that CheckSave has something to write.
		record.OnPropertyChanged();
	}
	ASSERT_TRUE(before.CheckSave());

	LocalDataManager &after = Restart();
	for (const auto load : Records) {
		DataBlock &record = load(after);
		// Compares text, so the order of the members counts as well as their values.
		EXPECT_EQ(record.GetJSONString(), ToText(FullSave(record)));
	}
	// The other direction: a file left over from a record that is gone, or one missing from
	// Records, fails here. It needs the loop above to have loaded the records.
	for (const auto &file : std::filesystem::directory_iterator(SavesFolder))
		EXPECT_TRUE(after.GetDataBlockByName(file.path().stem().string())) << "no record reads " << file.path();
}

TEST_F(FullProfileTest, OlderCampaignsHaveClaimedTheBoxesOfTheLevelsTheyWon) {
	// The text has no LevelBox, so the migration fills it: a campaign at level 3 gets the boxes 0
	// to 5, and the version moves on to 1.
	const LevelData &level = FromOlderSave<LevelData>(R"({"CurrentChapterLevel":3,"Ver":0})");
	EXPECT_EQ(*level.LevelBox, (std::vector{0, 1, 2, 3, 4, 5}));
	EXPECT_EQ(level.Ver, 1);
}

TEST_F(FullProfileTest, OlderCampaignsThatListTheirBoxesKeepTheList) {
	// The same level as above, but a list that is present stays as it is and isn't filled up to 5.
	EXPECT_EQ(*FromOlderSave<LevelData>(R"({"CurrentChapterLevel":3,"LevelBox":[4],"Ver":0})").LevelBox,
			  std::vector{4});
}

TEST_F(FullProfileTest, UnlocksThatAnOlderGameAnnouncedAreNotAnnouncedAgain) {
	const FuncPushData &shown = FromOlderSave<FuncPushData>(R"({"FuncPush":{"Shop":false},"Ver":0})");
	// The entry counts, not its value: Shop is false in the old text and still becomes a flag that
	// is true, under its longer name.
	EXPECT_EQ(*shown.PushFlag, (FuncPushData::Flags{{"SystemUnlock_Shop", true}}));
}

TEST_F(FullProfileTest, AMigrationReadsMembersThatTheRecordNoLongerHas) {
	EXPECT_EQ(FromOlderSave<LampsData>(R"({"Pairs":3,"Ver":0})").Lamps, 6);
}

TEST_F(FullProfileTest, PlainCountsAreScaledOnce) {
	// EncryptFlag 0 marks the counts as plain. The first conversion stores 700 as 2800, and the
	// second must leave that alone rather than make it 11200; GetNumById takes the scale off
	// again.
	ItemsData &items = FromOlderSave<ItemsData>(R"({"ItemsDic":{"100001":700},"EncryptFlag":0})");
	items.ConvertItemsDic();
	items.ConvertItemsDic();
	EXPECT_EQ(items.GetNumById(100001), 700);
	EXPECT_EQ(items.ItemsDic->at(100001), 2800); // saves rely on the scale
}
