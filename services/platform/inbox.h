#pragma once

#include <algorithm>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>

namespace JXLite {

// Carries a kit's answers from whichever thread gives them to the main thread, oldest first. Copies share one box, so a
// listener that holds a copy may still post when the game is gone.
template <class Note> class Inbox {
public:
	void Post(Note note) const {
		const std::lock_guard lock(_box->mutex);
		_box->notes.push_back(std::move(note));
	}

	// Takes the place of a waiting note of which `isSame` holds.
	template <class Predicate> void PostInPlaceOf(Predicate isSame, Note note) const {
		const std::lock_guard lock(_box->mutex);
		if (const auto waiting = std::ranges::find_if(_box->notes, isSame); waiting != _box->notes.end())
			*waiting = std::move(note);
		else
			_box->notes.push_back(std::move(note));
	}

	std::optional<Note> Take() const {
		const std::lock_guard lock(_box->mutex);
		if (_box->notes.empty())
			return std::nullopt;
		std::optional<Note> note = std::move(_box->notes.front());
		_box->notes.pop_front();
		return note;
	}

	// Hands over what waits now; what is posted meanwhile waits for the next time, and so does the rest after a throw.
	template <class Reader> void ReadAll(Reader read) const {
		for (size_t left = Size(); left > 0; --left)
			if (const std::optional<Note> note = Take())
				read(*note);
	}

	size_t Size() const {
		const std::lock_guard lock(_box->mutex);
		return _box->notes.size();
	}

private:
	struct Box {
		std::mutex mutex;
		std::deque<Note> notes;
	};

	std::shared_ptr<Box> _box = std::make_shared<Box>();
};

}
