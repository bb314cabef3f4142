#pragma once

#include "framework/assets/resource_manager.h"
#include "framework/base_manager.h"

namespace Main {

// The effects and figures that the hub's windows show. Each is loaded once a visit, and a missing one is missed once.
//
//	if (const auto beam = SimCacheManager::Ins().GetAssets("Main/Effects/City/eff_guangshu"))
//		beam->Instantiate(parent);
class SimCacheManager : public BaseManager<SimCacheManager> {
public:
	SimCacheManager() : BaseManager(3) {}

	std::optional<JXLite::NodeTemplate> GetAssets(std::string_view location);
	void ClearAssetCache(); // as the hub is left

private:
	std::map<std::string, std::optional<JXLite::NodeTemplate>, std::less<>> _assetCache;
};

}
