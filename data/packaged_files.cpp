/*
 * Writes the digest list's lines and later checks the files against them, stopping at the first
 * that differs.
 */
#include "data/packaged_files.h"

#include "engine/core/files.h"
#include "engine/storage/cipher.h"

#include <sstream>

namespace JXLite::PackagedFiles {

std::string LineOf(const std::filesystem::path &asset, std::string_view bytes) {
	if (asset == "gameSettings" || *asset.begin() == "pictures")
		return {};
	return engine::Md5Hex(bytes) + " " + asset.string() + "\n";
}

std::optional<std::filesystem::path> FindDamaged(const std::filesystem::path &assets) {
	const std::string list = engine::ReadFile(assets / ListName).value_or("");
	// A list that is missing, empty or cut off within its last line counts as damaged itself.
	if (!list.ends_with('\n'))
		return assets / ListName;
	std::istringstream lines(list);
	// The digest ends at the first space and the path takes the rest of the line, so a path may
	// contain spaces.
	for (std::string digest, asset; lines >> digest >> std::ws && std::getline(lines, asset);)
		if (const auto bytes = engine::ReadFile(assets / asset); !bytes || engine::Md5Hex(*bytes) != digest)
			return assets / asset;
	return std::nullopt;
}

}
