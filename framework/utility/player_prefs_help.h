#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/log.h"
#include "framework/utility/xml_object.h"

namespace JXLite {

// Texts and objects that the game keeps in files of their own, enciphered with the key of the boot settings. Saved
// records have their database, and what a start has to remember its preferences.
class PlayerPrefsHelp {
public:
	static std::string Encrypt(std::string_view text);
	static std::string Decrypt(std::string_view secret); // throws for another key and for damaged text

	// Both throw when the file can't be had.
	static void CreateTextFile(const std::filesystem::path &file, std::string_view text, bool isEncrypted);
	static std::string LoadTextFile(const std::filesystem::path &file, bool isEncrypted);

	// One object a file; it must be a described struct. Without a folder it is the game's data folder.
	template <class T>
	static bool SaveLocalStorage(const T &object, const std::string &fileName,
								 const std::filesystem::path &folder = {}) {
		return Save(SerializeObject(object), fileName, folder);
	}

	// Asleep: the game calls none of these.

	// What was never saved, or can't be read, is an object as it begins.
	template <class T> static T GetLocalStorage(const std::string &fileName) {
		try {
			if (const std::optional<std::string> text = Load(fileName))
				return DeserializeObject<T>(*text);
		} catch (const std::exception &) {
			engine::WriteLog(engine::LogLevel::Warning, "没有本地数据");
		}
		return {};
	}

private:
	static bool Save(std::string_view text, const std::string &fileName, const std::filesystem::path &folder);
	static std::optional<std::string> Load(const std::string &fileName);
};

}
