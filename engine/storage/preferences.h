#pragma once

#include <cstdint>
#include <filesystem>
#include <future>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Small settings that outlive a run: whole numbers and texts, each under a key. They are read once from a JSON file
// in the given folder and written back only by Save, so a burst of changes costs one write.
class Preferences {
public:
	explicit Preferences(const std::filesystem::path &folder);

	bool Has(std::string_view key) const;
	// The default also serves when the key holds the other kind of value.
	int32_t GetInt(std::string_view key, int32_t otherwise = 0) const;
	std::string GetText(std::string_view key, std::string_view otherwise = "") const;

	void SetInt(std::string_view key, int32_t value);
	void SetText(std::string_view key, std::string_view value);
	void Remove(std::string_view key);

	// Writes the file if anything changed, and waits for the disk. False when that fails, which the log hears of once;
	// the next call tries again.
	bool Save();
	// The same on a thread of its own, for every frame. What changes while it writes waits for a later call.
	void SaveBeside();

private:
	using Value = std::variant<int32_t, std::string>;

	void Load();
	void Set(std::string_view key, Value value);
	void StartWrite(std::launch where);
	bool EndWrite();

	std::filesystem::path _file;
	std::map<std::string, Value, std::less<>> _values;
	bool _changed = false;
	bool _isFailing = false;
	std::future<bool> _write;
};

}
