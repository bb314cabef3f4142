#include "engine/app/session_lock.h"

#include <systemd/sd-bus.h>

namespace engine {

void SessionLock::BusDeleter::operator()(sd_bus *bus) const {
	sd_bus_close_unref(bus);
}

bool SessionLock::IsOn() {
	if (!_bus && !Open())
		return false;
	while (sd_bus_process(_bus.get(), nullptr) > 0) {
	}
	if (!_isAsking)
		Ask();
	return _isOn && _wasOff;
}

bool SessionLock::Open() {
	sd_bus *bus = nullptr;
	if (sd_bus_open_system(&bus) >= 0)
		_bus.reset(bus);
	return _bus != nullptr;
}

void SessionLock::Ask() {
	const auto hear = [](sd_bus_message *answer, void *lock, sd_bus_error *) {
		static_cast<SessionLock *>(lock)->Hear(answer);
		return 0;
	};
	_isAsking = sd_bus_call_method_async(_bus.get(), nullptr, "org.freedesktop.login1",
										 "/org/freedesktop/login1/session/auto", "org.freedesktop.DBus.Properties",
										 "Get", hear, this, "ss", "org.freedesktop.login1.Session", "LockedHint") >= 0;
}

void SessionLock::Hear(sd_bus_message *answer) {
	int isOn = 0; // also if the service has no answer
	sd_bus_message_read(answer, "v", "b", &isOn);
	_isOn = isOn != 0;
	_wasOff |= !_isOn;
	_isAsking = false;
}

}
