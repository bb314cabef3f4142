/*
 * Checks the content folder and, if it has no faults, brings the assets folder in line with it.
 * PackContent gathers the complaints first; only then does a Packer walk the files, enciphering
 * the settings and tables and copying the rest. Each packed file leaves its name in _packed and a
 * line in _digests. The digest list can therefore be written only after the walk, and stale assets
 * can be deleted only once all names are known.
 */
#include "tools/pack_content/pack.h"

#include "data/build_keys.h"
#include "data/packaged_files.h"
#include "data/tables/all_tables.h"
#include "data/tables/content_check.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/storage/cipher.h"

#include <map>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

#include <fmt/ranges.h>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;

namespace {

constexpr const char *listName = "packed-files.txt";

class Packer {
public:
	Packer(const fs::path &content, const fs::path &assets) : _content(content), _assets(assets) {}

	void Pack() {
		for (const auto &entry : fs::recursive_directory_iterator(_content))
			if (entry.is_regular_file() && !IsForBuilders(entry.path()))
				Pack(entry.path().lexically_relative(_content));
		WriteDigests();
		DeleteStale();
		for (const std::string &asset : _packed) // also what was packed before and hasn't changed
			engine::ShareAsUsual(_assets / asset);
	}

private:
	// Descriptions, and the scores from which the sounds are rendered.
	static bool IsForBuilders(const fs::path &file) {
		return file.extension() == ".md" || file.extension() == ".score";
	}

	// Takes a path relative to the content folder. tables/Hero.txt becomes
	// TableEncryption/Hero.bytes; a file directly in tables with another extension is left out.
	void Pack(const fs::path &file) {
		const BuildKeys &keys = GetBuildKeys();
		if (file == "settings.json")
			Write("gameSettings", engine::ToBase64(engine::EncryptAesEcb(Read(file), keys.settings)));
		else if (file.parent_path() != "tables")
			Copy(file);
		else if (file.extension() == ".txt")
			Write("TableEncryption" / file.stem().concat(".bytes"),
				  engine::EncryptAesCbc(Read(file), keys.qaData, keys.tableIv));
	}

	// value() throws when there is nothing to read, which ends the run instead of packing an empty
	// file.
	std::string Read(const fs::path &file) const { return engine::ReadFile(_content / file).value(); }

	// Name and digest are recorded even if the asset is unchanged, or DeleteStale would remove it.
	// A missing asset differs from any bytes, even from none, so an empty one is still created.
	void Write(const fs::path &asset, std::string_view bytes) {
		_packed.insert(asset);
		_digests[asset] = JXLite::PackagedFiles::LineOf(asset, bytes);
		if (engine::ReadFile(_assets / asset) != bytes && !engine::WriteFileAtomically(_assets / asset, bytes))
			throw fs::filesystem_error("can't write", _assets / asset, {});
	}

	void Copy(const fs::path &file) {
		const fs::path from = _content / file, to = _assets / file;
		_packed.insert(file);
		_digests[file] = JXLite::PackagedFiles::LineOf(file, Read(file));
		if (engine::ReadFile(to) == Read(file))
			return;
		// copy_file doesn't create folders itself.
		fs::create_directories(to.parent_path());
		fs::copy_file(from, to, fs::copy_options::overwrite_existing);
	}

	void WriteDigests() {
		// The list is complete before Write adds the list's own digest, so it has no line about
		// itself.
		std::string list;
		for (const auto &[asset, line] : _digests)
			list += line;
		Write(JXLite::PackagedFiles::ListName, list);
	}

	// What an earlier run packed and the content no longer has.
	void DeleteStale() {
		std::string list;
		for (const std::string &asset : _packed)
			list += asset + "\n";
		// The old list has to be read before the new one replaces it. Without one, as on a first
		// run, nothing is deleted, and assets that no run has listed stay untouched.
		std::istringstream packedBefore(engine::ReadFile(_assets / listName).value_or(""));
		for (std::string asset; std::getline(packedBefore, asset);)
			if (!_packed.contains(asset))
				fs::remove(_assets / asset);
		Write(listName, list);
	}

	fs::path _content;
	fs::path _assets;
	std::set<std::string> _packed;				 // paths below the assets folder
	std::map<std::string, std::string> _digests; // by name, so that the same damage is always found first
};

// What is wrong with the boot settings, or nothing.
std::string FaultOfSettings(const fs::path &content) {
	try {
		// A missing file is parsed as empty text, which is a parse error, so it is reported like
		// any other fault.
		return nlohmann::json::parse(engine::ReadFile(content / "settings.json").value_or("")).is_object()
				   ? ""
				   : "isn't an object";
	} catch (const nlohmann::json::exception &error) {
		return error.what();
	}
}

}

bool PackContent(const fs::path &content, const fs::path &assets) {
	bool isReadable = true; // the engine's own complaints: a layout or a list that it can't read
	// Has to be in place before the check is constructed, so that errors logged meanwhile count
	// too. They don't appear in check.Errors(), hence the separate flag.
	const engine::LogListener listener(
		[&](engine::LogLevel level, std::string_view) { isReadable &= level != engine::LogLevel::Error; });
	const JXLite::ContentCheck check(Main::AllTables(), content);
	std::vector<std::string> errors = check.Errors();
	if (const std::string fault = FaultOfSettings(content); !fault.empty())
		errors.push_back(fmt::format("{}: {}", (content.filename() / "settings.json").string(), fault));
	if (!errors.empty())
		fmt::print(stderr, "{}\n", fmt::join(errors, "\n"));
	if (!errors.empty() || !isReadable)
		return false;
	Packer(content, assets).Pack();
	// Missing content is only printed; the result is still true.
	if (const std::string missing = check.MissingSoFar(); !missing.empty())
		fmt::print("{}\n", missing);
	return true;
}
