#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>

// An empty folder of its own for a test, gone with everything in it afterwards.
class TemporaryFolder {
public:
	TemporaryFolder() {
		std::string pattern = std::filesystem::temp_directory_path() / "caromhold-XXXXXX";
		if (!::mkdtemp(pattern.data()))
			throw std::runtime_error("no temporary folder");
		_path = pattern;
	}
	~TemporaryFolder() {
		std::error_code error;
		std::filesystem::remove_all(_path, error);
	}
	TemporaryFolder(const TemporaryFolder &) = delete;
	TemporaryFolder &operator=(const TemporaryFolder &) = delete;

	const std::filesystem::path &Path() const { return _path; }

private:
	std::filesystem::path _path;
};
