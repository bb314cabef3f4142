#include "engine/core/files.h"
#include "tests/support/folders.h"

#include <gtest/gtest.h>

#include <regex>

namespace {

namespace fs = std::filesystem;

// The map's floors, from the ground up. Folders on one floor don't know each other.
const std::vector<std::vector<std::string>> Floors = {
	{"engine"},	   {"data"},
	{"framework"}, {"data/records"},
	{"ui"},		   {"player", "services"},
	{"ui/common"}, {"account", "battle", "heroes", "hub", "modes", "shop", "tasks"},
	{"spare"},	   {"shell"},
};

struct Place {
	std::string folder;
	size_t floor = 0;
};

Place PlaceOf(const std::string &path) {
	Place place;
	for (size_t floor = 0; floor < Floors.size(); ++floor)
		for (const std::string &folder : Floors[floor])
			if (path.starts_with(folder + "/") && folder.size() > place.folder.size()) // ui/common/ isn't ui/
				place = {folder, floor};
	return place;
}

TEST(Includes, HeadersSeeOnlyTheirOwnFolderAndWhatIsBelow) {
	const fs::path root = folders::Tests().parent_path();
	const std::regex include(R"re(#include "([^"]+)")re");
	std::vector<std::string> headers;
	for (const std::vector<std::string> &floor : Floors)
		for (const std::string &folder : floor)
			for (const fs::directory_entry &entry : fs::recursive_directory_iterator(root / folder))
				if (const std::string path = entry.path().lexically_relative(root);
					path.ends_with(".h") && !path.ends_with("/pch.h") && PlaceOf(path).folder == folder)
					headers.push_back(path);
	EXPECT_FALSE(headers.empty());

	for (const std::string &header : headers) {
		const std::string text = engine::ReadFile(root / header).value();
		const Place here = PlaceOf(header);
		for (std::sregex_iterator line(text.begin(), text.end(), include), end; line != end; ++line) {
			const Place there = PlaceOf((*line)[1]);
			EXPECT_TRUE(there.folder == here.folder || there.floor < here.floor)
				<< header << " includes " << (*line)[1];
		}
	}
}

}
