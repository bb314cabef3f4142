#include "engine/storage/preferences.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {

// Only what this class itself writes; other entries come from a hand or a program that meant something else.
std::optional<std::variant<int32_t, std::string>> ReadValue(const nlohmann::json &json) {
	if (json.is_string())
		return json.get<std::string>();
	if (json.is_number_integer() && json.get<double>() == json.get<int32_t>())
		return json.get<int32_t>();
	return std::nullopt;
}

}

Preferences::Preferences(const std::filesystem::path &folder) : _file(folder / "preferences.json") {
	Load();
}

void Preferences::Load() {
	std::error_code error;
	if (!std::filesystem::exists(_file, error))
		return;
	const auto json = nlohmann::json::parse(ReadFile(_file).value_or(""), nullptr, false);
	if (!json.is_object()) {
		const bool isSetAside = SetAsideAsDamaged(_file);
		LogWarning("the stored preferences can't be read, defaults serve; {} {}", _file.string(),
				   isSetAside ? "is set aside" : "can't be set aside");
		return;
	}
	for (const auto &[key, entry] : json.items()) {
		if (auto value = ReadValue(entry))
			_values.emplace(key, std::move(*value));
		else
			LogWarning("the stored preference {} is neither a text nor a 32-bit number and is left out", key);
	}
}

bool Preferences::Has(std::string_view key) const {
	return _values.contains(key);
}

int32_t Preferences::GetInt(std::string_view key, int32_t otherwise) const {
	const auto found = _values.find(key);
	const int32_t *value = found == _values.end() ? nullptr : std::get_if<int32_t>(&found->second);
	return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) const {
	const auto found = _values.find(key);
	const std::string *value = found == _values.end() ? nullptr : std::get_if<std::string>(&found->second);
	return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int32_t value) {
	Set(key, value);
}

void Preferences::SetText(std::string_view key, std::string_view value) {
	Set(key, std::string(value));
}

void Preferences::Set(std::string_view key, Value value) {
	const auto found = _values.find(key);
	if (found != _values.end() && found->second == value)
		return;
	_values.insert_or_assign(std::string(key), std::move(value));
	_changed = true;
}

void Preferences::Remove(std::string_view key) {
	const auto found = _values.find(key);
	if (found == _values.end())
		return;
	_values.erase(found);
	_changed = true;
}

bool Preferences::Save() {
	if (_write.valid())
		EndWrite();
	if (!_changed)
		return true;
	StartWrite(std::launch::deferred);
	return EndWrite();
}

void Preferences::SaveBeside() {
	if (_write.valid() && _write.wait_for(std::chrono::seconds(0)) != std::future_status::timeout)
		EndWrite();
	if (_changed && !_write.valid())
		StartWrite(std::launch::async | std::launch::deferred); // deferred only when the system grants no thread
}

void Preferences::StartWrite(std::launch where) {
	nlohmann::json json = nlohmann::json::object();
	for (const auto &[key, value] : _values)
		std::visit([&](const auto &plain) { json[key] = plain; }, value);
	// Broken UTF-8 in one text must not cost the player all the others.
	const std::string text = json.dump(1, '\t', false, nlohmann::json::error_handler_t::replace);
	_changed = false;
	_write = std::async(where, WriteFileAtomically, _file, text);
}

bool Preferences::EndWrite() {
	const bool isWritten = _write.get();
	if (!isWritten && !_isFailing)
		LogWarning("the preferences can't be written to {}", _file.string());
	_isFailing = !isWritten;
	_changed |= !isWritten;
	return isWritten;
}

}
