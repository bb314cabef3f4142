/*
 * Unpacks a ZIP archive in two passes. The first checks the name and kind of every entry and
 * gathers the paths; the second reads the entries and writes them. A refused entry therefore stops
 * the work before anything is written, while a failure in the second pass leaves the files that
 * were written before it.
 */
#include "engine/storage/archive.h"

#include "engine/core/files.h"

#include <fmt/format.h>
#include <zip.h>

#include <algorithm>
#include <array>
#include <memory>
#include <string>
#include <vector>

#include <sys/stat.h>

namespace engine {
namespace {

using Zip = std::unique_ptr<zip_t, decltype(&zip_discard)>;
using ZipFile = std::unique_ptr<zip_file_t, decltype(&zip_fclose)>;

Zip OpenZip(const std::filesystem::path &path) {
	int code = 0;
	// The archive is only read, so it is closed with zip_discard, which never tries to write
	// changes back.
	Zip zip(zip_open(path.c_str(), ZIP_RDONLY, &code), zip_discard);
	if (zip)
		return zip;
	zip_error_t error;
	zip_error_init_with_code(&error, code);
	// The text belongs to the error object, so it is copied before zip_error_fini frees it.
	const std::string reason = zip_error_strerror(&error);
	zip_error_fini(&error);
	throw ArchiveError(fmt::format("the archive {} can't be opened: {}", path.string(), reason));
}

bool IsLink(const Zip &zip, zip_uint64_t index) {
	zip_uint8_t system = 0;
	zip_uint32_t attributes = 0;
	zip_file_get_external_attributes(zip.get(), index, 0, &system, &attributes);
	// Entries made on Unix carry their file mode in the upper 16 bits: 0120777 is a link, 0100644
	// a plain file. For other systems these bits mean something else.
	return system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
}

std::filesystem::path EntryPath(const Zip &zip, zip_uint64_t index) {
	const char *name = zip_get_name(zip.get(), index, 0);
	if (!name || !*name)
		throw ArchiveError("the archive has an entry without a name");
	const std::filesystem::path path(name);
	// Whole parts of the path are compared: "a..b" passes, while "a/../b" is refused although it
	// would stay inside.
	if (path.is_absolute() || std::find(path.begin(), path.end(), "..") != path.end())
		throw ArchiveError(fmt::format("the archive's entry {} leads out of its folder", name));
	if (IsLink(zip, index))
		throw ArchiveError(fmt::format("the archive's entry {} is a link", name));
	return path;
}

// The last read checks the entry's checksum, so damaged bytes never reach the caller.
std::string ReadEntry(const Zip &zip, zip_uint64_t index) {
	const ZipFile file(zip_fopen_index(zip.get(), index, 0), zip_fclose);
	if (!file)
		throw ArchiveError(fmt::format("an archive entry can't be read: {}", zip_strerror(zip.get())));
	std::string bytes;
	std::array<char, 64 * 1024> buffer;
	zip_int64_t count = 0;
	// zip_fread gives 0 at the end and -1 on a fault. Both end the loop, so the sign is looked at
	// afterwards.
	while ((count = zip_fread(file.get(), buffer.data(), buffer.size())) > 0)
		bytes.append(buffer.data(), static_cast<size_t>(count));
	if (count < 0)
		throw ArchiveError(fmt::format("an archive entry can't be read: {}", zip_file_strerror(file.get())));
	return bytes;
}

}

void ExtractZip(const std::filesystem::path &archive, const std::filesystem::path &folder) {
	const Zip zip = OpenZip(archive);
	std::vector<std::filesystem::path> paths;
	for (zip_int64_t i = 0; i < zip_get_num_entries(zip.get(), 0); ++i)
		paths.push_back(EntryPath(zip, static_cast<zip_uint64_t>(i)));

	// The paths stand in the order of the entries, so one index serves for both.
	for (size_t i = 0; i < paths.size(); ++i) {
		const std::filesystem::path target = folder / paths[i];
		// Stays clear when the folder is there already, as create_directories doesn't count that
		// as an error.
		std::error_code error;
		if (!paths[i].has_filename()) // a folder's name ends with a slash
			std::filesystem::create_directories(target, error);
		else if (!WriteFileAtomically(target, ReadEntry(zip, i)))
			error = std::make_error_code(std::errc::io_error);
		if (error)
			throw ArchiveError(fmt::format("{} can't be written", target.string()));
	}
}

}
