/*
 * Keeps made-up ids in one-line text files under the platform folder. KeepId first tries ReadId;
 * failing that, it moves a bad file out of the way, makes an id with MakeUpId and writes it,
 * marked as new. The game must be running, as the folder and the seed come from its settings.
 */
#include "services/platform/desktop/folder.h"

#include <algorithm>
#include <cctype>
#include <random>

#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "framework/game.h"

namespace JXLite::Desktop {
namespace {

// Twelve digits. A seeded run makes up the same ones each time.
std::string MakeUpId(const std::string &purpose) {
	constexpr uint64_t least = 100'000'000'000;
	uint64_t seed = Game::Current().engine.settings.seed;
	if (seed == 0) {
		std::random_device chance;
		seed = uint64_t{chance()} << 32 | chance();
	}
	// Fifteen hex digits are 60 bits, so they fit in 64.
	const uint64_t number = std::stoull(engine::Md5Hex(purpose + std::to_string(seed)).substr(0, 15), nullptr, 16);
	// The remainder runs from 0 to 899,999,999,999, so the sum runs from 100,000,000,000 to
	// 999,999,999,999.
	return std::to_string(least + number % (9 * least));
}

}

std::filesystem::path Folder() {
	return FolderIn(Game::Current().engine.settings.data);
}

bool IsPlainId(const std::string &id) {
	return !id.empty() &&
		   std::ranges::all_of(id, [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; });
}

std::optional<std::string> ReadId(const std::string &fileName) {
	std::string id = engine::ReadFile(Folder() / fileName).value_or("");
	// In a file of blanks alone the search gives npos, which plus one is 0, so the whole text goes
	// and IsPlainId turns it down.
	id.erase(id.find_last_not_of(" \r\n") + 1);
	return IsPlainId(id) ? std::optional(id) : std::nullopt;
}

std::optional<KeptId> KeepId(const std::string &fileName) {
	if (const std::optional<std::string> id = ReadId(fileName))
		return KeptId{*id, false};
	const std::filesystem::path file = Folder() / fileName;
	std::error_code ignored;
	const bool isFree = !std::filesystem::exists(file, ignored) || engine::SetAsideAsDamaged(file);
	const std::string id = MakeUpId(fileName);
	if (isFree && engine::WriteFileAtomically(file, id + "\n"))
		return KeptId{id, true};
	engine::LogError("{} can't be written", file.string());
	return std::nullopt;
}

}
