#pragma once

namespace JXLite {

// What a message on the integer bus may carry.
struct IEvent {
	virtual ~IEvent() = default;
};

}
