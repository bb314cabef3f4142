#include "framework/utility/id_factory.h"

#include <atomic>

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

namespace JXLite {

int IdFactory::NewGuid() {
	static std::atomic<int> last = 0;
	return ++last;
}

std::string IdFactory::NewGuidStr() {
	return to_string(boost::uuids::random_generator()()); // not the game's own chance, which a seed makes repeat itself
}

}
