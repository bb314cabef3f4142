#include "framework/events/event_controller.h"

#include <algorithm>

namespace JXLite {

void EventController::Add(std::string_view event, const HandlerKey &key, EventAction call) {
	if (event.empty())
		return;
	std::shared_ptr<const Handlers> &handlers = _events[std::string(event)];
	auto changed = handlers ? std::make_shared<Handlers>(*handlers) : std::make_shared<Handlers>();
	std::erase_if(*changed, [](const auto &handler) { return handler->key.IsOrphaned(); });
	changed->push_back(std::make_shared<Handler>(Handler{key, std::move(call)}));
	handlers = std::move(changed);
}

void EventController::Remove(std::string_view event, const HandlerKey &key) {
	const auto handlers = _events.find(std::string(event));
	if (handlers == _events.end())
		return;
	auto changed = std::make_shared<Handlers>(*handlers->second);
	const auto latest =
		std::find_if(changed->rbegin(), changed->rend(), [&](const auto &handler) { return handler->key == key; });
	if (latest == changed->rend())
		return;
	(*latest)->isRemoved = true; // a notification that is on its way must not reach it any more
	changed->erase(std::next(latest).base());
	handlers->second = std::move(changed);
}

void EventController::Notify(std::string_view event, const Args &args) {
	const auto found = _events.find(std::string(event));
	if (found == _events.end())
		return;
	const std::shared_ptr<const Handlers> handlers = found->second;
	for (const std::shared_ptr<Handler> &handler : *handlers)
		if (!handler->isRemoved && !handler->key.IsOrphaned())
			handler->call(args);
}

void EventController::Clear() {
	for (const auto &[event, handlers] : _events)
		for (const std::shared_ptr<Handler> &handler : *handlers)
			handler->isRemoved = true;
	_events.clear();
}

}
