#pragma once

#include "data/global_keys.h"
#include "framework/base_manager.h"

#include <string_view>
#include <unordered_map>
#include <vector>

namespace Main {

struct GlobalCfg;

// The global numbers by their keys. A row holds groups of values: "1;2|3;4".
class DataManager : public BaseManager<DataManager> {
public:
	DataManager() : BaseManager(2) {}

	static const std::unordered_map<std::string_view, const GlobalCfg *> &GlobalCfgs();

private:
	std::unordered_map<std::string_view, const GlobalCfg *> _globalCfgs; // the table's rows, which stay
};

// `GlobalInt(GameConfig::GlobalConfig::PlayerExp)`. What is missing, or no number, is 0 or empty and an error in the
// log.
std::string GlobalText(std::string_view key, size_t group = 0, size_t place = 0);
int GlobalInt(std::string_view key, size_t group = 0, size_t place = 0);
float GlobalFloat(std::string_view key, size_t group = 0, size_t place = 0);
std::vector<int> GlobalInts(std::string_view key, size_t group = 0);

}
