#pragma once

#include <string_view>

// The keys that this build was given. config/keys.json tells where they come from.
struct BuildKeys {
	std::string_view settings;	  // of the boot settings and of texts that the game keeps beside its saves: 32 digits
	std::string_view qaData;	  // of saves, tables and uploads in the QA environment: 32 hexadecimal digits
	std::string_view releaseData; // the same in the release environment, but for tables
	std::string_view tableIv;	  // 16 characters
	std::string_view qaApp;		  // the salt that signs requests to the QA server: 11 small letters or _
	std::string_view releaseApp;  // the same for the release server: 32 hexadecimal digits
};

const BuildKeys &GetBuildKeys();
