// Steps that do to the game's files what disks, crashes and people do.
#include "tests/journeys/runner/player.h"

#include "engine/core/files.h"
#include "engine/storage/database.h"
#include "services/platform/desktop/folder.h"
#include "tests/support/full_disk.h"

#include <linux/capability.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace journeys {
namespace {

class ReadOnlyFolder {
public:
	explicit ReadOnlyFolder(fs::path folder) : _folder(std::move(folder)) { SetWritable(false); }
	~ReadOnlyFolder() { SetWritable(true); }

private:
	void SetWritable(bool isWritable) const {
		const auto change = isWritable ? fs::perm_options::add : fs::perm_options::remove;
		std::error_code gone; // as the journey ends
		fs::permissions(_folder, fs::perms::owner_write, change, gone);
		for (const fs::directory_entry &entry : fs::recursive_directory_iterator(_folder, gone))
			fs::permissions(entry, fs::perms::owner_write, change, gone);

		// The administrator would write all the same.
		__user_cap_header_struct head{_LINUX_CAPABILITY_VERSION_3, 0};
		__user_cap_data_struct rights[2]{};
		syscall(SYS_capget, &head, rights);
		rights[0].effective = rights[0].permitted & ~(isWritable ? 0u : 1u << CAP_DAC_OVERRIDE);
		syscall(SYS_capset, &head, rights);
	}

	fs::path _folder;
};

fs::path AccountFile(const Player &player) {
	return JXLite::Desktop::FolderIn(player.DataFolder()) / "account";
}

fs::path SavesFolder(const Player &player) {
	const std::string account = engine::ReadFile(AccountFile(player)).value_or("");
	return player.DataFolder() / account.substr(0, account.find('\n'));
}

void Damage(const fs::path &file, const std::string &how, const std::string &words) {
	constexpr size_t pageBytes = 4096;
	std::string bytes = engine::ReadFile(file).value_or("");
	if (bytes.empty() || bytes.find(words) == bytes.npos)
		throw Surprise(file.string() + " has nothing of the kind to damage");
	if (how == "gone") {
		fs::remove(file);
		return;
	}
	const size_t last = words.empty() ? 0 : bytes.rfind(words); // in a database, its index comes before
	if (how == "cut" || how == "emptied")
		bytes.resize(how == "cut" ? bytes.size() / 3 : 0);
	else if (how == "flipped")
		bytes[last] ^= 1;
	else if (how == "zeroed" && words.empty())
		bytes.assign(bytes.size(), '\0');
	else if (how == "zeroed")
		bytes.replace(last - last % pageBytes, pageBytes, pageBytes, '\0');
	else
		throw Surprise("nothing can be " + how);
	engine::WriteFileAtomically(file, bytes);
}

void DamageRow(const fs::path &folder, const std::string &table) {
	engine::Database database(folder);
	engine::Database::Row row = database.ReadAll(table).at(0);
	row.text[row.text.size() / 2] ^= 1;
	engine::Database::Transaction transaction(database);
	transaction.Put(table, row.key, row.text);
	transaction.Commit();
}

void DamageStep(Player &player, const engine::TextLine &line) {
	player.Stop();
	const std::string what = line.Word(1);
	if (what == "row")
		return DamageRow(SavesFolder(player), line.Word(2));
	if (line.Word(2) == "trial")
		return fs::rename(SavesFolder(player) / "data.db", SavesFolder(player) / "data.mdb");
	const fs::path file = what == "saves"	  ? SavesFolder(player) / "data.db"
						  : what == "copy"	  ? fs::path(SavesFolder(player).string() + ".copy")
						  : what == "account" ? AccountFile(player)
											  : player.OwnCopyOf(what);
	Damage(file, line.Word(2), line.text.value_or(""));
}

}

void AddDiskSteps(Steps &steps) {
	steps["damage"] = DamageStep;
	auto trouble = std::make_shared<std::shared_ptr<void>>();
	steps["disk"] = [trouble](Player &player, const engine::TextLine &line) {
		trouble->reset();
		if (line.Word(1) == "full")
			*trouble = std::make_shared<FullDisk>();
		else if (line.Word(1) == "read-only")
			*trouble = std::make_shared<ReadOnlyFolder>(player.DataFolder());
		else if (line.Word(1) != "well")
			throw Surprise("a disk is full, read-only or well");
	};
}

void AddDiskQuestions(Questions &questions) {
	questions["aside"] = [](Player &player, const engine::TextLine &, const std::string &count) {
		const auto found =
			std::ranges::count_if(fs::recursive_directory_iterator(player.DataFolder()), [](auto &entry) {
				return entry.path().extension().string().starts_with(".damaged");
			});
		return std::to_string(found) == count ? std::nullopt : std::optional(fmt::format("{} are set aside", found));
	};
}

}
