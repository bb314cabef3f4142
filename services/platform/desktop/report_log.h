#pragma once

#include <filesystem>
#include <fstream>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace JXLite::Desktop {

// All that the game would report to others, a line for each call: `track shop_box {"box_id":1,...}`. It stays on this
// machine. Each run begins with the line "start"; a log that has grown large makes way for a new one then.
class ReportLog {
public:
	ReportLog();

	void Write(std::initializer_list<std::string_view> words);

	static std::vector<std::string> ReadLastRun(const std::filesystem::path &folder);

private:
	std::ofstream _file;
};

}
