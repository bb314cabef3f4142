/*
 * Packs small archives with WriteZip and unpacks them with ExtractZip. It has to merge with files
 * already in the target, and to throw ArchiveError for entries that lead outside, for damaged data
 * and for failed writes.
 */
#include "engine/core/files.h"
#include "engine/storage/archive.h"
#include "tests/support/temporary_folder.h"
#include "tests/support/zip_writer.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Archive, UnpacksOverWhatIsThere) {
	TemporaryFolder folder;
	const auto archive = folder.Path() / "patch.zip";
	const auto target = folder.Path() / "patch";
	const std::string big(300000, 'x');
	WriteFileAtomically(target / "shop.bytes", "old");
	WriteFileAtomically(target / "kept.bytes", "kept");
	// "..näme" starts with two dots but is an ordinary name, which a careless check for ".." would
	// refuse. Its folders don't exist yet.
	WriteZip(archive, {{"shop.bytes", "new"}, {"deep/er/..näme", big}, {"empty/", ""}});
	ExtractZip(archive, target);
	EXPECT_EQ(ReadFile(target / "shop.bytes"), "new");
	EXPECT_EQ(ReadFile(target / "kept.bytes"), "kept");
	EXPECT_EQ(ReadFile(target / "deep/er/..näme"), big);
	EXPECT_TRUE(std::filesystem::is_directory(target / "empty"));
}

TEST(Archive, RefusesToLeaveItsFolder) {
	TemporaryFolder folder;
	const auto archive = folder.Path() / "patch.zip";
	// "a/../../out" goes one down and two up, so it ends beside the target. The last entry is a
	// link to the parent folder.
	const ZipEntry harmful[] = {{"../out", "x"},
								{"a/../../out", "x"},
								{"..", "x"},
								{(folder.Path() / "out").string(), "x"},
								{"link", "..", true}};
	for (const ZipEntry &entry : harmful) {
		// The harmless entry comes first, yet not even the target folder may be there afterwards.
		WriteZip(archive, {{"harmless", "x"}, entry});
		EXPECT_THROW(ExtractZip(archive, folder.Path() / "patch"), ArchiveError) << entry.name;
		EXPECT_FALSE(std::filesystem::exists(folder.Path() / "patch")) << entry.name;
		EXPECT_FALSE(std::filesystem::exists(folder.Path() / "out")) << entry.name;
	}
}

TEST(Archive, ReportsDamage) {
	TemporaryFolder folder;
	const auto archive = folder.Path() / "patch.zip";
	EXPECT_THROW(ExtractZip(archive, folder.Path()), ArchiveError) << "missing";
	WriteFileAtomically(archive, "no archive");
	EXPECT_THROW(ExtractZip(archive, folder.Path()), ArchiveError);

	WriteZip(archive, {{"shop.bytes", "lantern"}});
	std::string bytes = *ReadFile(archive);
	// So short a text stands uncompressed in the archive. Changing one letter keeps all sizes
	// right and spoils only the checksum.
	bytes[bytes.find("lantern")] = 'L';
	WriteFileAtomically(archive, bytes);
	EXPECT_THROW(ExtractZip(archive, folder.Path()), ArchiveError) << "wrong checksum";
	EXPECT_FALSE(std::filesystem::exists(folder.Path() / "shop.bytes"));

	WriteZip(archive, {{"taken", "x"}});
	// A folder that isn't empty can't be replaced by a file of the same name.
	std::filesystem::create_directories(folder.Path() / "taken" / "by a folder");
	EXPECT_THROW(ExtractZip(archive, folder.Path()), ArchiveError) << "a failed write";
}
