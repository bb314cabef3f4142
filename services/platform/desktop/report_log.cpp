/*
 * Appends each call to a text file as one line of words, and reads back the lines of the latest
 * run. The "start" line written by the constructor is what ReadLastRun later goes by.
 */
#include "services/platform/desktop/report_log.h"

#include <algorithm>

#include "engine/core/log.h"
#include "services/platform/desktop/folder.h"

namespace JXLite::Desktop {
namespace {
constexpr const char *ReportsFile = "analytics.log", *OldReportsFile = "analytics.old.log";
constexpr const char *RunBegins = "start";
constexpr uintmax_t LargeBytes = 1 << 20;
}

ReportLog::ReportLog() {
	const std::filesystem::path file = Folder() / ReportsFile;
	std::error_code failure;
	std::filesystem::create_directories(Folder(), failure);
	// For a missing file file_size returns the largest number and sets failure, so the size test
	// passes and !failure, checked after it, prevents the rename.
	if (std::filesystem::file_size(file, failure) > LargeBytes && !failure)
		std::filesystem::rename(file, Folder() / OldReportsFile, failure);
	_file.open(file, std::ios::app);
	if (!_file)
		engine::LogWarning("{} can't be written", file.string());
	Write({RunBegins});
}

void ReportLog::Write(std::initializer_list<std::string_view> words) {
	std::string line;
	for (const std::string_view word : words)
		if (!word.empty())
			line.append(line.empty() ? "" : " ").append(word);
	// A line break inside a payload would split the call in two, and a piece reading "start" would
	// pass for a new run.
	std::ranges::replace(line, '\n', ' ');
	_file << line << std::endl;
}

std::vector<std::string> ReportLog::ReadLastRun(const std::filesystem::path &folder) {
	std::vector<std::string> lines;
	std::ifstream file(folder / ReportsFile);
	for (std::string line; std::getline(file, line);)
		if (line == RunBegins)
			lines.clear();
		else
			lines.push_back(line);
	return lines;
}

}
