#include "framework/assets/sim_cache_manager.h"

#include "framework/jxlite_log.h"
#include "framework/va_dozavu.h"

using namespace JXLite;

namespace Main {

std::optional<NodeTemplate> SimCacheManager::GetAssets(std::string_view location) {
	if (location.empty()) {
		JXLiteLog::LogWarning("资源名不能为空!");
		return std::nullopt;
	}
	if (const auto known = _assetCache.find(location); known != _assetCache.end())
		return known->second;
	return _assetCache[std::string(location)] = VadoZavu::ResMgr().LoadAssetSync(location);
}

void SimCacheManager::ClearAssetCache() {
	for (const auto &[location, asset] : std::exchange(_assetCache, {}))
		if (asset)
			VadoZavu::ResMgr().Release(location);
}

}
