/*
 * Turns text into AES ciphertext written as Base64 and back, and keeps it in files. Save and Load
 * encipher in each case and build the path from a file name; CreateTextFile and LoadTextFile take
 * the whole path and leave enciphering to the caller. Those two throw on failure, which Save turns
 * into false and Load passes on.
 */
#include "framework/utility/player_prefs_help.h"

#include "data/build_keys.h"
#include "engine/app/engine.h"
#include "engine/core/files.h"
#include "engine/storage/cipher.h"
#include "framework/game.h"

namespace JXLite {
namespace {

const std::filesystem::path &DataFolder() {
	return Game::Current().engine.settings.data;
}

}

std::string PlayerPrefsHelp::Encrypt(std::string_view text) {
	return engine::ToBase64(engine::EncryptAesEcb(text, GetBuildKeys().settings));
}

std::string PlayerPrefsHelp::Decrypt(std::string_view secret) {
	return engine::DecryptAesEcb(engine::FromBase64(secret), GetBuildKeys().settings);
}

void PlayerPrefsHelp::CreateTextFile(const std::filesystem::path &file, std::string_view text, bool isEncrypted) {
	// A bare file name counts as having its folder. A missing folder isn't made here: the call
	// throws.
	const bool hasFolder = !file.has_parent_path() || std::filesystem::is_directory(file.parent_path());
	if (!hasFolder || !engine::WriteFileAtomically(file, isEncrypted ? Encrypt(text) : std::string(text)))
		throw std::runtime_error(file.string() + " can't be written");
}

std::string PlayerPrefsHelp::LoadTextFile(const std::filesystem::path &file, bool isEncrypted) {
	const std::optional<std::string> text = engine::ReadFile(file);
	if (!text)
		throw std::runtime_error("there is no " + file.filename().string());
	return isEncrypted ? Decrypt(*text) : *text;
}

bool PlayerPrefsHelp::Save(std::string_view text, const std::string &fileName, const std::filesystem::path &folder) {
	const std::filesystem::path file = (folder.empty() ? DataFolder() : folder) / fileName;
	try {
		CreateTextFile(file, text, true);
	} catch (const std::exception &) {
		engine::LogError("无法存储本地");
		return false;
	}
	engine::LogInfo("SaveLocalStorage:{}", file.string());
	return true;
}

std::optional<std::string> PlayerPrefsHelp::Load(const std::string &fileName) {
	const std::filesystem::path file = DataFolder() / fileName;
	// Only a missing file gives nullopt; one that is there but can't be deciphered throws.
	if (!std::filesystem::exists(file))
		return std::nullopt;
	return LoadTextFile(file, true);
}

}
