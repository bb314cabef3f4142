/*
 * Checks that a template is there before handing it out, and counts the loads. The counts keep
 * nothing in memory: the parsed file stays with Templates even when a count is used up. A
 * NodeTemplate holds only the location, so it still works after Forget.
 */
#include "framework/assets/resource_manager.h"

#include "engine/core/log.h"
#include "engine/world/templates.h"

namespace JXLite {

engine::Node &NodeTemplate::Instantiate() const {
	return _templates->Instantiate(_location);
}

engine::Node &NodeTemplate::Instantiate(engine::Node &parent) const {
	return _templates->Instantiate(_location, parent);
}

std::optional<NodeTemplate> ResourceManager::LoadAssetSync(std::string_view location) {
	if (!_templates.Has(location)) {
		engine::LogError("There is no template {}", location);
		return std::nullopt;
	}
	++_uses[std::string(location)];
	return NodeTemplate(_templates, std::string(location));
}

void ResourceManager::Release(std::string_view location) {
	// Releasing what isn't counted does nothing.
	if (const auto found = _uses.find(location); found != _uses.end() && --found->second == 0)
		_uses.erase(found);
}

void ResourceManager::ReleasePreSceneRes() {
	_uses.clear();
	_templates.Forget();
}

int ResourceManager::UseCount(std::string_view location) const {
	const auto found = _uses.find(location);
	return found == _uses.end() ? 0 : found->second;
}

}
