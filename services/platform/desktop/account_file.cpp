/*
 * Finds the id of this machine's account and keeps trying until there is one. TryToFind weighs the
 * id in the account file against the latest user in the database and asks the player when they
 * don't fit; Replace then writes the outcome. An empty result means that the file couldn't be set
 * aside, written or kept, and FindOwnAccount waits in AskToRetrySaves before the next try.
 */
#include "services/platform/desktop/account_file.h"

#include "data/records/local_data_manager.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "framework/va_dozavu.h"
#include "ui/common/saves_notice_window.h"

namespace fs = std::filesystem;

namespace JXLite::Desktop {
namespace {

constexpr const char *AccountFile = "account";

// What the file held is kept beside it. Without an id, one is made up.
std::optional<KeptId> Replace(const std::optional<std::string> &id) {
	const fs::path file = Folder() / AccountFile;
	std::error_code ignored;
	// The old file has to be out of the way first: if that fails, nothing is written over it.
	if (fs::exists(file, ignored) && !engine::SetAsideAsDamaged(file))
		return std::nullopt;
	if (id && !engine::WriteFileAtomically(file, *id + "\n"))
		return std::nullopt;
	return KeepId(AccountFile);
}

engine::Task<std::optional<KeptId>> TryToFind() {
	const fs::path data = Folder().parent_path();
	const std::optional<std::string> named = ReadId(AccountFile);
	const std::optional<std::string> latest = VadoZavu::DBMgr().LatestUser();
	// The file is believed without a question when there are no saved games or the database knows
	// its id.
	if (named && (!latest || VadoZavu::DBMgr().IsKnown(*named)))
		co_return KeptId{*named};
	if (!latest)
		co_return Replace(std::nullopt);

	engine::LogWarning("The account file names none of the saved games");
	const Main::SavesNotice notice{"Saves_Account_Text", data / *latest, "Saves_Continue", "Saves_BeginAnew"};
	const bool continues = co_await Main::ShowSavesNotice(notice);
	// A new start under an id that could be read keeps that id; without one, Replace has a new one
	// made up.
	if (!continues && named)
		co_return KeptId{*named, true};
	co_return Replace(continues ? latest : std::nullopt);
}

}

engine::Task<KeptId> FindOwnAccount() {
	while (true) {
		const std::optional<KeptId> account = co_await TryToFind();
		if (account)
			co_return *account;
		co_await Main::AskToRetrySaves(Folder().parent_path());
	}
}

}
