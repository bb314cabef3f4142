#include "engine/core/files.h"

#include <cstdio>
#include <fstream>
#include <system_error>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

std::optional<std::string> ReadFile(const std::filesystem::path &path) {
	std::error_code error;
	if (!std::filesystem::is_regular_file(path, error))
		return std::nullopt;
	std::ifstream file(path, std::ios::binary);
	if (!file)
		return std::nullopt;
	return std::string(std::istreambuf_iterator<char>(file), {});
}

bool WriteFileAtomically(const std::filesystem::path &path, std::string_view bytes) {
	std::error_code error;
	if (path.has_parent_path())
		std::filesystem::create_directories(path.parent_path(), error);
	const std::filesystem::path fresh = path.string() + ".new";
	const int file = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
	if (file < 0)
		return false;
	bool good = true;
	while (good && !bytes.empty()) {
		const ssize_t written = ::write(file, bytes.data(), bytes.size());
		good = written > 0;
		if (good)
			bytes.remove_prefix(static_cast<size_t>(written));
	}
	good = ::fsync(file) == 0 && good;
	good = ::close(file) == 0 && good;
	if (good)
		std::filesystem::rename(fresh, path, error);
	return good && !error;
}

void ShareAsUsual(const std::filesystem::path &path) {
	const mode_t withheld = ::umask(0); // there is no other way to read it
	::umask(withheld);
	std::error_code error; // whoever doesn't own the file leaves it as it is
	std::filesystem::permissions(path, static_cast<std::filesystem::perms>(0666 & ~withheld), error);
}

std::filesystem::path NameForDamaged(const std::filesystem::path &path) {
	std::error_code error;
	std::string aside = path.string() + ".damaged";
	for (int number = 2; std::filesystem::exists(aside, error); ++number)
		aside = path.string() + ".damaged-" + std::to_string(number);
	return aside;
}

bool SetAsideAsDamaged(const std::filesystem::path &path) {
	std::error_code error;
	std::filesystem::rename(path, NameForDamaged(path), error);
	return !error;
}

}
