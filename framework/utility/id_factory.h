#pragma once

#include <string>

namespace JXLite {

// Ids for what has no name of its own: entities, skills, buffs, records.
class IdFactory {
public:
	static int NewGuid();			 // above 0, and never the same twice in one run of the program
	static std::string NewGuidStr(); // "1b4e28ba-2fa1-41d2-883f-0016d3cca427", the only one in the world
};

}
