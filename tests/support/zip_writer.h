/*
 * Builds a zip archive with libzip from names and texts in memory. libzip reads the texts only in
 * zip_close and the sources merely point to them, so the entries must stay alive until then.
 */
#pragma once

#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include <zip.h>

struct ZipEntry {
	std::string name;
	std::string text;
	bool isLink = false; // to the path in the text
};

// Packs the entries as they are, harmful names included.
inline void WriteZip(const std::filesystem::path &path, const std::vector<ZipEntry> &entries) {
	zip_t *zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
	if (!zip)
		throw std::runtime_error("no archive at " + path.string());
	for (const ZipEntry &entry : entries) {
		zip_source_t *source = zip_source_buffer(zip, entry.text.data(), entry.text.size(), 0);
		const zip_int64_t index = zip_file_add(zip, entry.name.c_str(), source, ZIP_FL_ENC_UTF_8);
		// The upper 16 bits hold the Unix mode, here that of a symbolic link.
		if (index >= 0 && entry.isLink)
			zip_file_set_external_attributes(zip, static_cast<zip_uint64_t>(index), 0, ZIP_OPSYS_UNIX, 0120777u << 16);
	}
	if (zip_close(zip) != 0)
		throw std::runtime_error("the archive can't be written");
}
