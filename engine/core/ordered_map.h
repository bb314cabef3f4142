#pragma once

#include <tsl/ordered_map.h>

namespace engine {

// A map that is walked in the order in which its keys came. Erasing keeps that order.
template <class Key, class Value> using OrderedMap = tsl::ordered_map<Key, Value>;

}
