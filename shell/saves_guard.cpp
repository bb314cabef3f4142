#include "shell/saves_guard.h"

#include "data/records/hub/self_data.h"
#include "data/records/local_data_manager.h"
#include "data/records/server_data_manager.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "ui/common/saves_notice_window.h"

using namespace JXLite;

namespace Main {
namespace {

constexpr int FailedWritesWorthTelling = 3;
// A preference, so that a game that ends before the player has read the notice shows it at its next start.
constexpr std::string_view UntoldLoss = "SAVES_UNTOLD_LOSS";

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
	saves.onRecordLost.Add(listening, [&preferences] { preferences.SetInt(UntoldLoss, 1); });
	const SavesNotice notice{"Saves_Lost_Text", saves.Folder(), "Saves_PlayOn"};
	while (true) {
		co_await engine::Until([&] { return preferences.Has(UntoldLoss) && saves.IsEnabled(); }); // not in a battle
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
	if (!isNewAccount && saves.AreMissing(VadoZavu::UID())) // once a new game has begun, the old one can't come back
		co_await QuitOrGoOn("Saves_Missing_Text", Game::Current().engine.settings.data / VadoZavu::UID(),
							"Saves_BeginAnew");
	while (!saves.InitDB(VadoZavu::UID(), std::string(VadoZavu::ServerDBMgr().DataKey()))) {
		if (saves.IsDamaged())
			co_await OfferNewBeginning(saves);
		else
			co_await AskToRetrySaves(saves.Folder());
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
