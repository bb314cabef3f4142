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
constexpr size_t MostRepairsToName = 12; // nobody reads more
// A preference, so that a game that ends before the player has read the notice shows it at its next start. It holds the
// names of the records that begin afresh, and these words:
constexpr std::string_view UntoldLoss = "SAVES_UNTOLD_LOSS";
constexpr std::string_view OthersMayBeLost = "?";
constexpr std::string_view FromCopy = "+"; // before a record's name, or alone for whatever was damaged

// What a player calls the records that he would miss, the dearest first. Whatever isn't here is one of a few small
// things.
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

void Remember(std::string_view word) {
	engine::Preferences &preferences = Game::Current().engine.preferences;
	preferences.SetText(UntoldLoss, fmt::format("{}{} ", preferences.GetText(UntoldLoss), word));
	preferences.Save(); // what it is about is written at once, too
}

using Records = std::set<std::string, std::less<>>;

std::string NamesOf(const Records &records) {
	std::vector<std::string> names;
	size_t named = 0;
	for (const auto &[record, key] : NamesOfRecords) {
		if (!records.contains(record))
			continue;
		++named;
		if (std::string name = PreloadLanguageTool::GetString(key); names.empty() || names.back() != name)
			names.push_back(std::move(name));
	}
	if (named < records.size())
		names.push_back(PreloadLanguageTool::GetString("Saves_Lost_Others"));
	const bool isChinese = PreloadLanguageTool::Language() == LanguageEnum::Chinese;
	return fmt::format("{}", fmt::join(names, isChinese ? "、" : ", "));
}

std::vector<SavesNotice> UntoldNotices(const std::filesystem::path &folder) {
	std::istringstream words(Game::Current().engine.preferences.GetText(UntoldLoss));
	Records restored, lost;
	for (std::string word; words >> word;)
		word.starts_with(FromCopy) ? restored.insert(word.substr(FromCopy.size())) : lost.insert(word);
	const bool wasRepaired = !restored.empty(), mayMissMore = lost.erase(std::string(OthersMayBeLost)) > 0;
	restored.erase("");

	std::vector<SavesNotice> notices;
	const auto tell = [&](const char *text, const Records &records) {
		notices.push_back({text, folder, "Saves_PlayOn", "", NamesOf(records)});
	};
	if (wasRepaired) {
		const bool isPart = !restored.empty() && restored.size() <= MostRepairsToName;
		tell(isPart ? "Saves_RepairedInPart_Text" : "Saves_Repaired_Text", restored);
	}
	if (mayMissMore)
		tell(lost.empty() ? "Saves_Rescued_Text" : "Saves_RescuedInPart_Text", lost);
	else if (!lost.empty())
		tell("Saves_Lost_Text", lost);
	return notices;
}

// Goes on only if the player does.
engine::Task<> QuitOrGoOn(std::string text, std::filesystem::path folder, std::string goOn) {
	const SavesNotice notice{std::move(text), std::move(folder), "Saves_Quit", std::move(goOn)};
	const bool quits = co_await ShowSavesNotice(notice);
	if (quits)
		co_await QuitGame();
}

// Or the copy would mend the new saves with the old ones.
engine::Task<> PutCopyAside(const LocalDataManager &saves, std::filesystem::path folder) {
	while (!saves.SetCopyAside(VadoZavu::UID()))
		co_await AskToRetrySaves(folder);
}

engine::Task<> OfferCopy(const LocalDataManager &saves, std::filesystem::path folder, bool isWhole) {
	const SavesNotice notice{"Saves_MissingCopied_Text", folder, "Saves_Continue", "Saves_BeginAnew"};
	const bool continues = co_await ShowSavesNotice(notice);
	if (!continues)
		co_await PutCopyAside(saves, folder);
	else if (!isWhole)
		Remember(OthersMayBeLost);
}

// Another try can't help here.
engine::Task<> OfferNewBeginning(LocalDataManager &saves) {
	co_await QuitOrGoOn("Saves_Damaged_Text", saves.Folder(), "Saves_BeginAnew");
	if (!saves.SetDamagedAside())
		co_await AskToRetrySaves(saves.Folder());
}

engine::Task<> TellOfLosses(LocalDataManager &saves) {
	engine::Preferences &preferences = Game::Current().engine.preferences;
	const LanguageManager &language = LanguageManager::Ins(); // the player's own may differ from the system's
	while (true) {
		co_await engine::Until([&] {
			return preferences.Has(UntoldLoss) && language.InitComplete() && saves.IsEnabled(); // not in a battle
		});
		for (const SavesNotice &notice : UntoldNotices(saves.Folder()))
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
	const std::string uid = VadoZavu::UID(), key(VadoZavu::ServerDBMgr().DataKey());
	const std::filesystem::path folder = Game::Current().engine.settings.data / uid;
	const LocalDataManager::CopyState copy = saves.FindCopy(uid, key);
	const bool hasCopy = copy != LocalDataManager::CopyState::None;
	const bool isCopyWhole = copy == LocalDataManager::CopyState::Whole;
	const bool areMissing = !isNewAccount && saves.AreMissing(uid);
	if (areMissing && hasCopy)
		co_await OfferCopy(saves, folder, isCopyWhole);
	else if (saves.AreFromTrial(uid))
		co_await QuitOrGoOn("Saves_Trial_Text", folder, "Saves_BeginAnew");
	else if (areMissing) // once a new game has begun, the old one can't come back
		co_await QuitOrGoOn("Saves_Missing_Text", folder, "Saves_BeginAnew");
	saves.onRecordLost.Add(Remember);
	saves.onRecordRestored.Add([](const std::string &record) { Remember(std::string(FromCopy) + record); });
	while (!saves.InitDB(uid, key)) {
		if (!saves.IsDamaged())
			co_await AskToRetrySaves(saves.Folder());
		else if (!hasCopy)
			co_await OfferNewBeginning(saves);
		else if (saves.SetDamagedAside())
			Remember(isCopyWhole ? FromCopy : OthersMayBeLost);
		else
			co_await AskToRetrySaves(saves.Folder());
	}
	if (const auto losses = saves.LostOnOpening()) {
		Remember(isCopyWhole ? FromCopy : OthersMayBeLost);
		std::ranges::for_each(*losses, Remember);
	}
}

engine::Task<> AskAboutStrangeSaves() {
	LocalDataManager &saves = VadoZavu::DBMgr();
	SelfData &self = saves.Load<SelfData>();
	const std::string &uid = VadoZavu::UID();
	if (!self.Uid->empty() && *self.Uid != uid) {
		co_await QuitOrGoOn("Saves_Foreign_Text", saves.Folder(), "Saves_Continue");
		co_await PutCopyAside(saves, saves.Folder());
	}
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
