#pragma once

#include <memory>

struct sd_bus;
struct sd_bus_message;

namespace engine {

// Whether the player's session is locked, as the system's log-in service has heard it. Needed on a Wayland desktop:
// some lock screens leave keyboard and mouse to the game there. Where the service is missing, nothing counts as locked.
class SessionLock {
public:
	bool IsOn(); // by the latest answer: a service that is slow or hangs keeps no frame waiting

private:
	bool Open();
	void Ask();
	void Hear(sd_bus_message *answer);

	struct BusDeleter {
		void operator()(sd_bus *bus) const;
	};
	std::unique_ptr<sd_bus, BusDeleter> _bus;
	bool _isAsking = false, _isOn = false;
	bool _wasOff = false; // if never, it is another session of the player's that is locked
};

}
