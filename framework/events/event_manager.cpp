#include "framework/events/event_manager.h"

#include <algorithm>
#include <ranges>

namespace JXLite {

void EventManager::Add(int id, const HandlerKey &key, std::function<void(const IEvent *)> call) {
	Listeners &listeners = _listeners[id];
	std::erase_if(listeners, [](const auto &listener) { return listener->key.IsOrphaned(); });
	if (std::ranges::none_of(listeners, [&](const auto &listener) { return listener->key == key; }))
		listeners.push_back(std::make_shared<Listener>(Listener{key, std::move(call)}));
}

void EventManager::Remove(int id, const HandlerKey &key) {
	const auto listeners = _listeners.find(id);
	if (listeners == _listeners.end())
		return;
	std::erase_if(listeners->second, [&](const auto &listener) {
		if (!(listener->key == key))
			return false;
		listener->isRemoved = true; // a message that is on its way must not reach it any more
		return true;
	});
}

void EventManager::Send(int id, const IEvent *message) {
	const auto found = _listeners.find(id);
	if (found == _listeners.end())
		return;
	const Listeners listeners = found->second;
	for (const auto &listener : std::views::reverse(listeners))
		if (!listener->isRemoved && !listener->key.IsOrphaned())
			listener->call(message);
}

}
