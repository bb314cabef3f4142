#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "framework/args.h"
#include "framework/events/handler_key.h"

namespace JXLite {

using EventAction = std::function<void(const Args &)>;

// The bus of named events. Handlers run in the order in which they were added, as often as they were added. They may
// add, remove and destroy each other meanwhile: who comes in is heard from the next notification on, who is gone is not
// called any more. One whose object is Living ends with it. An error in one ends the notification.
class EventController {
public:
	EventController(std::string name, int uid) : _name(std::move(name)), _uid(uid) {}

	const std::string &Name() const { return _name; }
	int Uid() const { return _uid; }

	template <class Object, class Base>
	void AddEvent(std::string_view event, Object &object, void (Base::*method)(const Args &)) {
		Add(event, {static_cast<Base &>(object), method},
			[&object, method](const Args &args) { (object.*method)(args); });
	}
	// Takes away the latest registration of this handler.
	template <class Object, class Base>
	void RemoveEvent(std::string_view event, Object &object, void (Base::*method)(const Args &)) {
		Remove(event, {static_cast<Base &>(object), method});
	}

	void Notify(std::string_view event, const Args &args = {});
	void Clear();

private:
	struct Handler {
		HandlerKey key;
		EventAction call;
		bool isRemoved = false;
	};
	using Handlers = std::vector<std::shared_ptr<Handler>>;

	void Add(std::string_view event, const HandlerKey &key, EventAction call);
	void Remove(std::string_view event, const HandlerKey &key);

	std::string _name;
	int _uid;
	std::unordered_map<std::string, std::shared_ptr<const Handlers>> _events; // a list is replaced, never changed
};

}
