#include "shell/saves_guard.h"

#include "data/records/db_name_config.h"
#include "data/records/hub/self_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/language/preload_language_tool.h"
#include "ui/common/saves_notice_window.h"

#include <fmt/ranges.h>

#include <sstream>

using namespace JXLite;

namespace Main {
namespace {

constexpr int FailedWritesWorthTelling = 3;
// A preference, so that a game that ends before the player has read the notice shows it at its next start.
constexpr std::string_view UntoldLoss = "SAVES_UNTOLD_LOSS";

// What a player calls the records that he would miss. Whatever isn't here is one of a few small things.
constexpr std::pair<std::string_view, std::string_view> NamesOfRecords[] = {
	{DBNameConfig::ItemsDBName, "Saves_Lost_Items"},
	{DBNameConfig::PlayDBName, "Saves_Lost_Player"},
	{DBNameConfig::LevelDBName, "Saves_Lost_Campaign"},
	{DBNameConfig::HeroSystemName, "Saves_Lost_Heroes"},
	{DBNameConfig::EquipSystemName, "Saves_Lost_Equipment"},
	{DBNameConfig::TalentSystemName, "Saves_Lost_Talents"},
	{DBNameConfig::TechnologyDBName, "Saves_Lost_Talents"},
	{DBNameConfig::MainTaskDBName, "Saves_Lost_Tasks"},
	{DBNameConfig::PvPSystemDBName, "Saves_Lost_Arena"},
	{DBNameConfig::ArenaSystemDBName, "Saves_Lost_Arena"},
	{DBNameConfig::DailyChallengeDBName, "Saves_Lost_Challenges"},
	{DBNameConfig::TrialTowerDBName, "Saves_Lost_Challenges"},
	{DBNameConfig::PastWarsDBName, "Saves_Lost_Challenges"},
	{DBNameConfig::ActiveSeasonPassDBName, "Saves_Lost_Passes"},
	{DBNameConfig::ArenaSeasonPassDBName, "Saves_Lost_Passes"},
	{DBNameConfig::ShopDBName, "Saves_Lost_Shop"},
	{DBNameConfig::DailyGiftPackDBName, "Saves_Lost_Shop"},
	{DBNameConfig::MailDBName, "Saves_Lost_Mail"},
	{DBNameConfig::LocalSetting, "Saves_Lost_Settings"},
};

void RememberLoss(const std::string &record) {
	engine::Preferences &preferences = Game::Current().engine.preferences;
	preferences.SetText(UntoldLoss, preferences.GetText(UntoldLoss) + record + " ");
}

SavesNotice NoticeOfLosses(const std::filesystem::path &folder) {
	std::istringstream records(Game::Current().engine.preferences.GetText(UntoldLoss));
	std::set<std::string_view> keys;
	for (std::string record; records >> record;) {
		const auto *const named =
			std::ranges::find(NamesOfRecords, record, &std::pair<std::string_view, std::string_view>::first);
		keys.insert(named == std::end(NamesOfRecords) ? "Saves_Lost_Others" : named->second);
	}
	if (keys.empty())
		return {"Saves_Rescued_Text", folder, "Saves_PlayOn"};
	std::vector<std::string> names;
	std::ranges::transform(keys, std::back_inserter(names), PreloadLanguageTool::GetString);
	const bool isChinese = PreloadLanguageTool::Language() == LanguageEnum::Chinese;
	return {"Saves_Lost_Text", folder, "Saves_PlayOn", "",
			fmt::format("{}", fmt::join(names, isChinese ? "、" : ", "))};
}

// Goes on only if the player does.
engine::Task<> QuitOrGoOn(std::string text, std::filesystem::path folder, std::string goOn) {
	const SavesNotice notice{std::move(text), std::move(folder), "Saves_Quit", std::move(goOn)};
	const bool quits = co_await ShowSavesNotice(notice);
	if (quits)
		co_await QuitGame();
}

// Another try can't help here.
engine::Task<> OfferNewBeginning(LocalDataManager &saves) {
	co_await QuitOrGoOn("Saves_Damaged_Text", saves.Folder(), "Saves_BeginAnew");
	if (!saves.SetDamagedAside())
		co_await AskToRetrySaves(saves.Folder());
}

engine::Task<> TellOfLosses(LocalDataManager &saves) {
	engine::Preferences &preferences = Game::Current().engine.preferences;
	engine::Living listening;
	saves.onRecordLost.Add(listening, RememberLoss);
	const LanguageManager &language = LanguageManager::Ins(); // the player's own may differ from the system's
	while (true) {
		co_await engine::Until([&] {
			return preferences.Has(UntoldLoss) && language.InitComplete() && saves.IsEnabled(); // not in a battle
		});
		const SavesNotice notice = NoticeOfLosses(saves.Folder());
		co_await ShowSavesNotice(notice);
		preferences.Remove(UntoldLoss);
	}
}

// Who plays on is left in peace until a write has succeeded: all that is pending goes with that one.
engine::Task<> TellOfFailedWrites(LocalDataManager &saves) {
	const SavesNotice notice{"Saves_Unwritten_Text", saves.Folder(), "Saves_Retry", "Saves_PlayOn"};
	while (true) {
		co_await engine::Until([&] { return saves.FailedWrites() >= FailedWritesWorthTelling && saves.IsEnabled(); });
		const bool retries = co_await ShowSavesNotice(notice);
		if (retries)
			saves.CheckSave();
		else
			co_await engine::Until([&] { return saves.FailedWrites() == 0; });
	}
}

}

engine::Task<> OpenSaves(bool isNewAccount) {
	LocalDataManager &saves = VadoZavu::DBMgr();
	const std::filesystem::path folder = Game::Current().engine.settings.data / VadoZavu::UID();
	if (saves.AreFromTrial(VadoZavu::UID()))
		co_await QuitOrGoOn("Saves_Trial_Text", folder, "Saves_BeginAnew");
	else if (!isNewAccount &&
			 saves.AreMissing(VadoZavu::UID())) // once a new game has begun, the old one can't come back
		co_await QuitOrGoOn("Saves_Missing_Text", folder, "Saves_BeginAnew");
	while (!saves.InitDB(VadoZavu::UID(), std::string(VadoZavu::ServerDBMgr().DataKey()))) {
		if (saves.IsDamaged())
			co_await OfferNewBeginning(saves);
		else
			co_await AskToRetrySaves(saves.Folder());
	}
	if (const auto losses = saves.LostOnOpening()) {
		RememberLoss(""); // names may be lost, too
		std::ranges::for_each(*losses, RememberLoss);
	}
}

engine::Task<> AskAboutStrangeSaves() {
	LocalDataManager &saves = VadoZavu::DBMgr();
	SelfData &self = saves.Load<SelfData>();
	const std::string &uid = VadoZavu::UID();
	if (!self.Uid->empty() && *self.Uid != uid)
		co_await QuitOrGoOn("Saves_Foreign_Text", saves.Folder(), "Saves_Continue");
	if (!self.Data->V.empty() && LocalDataManager::IsNewVer(VadoZavu::Settings().AppVer, self.Data->V))
		co_await QuitOrGoOn("Saves_Later_Text", saves.Folder(), "Saves_PlayOn");
	if (*self.Uid != uid)
		self.Uid = uid;
}

void WatchSaves(engine::Living &owner) {
	TellOfLosses(VadoZavu::DBMgr()).BoundTo(owner);
	TellOfFailedWrites(VadoZavu::DBMgr()).BoundTo(owner);
}

}
