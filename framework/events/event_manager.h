#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "data/event.h"
#include "framework/events/handler_key.h"

namespace JXLite {

// The bus of the city side: handlers are registered under a number and called at once, the latest first. A handler is
// there once, however often it is added. Handlers may add, remove and destroy each other while they run. One whose
// object is Living (a window, a component) ends with it and needs no removing.
//
//	events.AddListener(EventConfig::OnGoldChange, *this, &ResBar::OnGoldChange);
//	void OnGoldChange(const ItemsFly *message);     // or without a parameter
class EventManager {
public:
	template <class Object, class Base> void AddListener(int id, Object &object, void (Base::*method)()) {
		Add(id, {static_cast<Base &>(object), method}, [&object, method](const IEvent *) { (object.*method)(); });
	}
	template <class Object, class Base, class Message>
	void AddListener(int id, Object &object, void (Base::*method)(const Message *)) {
		Add(id, {static_cast<Base &>(object), method}, [&object, method](const IEvent *message) {
			(object.*method)(dynamic_cast<const Message *>(message)); // senders may leave the message out
		});
	}
	// A function that takes nothing or `const Message *`, heard for as long as its owner lives.
	template <class Handler>
		requires std::is_class_v<Handler>
	void AddListener(int id, engine::Living &owner, Handler handler) {
		Add(id, HandlerKey(owner), Adapt(std::function(std::move(handler))));
	}
	template <class Object, class Base, class... Parameters>
	void RemoveListener(int id, Object &object, void (Base::*method)(Parameters...)) {
		Remove(id, {static_cast<Base &>(object), method});
	}

	void SendMessage(int id) { Send(id, nullptr); }
	template <class Message> void SendMessage(int id, const Message &message) { Send(id, &message); }

private:
	struct Listener {
		HandlerKey key;
		std::function<void(const IEvent *)> call;
		bool isRemoved = false;
	};
	using Listeners = std::vector<std::shared_ptr<Listener>>;

	template <class... Message>
	static std::function<void(const IEvent *)> Adapt(std::function<void(const Message *...)> handler) {
		return [handler = std::move(handler)]([[maybe_unused]] const IEvent *message) {
			handler(dynamic_cast<const Message *>(message)...);
		};
	}

	void Add(int id, const HandlerKey &key, std::function<void(const IEvent *)> call);
	void Remove(int id, const HandlerKey &key);
	void Send(int id, const IEvent *message);

	std::unordered_map<int, Listeners> _listeners;
};

}
