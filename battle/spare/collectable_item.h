/*
 * Keeps what a pooled supply item is and whether it is shown: taking it from the pool replaces the
 * config, while releasing it only lowers the flag, so the last config stays readable.
 */
#pragma once

#include <string>
#include <utility>

#include "engine/world/component.h"

namespace DOvid {

enum class SupplyType { Medical = 1, Gold = 2, Wood = 3, Stone = 4, Teammate = 5 };

struct SupplyConfig {
	int Id = 0;
	SupplyType type = SupplyType::Medical;
	std::string path, name;
};

// Supplies that lie on the field, and come from a pool.
class CollectableItem final : public engine::Component {
public:
	void OnGetPool(SupplyConfig config) {
		_config = std::move(config);
		_isShow = true;
	}
	void OnReleasePool() { _isShow = false; }

	const SupplyConfig &Config() const { return _config; }
	bool IsShow() const { return _isShow; }

private:
	SupplyConfig _config;
	bool _isShow = false;
};

}
