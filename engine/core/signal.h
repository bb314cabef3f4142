#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/core/living.h"

namespace engine {

// Something that happens to a widget or an object, and those who want to hear of it. A handler may add and remove
// handlers, replace itself or destroy the sender while it runs.
template <class... Args> class Signal {
public:
	using Handler = std::function<void(Args...)>;
	using Token = int;

	Token Add(Handler handler) {
		_entries.push_back(std::make_shared<Entry>(Entry{std::move(handler), ++_lastToken}));
		return _lastToken;
	}

	// Heard only while `owner` lives.
	Token Add(Living &owner, Handler handler) {
		return Add([ref = Ref<Living>(owner), handler = std::move(handler)](Args... args) {
			if (ref)
				handler(args...);
		});
	}

	// This handler takes the place of all others.
	void Set(Handler handler) {
		Clear();
		if (handler)
			Add(std::move(handler));
	}

	void Remove(Token token) {
		for (auto &entry : _entries)
			if (entry && entry->token == token)
				entry.reset();
		Tidy();
	}

	void Clear() {
		for (auto &entry : _entries)
			entry.reset();
		Tidy();
	}

	bool IsEmpty() const { return _entries.empty(); }

	void Send(Args... args) {
		++_depth;
		const size_t count = _entries.size();
		for (size_t i = 0; i < count && i < _entries.size(); ++i)
			if (const std::shared_ptr<Entry> entry = _entries[i])
				entry->handler(args...);
		--_depth;
		Tidy();
	}

private:
	struct Entry {
		Handler handler;
		Token token;
	};

	void Tidy() {
		if (_depth == 0)
			std::erase(_entries, nullptr);
	}

	std::vector<std::shared_ptr<Entry>> _entries;
	Token _lastToken = 0;
	int _depth = 0;
};

}
