#include <optional>

#include <gtest/gtest.h>

#include "framework/events/event_controller.h"
#include "framework/events/event_manager.h"

using namespace JXLite;

namespace {

std::string heard;

struct Note : IEvent {
	int value = 0;
};

struct Listener {
	char name;
	std::function<void()> then = [] {};

	void OnEvent(const Args &args) {
		heard += name + (args.Count() ? std::to_string(args.Get<int>(0)) : "");
		then();
	}
	void OnMessage(const Note *note) {
		heard += name + (note ? std::to_string(note->value) : "");
		then();
	}
};

// The same questions for either bus.
struct NamedBus {
	EventController bus{"test", 0};
	void Add(Listener &listener) { bus.AddEvent("event", listener, &Listener::OnEvent); }
	void Remove(Listener &listener) { bus.RemoveEvent("event", listener, &Listener::OnEvent); }
	void Send() { bus.Notify("event"); }
};
struct NumberBus {
	EventManager bus;
	void Add(Listener &listener) { bus.AddListener(7, listener, &Listener::OnMessage); }
	void Remove(Listener &listener) { bus.RemoveListener(7, listener, &Listener::OnMessage); }
	void Send() { bus.SendMessage(7); }
};

template <class Bus> class BusTest : public testing::Test {
protected:
	std::string Heard() {
		heard.clear();
		bus.Send();
		return heard;
	}

	Bus bus;
	Listener a{'a'}, b{'b'}, c{'c'};
};
using Buses = testing::Types<NamedBus, NumberBus>;
TYPED_TEST_SUITE(BusTest, Buses);

}

TYPED_TEST(BusTest, CallsInItsOwnOrderAndCountsDoublesItsOwnWay) {
	constexpr bool isNamed = std::is_same_v<TypeParam, NamedBus>;
	EXPECT_EQ(this->Heard(), "");
	this->bus.Add(this->a);
	this->bus.Add(this->b);
	this->bus.Add(this->a);
	EXPECT_EQ(this->Heard(), isNamed ? "aba" : "ba");
	this->bus.Remove(this->a);
	this->bus.Remove(this->c);
	EXPECT_EQ(this->Heard(), isNamed ? "ab" : "b");
}

TYPED_TEST(BusTest, HandlersMayAddRemoveAndDestroyEachOther) {
	std::optional<Listener> first(Listener{'1'}), last(Listener{'2'});
	const auto destroy = [&](std::optional<Listener> &listener) {
		if (listener)
			this->bus.Remove(*listener);
		listener.reset();
	};
	this->a.then = [&] {
		destroy(first);
		destroy(last);
		this->bus.Add(this->c);
		this->bus.Remove(this->a);
	};
	this->bus.Add(*first);
	this->bus.Add(this->a);
	this->bus.Add(*last);
	const std::string whoWasBefore = std::is_same_v<TypeParam, NamedBus> ? "1" : "2";
	EXPECT_EQ(this->Heard(), whoWasBefore + "a");
	EXPECT_EQ(this->Heard(), "c");
}

TEST(Buses, BringWhatWasSent) {
	heard.clear();
	Listener listener{'a'};
	NamedBus named;
	named.Add(listener);
	named.bus.Notify("event", Args(5));
	named.bus.Notify("other", Args(6));
	NumberBus numbers;
	numbers.Add(listener);
	Note note;
	note.value = 8;
	numbers.bus.SendMessage(7, note);
	numbers.bus.SendMessage(7, IEvent()); // another record than the handler asks for is none
	EXPECT_EQ(heard, "a5a8a");
}
